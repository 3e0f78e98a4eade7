#include "app/state/alliance/allianceQuery.h"

#include "app/common/strings/MsgParser.h"
#include "app/common/strings/ascii.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/languageDef.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/base/utf8.h"

PLAYER_MODULE(allianceQuery);

namespace {

constexpr int kAlliancePage = 8;
constexpr int kInvitePage = 12;

// Neither markup nor what can't be seen.
bool isLegal(std::string_view text) {
  if (ascii::isSpace(text.front()) || ascii::isSpace(text.back())) return false;
  for (char c : text)
    if (ascii::isControl(c) || std::string_view("<>{}[]&\"\\/#").find(c) != text.npos) return false;
  return true;
}

bool isDecent(std::string_view text) { return MsgParser::getString(text) == text; }

std::string_view checkText(std::string_view text, int length, gConstValue::LengthLimits limits) {
  if (length < limits.min) return gErrDef::Err_ALLIANCE_CREATE_INPUT_LENS;
  if (length > limits.max) return gErrDef::Err_NICKNAME_MAX_SIZE;
  return isLegal(text) ? gErrDef::Err_None : gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER;
}

bool isTaken(Key property, std::string_view text) {
  for (const Alliance& alliance : module<realmWorld>().alliances())
    if (ascii::lowered(alliance.getProperty(property).text()) == ascii::lowered(text)) return true;
  return false;
}

int ownKingdom() { return module<lordInfoCtrl>().getMapSourceKid(); }

int characters(std::string_view text) {
  int count = 0;
  for (std::size_t at = 0; at < text.size(); ++count) utf8::next(text, at);
  return count;
}

}  // namespace

List<Alliance> allianceQuery::getAllianceByList(const Table& ids) const {
  List<Alliance> alliances;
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
  return putOff(
      "allianceQuery.reqAllianceListByAIdList", std::tie(language, entries, clientData),
      [this](int language, const Table& entries, const Value& clientData) {
        Table known, page;
        for (const Value& entry : entries.values())
          known.push(Alliance(entry["data"]).property().aid());
        for (const Alliance& alliance : module<realmWorld>().alliances()) {
          AllianceProperty property = alliance.property();
          bool isWanted = language == gLanguage::ALL || language == property.language();
          if (page.size() < kAlliancePage && isWanted && property.sourceKid() == ownKingdom() &&
              !placeOfId(known, property.aid()))
            page.push(property.aid());
        }
        answer("MESSAGE_ALLIACNE_GET_ALLIANCE_LIST_SUCCESS", {{"list", page}}, clientData);
      });
}

Request allianceQuery::reqAllianceByName(const std::string& text) {
  return putOff("allianceQuery.reqAllianceByName", std::tie(text), [this](const std::string& text) {
    found_ = {};
    for (const Alliance& alliance : module<realmWorld>().alliances()) {
      AllianceProperty property = alliance.property();
      if (property.sourceKid() == ownKingdom() &&
          (isNameFound(property.name(), text) || isNameFound(property.abbr(), text)))
        found_.push(alliance);
    }
    answer("MESSAGE_ALLIACNE_SEARCH_ALLIANCE_LIST_SUCCESS");
  });
}

Request allianceQuery::reqAllianceByID(const Value& aid, const Value& clientData) {
  return putOff("allianceQuery.reqAllianceByID", std::tie(aid, clientData),
                [this](const Value& aid, const Value& clientData) {
                  auto alliance = module<realmWorld>().alliance(aid);
                  if (!alliance)
                    return answer("MESSAGE_ALLIACNE_GET_ALLICNEINFO_CLOSE", {}, clientData);
                  answer("MESSAGE_ALLIANCE_REQ_INFO_BACK", {{"alliance", *alliance}}, clientData);
                });
}

Request allianceQuery::reqAllianceInfo(const Value& kid, const Value& aid,
                                       const Value& clientData) {
  return putOff(
      "allianceQuery.reqAllianceInfo", std::tie(kid, aid, clientData),
      [this](const Value& kid, const Value& aid, const Value& clientData) {
        auto alliance = module<realmWorld>().alliance(aid);
        for (const ForeignAlliances* others : FeatureEntry<ForeignAlliances>::all())
          if (!alliance) alliance = others->find(aid);
        if (!alliance || (kid.num() != 0 && alliance->property().sourceKid() != kid.num())) {
          return answer("MESSAGE_ALLIANCE_REQ_INFO_FAIL_BACK",
                        {{"err", gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE}}, clientData);
        }
        answer("MESSAGE_ALLIANCE_REQ_INFO_BACK", {{"alliance", *alliance}}, clientData);
      });
}

// The index counts the realm's lords, so that inviting one doesn't shift the pages that follow.
Request allianceQuery::queryAllianceInviteList(const Value& aid, int index, const Value& key,
                                               const Value& clientData) {
  return putOff("allianceQuery.queryAllianceInviteList", std::tie(aid, index, key, clientData),
                [this](const Value& aid, int index, const Value& key, const Value& clientData) {
                  auto alliance = module<realmWorld>().alliance(aid);
                  Table page, data{{"uinfolist", page}};
                  int place = 0;
                  for (const Member& lord : module<realmWorld>().lords()) {
                    if (++place < index) continue;
                    if (!alliance || lord.minfo().aid() ||
                        alliance->hasInvitation(lord.minfo().uid()) ||
                        placeOfId(lord.curApplyList(), aid) ||
                        !isNameFound(lord.uinfo().nickName(), key.text()))
                      continue;
                    if (page.size() == kInvitePage) {
                      data.set("nextindex", place);
                      break;
                    }
                    page.push(lord.uinfo());
                  }
                  answer("MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS", {{"data", data}}, clientData);
                });
}

Request allianceQuery::reqMemberList(const Value& aid) {
  return putOff("allianceQuery.reqMemberList", std::tie(aid), [this](const Value& aid) {
    answer("MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS", {{"aid", aid}});
  });
}

// Those who apply come with the members. No member update: on that a list asks for them again.
Request allianceQuery::reqApplyList(const Value& aid) {
  return putOff("allianceQuery.reqApplyList", std::tie(aid),
                [this](const Value& aid) { reqMemberList(aid); });
}
