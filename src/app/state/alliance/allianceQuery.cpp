/*
 * Finds alliances by id or text and checks whether a new name or abbreviation can be used. A check
 * goes from length to characters to wording and last to the alliances of the realm, and the first
 * failure decides the code returned. A search by name leaves its result in found_, which stays
 * until another search succeeds.
 */
#include "app/state/alliance/allianceQuery.h"

#include "app/common/strings/MsgParser.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/invisibleLetters.h"
#include "app/common/strings/letterCase.h"
#include "app/constdef/constValue.h"
#include "app/state/others/realmWorld.h"
#include "engine/base/utf8.h"

PLAYER_MODULE(allianceQuery);

namespace {

// Whether a text contains no markup and no invisible characters, and no spaces at its ends.
bool isLegal(std::string_view text) {
  // The text must not be empty, because front() and back() are undefined then. checkText comes
  // here only after both length limits have passed.
  if (ascii::isSpace(text.front()) || ascii::isSpace(text.back())) return false;
  for (char c : text)
    if (ascii::isControl(c) || std::string_view("<>{}[]&\"\\/#").find(c) != text.npos) return false;
  return !hasInvisibleLetters(text);
}

// A text passes if the parser returns it unchanged.
bool isDecent(std::string_view text) { return MsgParser::getString(text) == text; }

// The caller measures the length, because names are limited in bytes and abbreviations in
// characters. Three letters of two bytes each count as 6 in a name but as 3 in an abbreviation.
std::string_view checkText(std::string_view text, int length, gConstValue::LengthLimits limits) {
  if (length < limits.min) return gErrDef::Err_ALLIANCE_CREATE_INPUT_LENS;
  if (length > limits.max) return gErrDef::Err_NICKNAME_MAX_SIZE;
  return isLegal(text) ? gErrDef::Err_None : gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER;
}

// Whether a name is taken. Case only matters for the player's own alliance, which may change the
// case of its name.
bool isTaken(Key property, std::string_view text) {
  const long long own = module<realmWorld>().own().minfo().aid();
  for (const Alliance& alliance : module<realmWorld>().alliances()) {
    const std::string name = alliance.getProperty(property).text();
    const bool isOwn = alliance.property().aid() == own;
    // The alliance "Wolf" may rename itself "WOLF", while another alliance can take neither. Its
    // present name in the same spelling counts as taken even for itself.
    if (isOwn ? name == text : withoutCase(name) == withoutCase(text)) return true;
  }
  return false;
}

int characters(std::string_view text) {
  int count = 0;
  // utf8::next moves `at` past one character, so the loop counts characters and not bytes.
  for (std::size_t at = 0; at < text.size(); ++count) utf8::next(text, at);
  return count;
}

}  // namespace

std::optional<Alliance> allianceAnywhere(AllianceId aid) {
  auto alliance = module<realmWorld>().alliance(aid);
  // The player's realm comes first. The features are asked only while nothing has been found, so
  // the first hit stays.
  for (const ForeignAlliances* others : FeatureEntry<ForeignAlliances>::all())
    if (!alliance) alliance = others->find(aid);
  return alliance;
}

List<Alliance> allianceQuery::getAllianceByList(const Table& ids) const {
  List<Alliance> alliances;
  // Ids that the realm doesn't know are left out, so the result can be shorter than `ids` and
  // positions needn't match.
  for (const Value& aid : ids.values())
    if (auto alliance = module<realmWorld>().alliance(aid)) alliances.push(*alliance);
  return alliances;
}

std::string_view allianceQuery::reqCheckAllianceName(std::string_view text) const {
  std::string_view error = checkText(text, int(text.size()), gConstValue::ALLIANCE_NAME_LENGTH);
  if (error != gErrDef::Err_None) return error;
  if (!isDecent(text)) return gErrDef::Err_ALLIANCE_NAME_ILLEGAL;
  return isTaken("name", text) ? gErrDef::Err_ALLIANCE_NAME_HAVE : gErrDef::Err_None;
}

std::string_view allianceQuery::reqCheckAllianceAbbr(std::string_view text) const {
  std::string_view error = checkText(text, characters(text), gConstValue::ALLIANCE_ABBR_LENGTH);
  if (error != gErrDef::Err_None) return error;
  if (!isDecent(text)) return gErrDef::Err_ALLIANCE_ABBR_ILLEGAL;
  return isTaken("abbr", text) ? gErrDef::Err_ALLIANE_ABBR_HAVE : gErrDef::Err_None;
}

Request allianceQuery::reqAllianceListByAIdList(int language, const Table& entries,
                                                const Value& clientData) {
  Table known;
  // Only the ids are sent, to tell the server which alliances the caller already has.
  for (const Value& entry : entries.values()) known.push(Alliance(entry["data"]).property().aid());
  return listAfter(language, known, clientData);
}

Request allianceQuery::reqAllianceByName(const std::string& text, const Value& clientData) {
  return search(text, clientData).then([this](const Answer& answer) {
    // The answer lists ids, which are resolved through the realm. A failed search keeps the
    // earlier result.
    if (answer.isDone()) found_ = getAllianceByList(answer.data["list"].table());
  });
}
