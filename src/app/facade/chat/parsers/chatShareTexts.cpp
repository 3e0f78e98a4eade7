// Texts for what players share in a chat: reports, results, rewards, invitations. Also the notices
// of chat rooms.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/constdef/chat/battleReportDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/pyramidBuildingRead.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMailSource;

namespace {

// The reports that can be shown as text. `kScouts` and `kBattles` begin with those that all
// ReportRules know.
constexpr int kScouts[] = {
    SCOUT_CITY_SUCCESS,
    SCOUT_TROOP_SUCCESS,
    SCOUT_PALACE_SUCCESS,
    SCOUT_CATAPULT_SUCCESS,
    SCOUT_FORTRESS_SUCCESS,
    // ReportRules::OldParser knows these too
    SCOUT_ALLIANCEBUILD_SUCCESS,
    SCOUT_PYRAMIDBUILD_SUCCESS,
    SCOUT_LEGENDLORD_SUCCESS,
    // only ReportRules::Live knows these
    SCOUTED_RUINS_SUCCESS,
    SCOUT_TROYTREASURE_SUCCESS,
    SCOUT_FAMOUS_CITY_SUCCESS,
    CLOUD_PEAK_WAR_SCOUTED_SUCCESS,
    SCOUT_NEUTRAL_BUILD_SUCCESS,
};
// Indexed by the number of the ReportRules value, so the order of that enum must match. Each count
// includes the groups before it: 5, then 5 + 3 = 8, then 8 + 5 = 13. A new report has to go into
// its group in the list, and the counts from that group on must grow with it.
constexpr int kScoutsOf[] = {5, 8, 13};  // how many of `kScouts` each ReportRules knows

// Grouped like kScouts: 26 entries that all rules know, 19 more for OldParser and 14 more for
// Live, which gives the counts 26, 45 and 59 below. Moving an entry across a group border changes
// which rules can show it.
constexpr int kBattles[] = {
    ATTACT_CITY_VICTORY,
    ATTACT_CITY_LOSE,
    ATTACT_TROOP_VICTORY,
    ATTACT_TROOP_LOSE,
    DEFENSE_CITY_VICTORY,
    DEFENSE_CITY_LOSE,
    DEFENSE_TROOP_VICTORY,
    DEFENSE_TROOP_LOSE,
    ATTACK_PALACE_VICTORY,
    ATTACK_PALACE_LOSE,
    ATTACK_CATAPULT_VICTORY,
    ATTACK_CATAPULT_LOSE,
    DEFENSE_PALACE_VICTORY,
    DEFENSE_PALACE_LOSE,
    DEFENSE_CATAPULT_VICTORY,
    DEFENSE_CATAPULT_LOSE,
    Attack_Treasure_Map_Success,
    Attack_Treasure_Map_Failed,
    Defense_Treasure_Map_Success,
    Defense_Treasure_Map_Failed,
    ATTACK_FORTRESS_VICTORY,
    ATTACK_FORTRESS_LOSE,
    DRY_RUNNING_ATTACK_SUCCESS,
    DRY_RUNNING_ATTACK_FAIL,
    ARENA_BATTLE_WIN,
    ARENA_BATTLE_LOSE,
    // ReportRules::OldParser knows these too
    ATTACK_ALLIANCEBUILD_SUCCESS,
    ATTACK_ALLIANCEBUILD_FAILED,
    DEFENSE_ALLIANCEBUILD_SUCCESS,
    DEFENSE_ALLIANCEBUILD_FAILED,
    ATTACK_PYRAMIDBUILD_SUCCESS,
    ATTACK_PYRAMIDBUILD_FAILED,
    DEFENSE_PYRAMIDBUILD_SUCCESS,
    DEFENSE_PYRAMIDBUILD_FAILED,
    DEFENSE_FORTRESS_VICTORY,
    DEFENSE_FORTRESS_LOSE,
    ATTACK_LEGENDLORD_SUCCESS,
    ATTACK_LEGENDLORD_FAILED,
    DEFENSE_LEGENDLORD_SUCCESS,
    DEFENSE_LEGENDLORD_FAILED,
    ATTACK_DEVILVALLEYBUILD_SUCCESS,
    ATTACK_DEVILVALLEYBUILD_FAILED,
    DEFENSE_DEVILVALLEYBUILD_SUCCESS,
    DEFENSE_DEVILVALLEYBUILD_FAILED,
    ATTACK_STRONGHOLD_SUCCESS,
    // only ReportRules::Live knows these
    DEVILVALLEY_ROME_BATTLE_SUCCESS,
    DEVILVALLEY_ROME_BATTLE_FAILED,
    ROME_RUINS_BATTLE_SUCCESS,
    ROME_RUINS_BATTLE_FAILED,
    ATTACK_TROY_TREASURE_SUCCESS,
    ATTACK_TROY_TREASURE_FAILED,
    ATTACK_REMAINS_NPC_SUCCESS,
    ATTACK_REMAINS_NPC_FAILED,
    FAMOUS_CITY_ATTACK_SUCCESS,
    FAMOUS_CITY_ATTACK_FAIL,
    CLOUD_PEAK_WAR_ATTACK_SUCCESS,
    CLOUD_PEAK_WAR_ATTACK_FAIL,
    ATTACK_NEUTRAL_BUILD_SUCCESS,
    ATTACK_NEUTRAL_BUILD_FAIL,
};
constexpr int kBattlesOf[] = {26, 45, 59};

using chatDataParser::ReportRules;

// Searches only the first part of the list, as long as the count for the given rules.
// SCOUT_LEGENDLORD_SUCCESS, for example, is the eighth scout entry: OldParser with its 8 finds it,
// OldStore with its 5 doesn't.
template <std::size_t N>
bool contains(const int (&list)[N], const int (&counts)[3], ReportRules rules, int value) {
  const int* end = list + counts[int(rules)];
  return std::find(list, end, value) != end;
}

std::string wrapped(const Value& side, const std::string& name) {
  // Only the abbreviation comes from the side; the name is passed separately, so that buildings
  // can be labelled with an alliance in the same way as players.
  return mailFunctions::getWrappedName(side["allianceInfo"]["abbr"], name);
}

// ---- reports

struct Report {
  Value mail;  // as the mail store builds it
  int source = 0;
  // Tells which part of the mail `data` was taken from, and so how the attacker is found: a brief
  // report carries a flag for it, a full one has to be searched.
  bool isBrief = false;
  ReportRules rules;
  Table data;
  // Reads the part chosen for the text, which may be the brief one. nameByWarType looks into the
  // mail's full data first.
  int warType() const { return data["warType"].integer(); }
};

std::string scoutText(const Report& report) {
  const Table& data = report.data;
  Value target = data["targetMapObj"];
  std::string name;
  // OldStore replaces the source with 0, so that the name comes from the default branch, as the
  // player's nickname, even for a fortress.
  switch (report.rules == ReportRules::OldStore ? 0 : report.source) {
    case SCOUT_FORTRESS_SUCCESS:
      name = i18n("common_text_2859");
      break;
    case SCOUT_TROYTREASURE_SUCCESS:
      name = i18n("Treasure_title_01");
      break;
    case SCOUT_ALLIANCEBUILD_SUCCESS:
      // The alliance in these names is the one stored at the top level of the data, while the
      // building itself is described by targetMapObj.
      name = wrapped(data, allianceDesRead::getBuildName(target["subMapType"]));
      break;
    case SCOUT_PYRAMIDBUILD_SUCCESS:
      name = wrapped(data, pyramidBuildingRead::getName(target["subMapType"]));
      break;
    case SCOUT_LEGENDLORD_SUCCESS:
    case SCOUTED_RUINS_SUCCESS:
    case SCOUT_FAMOUS_CITY_SUCCESS:
    case CLOUD_PEAK_WAR_SCOUTED_SUCCESS:
    case SCOUT_NEUTRAL_BUILD_SUCCESS:
      name = wrapped(data, mailFunctions::getMapBuildName(target));
      break;
    default:
      name = wrapped(data, data["uinfo"]["nickName"].text());
  }
  return i18n("common_text_933", {{"name", name}});
}

// The opponent's name in a report. In some types of war, the opponent isn't a player.
std::string nameByWarType(const Report& report, const Value& opponent) {
  if (report.rules == ReportRules::OldStore)
    return mailFunctions::getFighterName(opponent["uinfo"]);
  // The war type in the mail's full data takes precedence. The one in the report's own data, which
  // may be the brief part, only fills in when the other is absent.
  Value own = report.mail["property"]["data"]["warType"];
  // For these types of war the name is worked out from the whole mail, as the opponent's entry
  // describes no player. Other types use the opponent's user info.
  switch (own.isNothing() ? report.warType() : own.integer()) {
    case gWarType::strongholdNpc:
      return mailFunctions::getHoldHeroName(report.mail);
    case gWarType::pve:
    case gWarType::cityEvent:
      return mailFunctions::getPveLevelName(report.mail);
  }
  return mailFunctions::getFighterName(opponent["uinfo"]);
}

std::string resultWord(bool isSuccess) { return i18n(isSuccess ? "mail_text_13" : "mail_text_14"); }

std::string attackedName(const Report& report) {
  const Table& data = report.data;
  Value opponent = data["playerInfo2"], type = data["mapType"], subType = data["subMapType"];
  // Buildings are named by their kind. Where an alliance is shown with one, it comes from the
  // opponent, except for the treasure, which takes it from builerInfo. The pyramid buildings and
  // the Roman ruins are named without an alliance.
  switch (report.source) {
    case ATTACK_ALLIANCEBUILD_SUCCESS:
    case ATTACK_ALLIANCEBUILD_FAILED:
      return wrapped(opponent, allianceDesRead::getBuildName(subType));
    case ATTACK_TROY_TREASURE_SUCCESS:
    case ATTACK_TROY_TREASURE_FAILED:
      return wrapped(data["builerInfo"], i18n("Treasure_title_01"));
    case ATTACK_PYRAMIDBUILD_SUCCESS:
    case ATTACK_PYRAMIDBUILD_FAILED:
      return mailFunctions::getMapBuildName(type, subType);
    case ATTACK_LEGENDLORD_SUCCESS:
    case ATTACK_LEGENDLORD_FAILED:
      return wrapped(opponent, mailFunctions::getMapBuildName(type, subType));
    case ROME_RUINS_BATTLE_SUCCESS:
    case ROME_RUINS_BATTLE_FAILED:
      return i18n("Trial_text_01");
  }
  // An opponent with an alliance is treated as a player. Without one it may be something else, so
  // the war type decides.
  return opponent["allianceInfo"].isTrue()
             ? wrapped(opponent, mailFunctions::getFighterName(opponent["uinfo"]))
             : nameByWarType(report, opponent);
}

std::string attackText(const Report& report) {
  const Table& data = report.data;
  std::string name = attackedName(report);
  // For the attacker, a result of 1 means failure. defenceText reads the same field the other way
  // round: there 0 is the failure.
  bool isSuccess = data["result"].num() != 1;
  // Rules other than Live switch on 0 instead of the war type, so that they keep the name and
  // result found above.
  switch (report.rules == ReportRules::Live ? report.warType() : 0) {
    case gWarType::occupyNpc:
    case gWarType::atkFamousCityNpc:
    case gWarType::atkHighFamousCityNpc:
      // Against these occupants the place is named instead of an opponent, which replaces the name
      // from attackedName.
      name = mailFunctions::getMapBuildName(data["mapType"], data["subMapType"], data["objId"]);
      if (report.source == ATTACK_DEVILVALLEYBUILD_SUCCESS) isSuccess = true;
      if (report.source == ATTACK_LEGENDLORD_SUCCESS) isSuccess = false;
      break;
    case gWarType::neturalBuildNpc:
      name = worldMapDefine::getNeutralBuildingName(data["objId"]);
      break;
  }
  return i18n("common_text_932", {{"name", name}, {"result", resultWord(isSuccess)}});
}

std::string defenceText(const Report& report) {
  const Table& data = report.data;
  Value opponent = data["playerInfo1"];
  // OldParser uses the fighter's name in any case. The other rules do so only if both the alliance
  // and the user info are there, and otherwise go by the war type.
  const bool isByName = report.rules == ReportRules::OldParser ||
                        (opponent["allianceInfo"].isTrue() && opponent["uinfo"].isTrue());
  std::string name = isByName ? wrapped(opponent, mailFunctions::getFighterName(opponent["uinfo"]))
                              : nameByWarType(report, opponent);
  // A report without a result counts as a successful defence; only an explicit 0 is a failure.
  bool isSuccess = data["result"].isNothing() || data["result"].num() != 0;
  // Here the attacker is no player, so a fixed text replaces the name. For the two sources below,
  // the source settles the result, whatever the data says.
  if (report.rules == ReportRules::Live && report.warType() == gWarType::npcOccupy) {
    name = i18n("devilvalley_text_20");
    if (report.source == DEFENSE_DEVILVALLEYBUILD_SUCCESS) isSuccess = true;
    if (report.source == DEFENSE_DEVILVALLEYBUILD_FAILED) isSuccess = false;
  }
  std::string word = resultWord(isSuccess);
  // These sources are named after the attack, but they also get here when the player who shared
  // the report was defending. Their text names the treasure as well as the opponent.
  if (report.source == ATTACK_TROY_TREASURE_SUCCESS || report.source == ATTACK_TROY_TREASURE_FAILED)
    return i18n("Treasure_text_59",
                {{"name", name}, {"name2", i18n("Treasure_title_01")}, {"result", word}});
  return i18n("common_text_934", {{"name", name}, {"result", word}});
}

}  // namespace

// Has the mail store build a mail from the shared content, then picks the text by the mail's type,
// its source and the side that the sender fought on. Reports that the given rules don't know, and
// mails of other types, give the fixed placeholder.
std::string chatDataParser::parseChatFightReport(const ChatServerRecord& record,
                                                 ReportRules rules) {
  constexpr const char* kUnopened = "I share a fight report.(to be open)";
  Value content = record.content();
  if (content.isTable()) {
    Table table = content.table();
    // Emptied before the copy is made, so that an earlier copy isn't carried into the new one.
    // Otherwise, parsing the same content again would nest the copies deeper each time.
    table.set("serverData", {});
    table.set("serverData", table.deepCopy());
  }
  Report report{.mail = askModule("mailMgr", "create", {content}), .rules = rules};
  // The suffix tells a mail that couldn't be built from one that merely has no text here.
  if (report.mail.isNothing()) return std::string(kUnopened) + "<error>";
  Value property = report.mail["property"];
  int type = property["mailType"].integer();
  if (type != gMailType::BATTLE_REPORT && type != gMailType::SCOUT_REPORT) return kUnopened;
  report.source = property["source"].integer();
  // An empty brief table doesn't count; the full data is then used instead.
  report.isBrief = property["brief"].isTable() && !property["brief"].table().isEmpty();
  report.data = property[report.isBrief ? "brief" : "data"].table();
  // Scout reports are settled first, as they need neither a sender nor a side.
  if (contains(kScouts, kScoutsOf, rules, report.source)) return scoutText(report);
  if (!contains(kBattles, kBattlesOf, rules, report.source)) return kUnopened;
  // Set before the texts are made, because some names are worked out from the whole mail.
  report.mail.table().set("sender", record.from());
  // The side is that of the player who shared the report, not of the one reading it. This decides
  // whether playerInfo2 or playerInfo1 is named as the opponent.
  bool isAttacker =
      report.isBrief ? report.data["isSelfInAttack"].isTrue()
                     : mailFunctions::getIsPlayerAttack(record.from(), report.data["battleInfo"]);
  return isAttacker ? attackText(report) : defenceText(report);
}

// ---- results and rewards

std::string chatDataParser::parsePyramidShare(const ChatServerRecord& record) {
  constexpr int kTopFloor = 6;
  Value content = record.content();
  // Missing content gives an empty text instead of a sentence with gaps. The parsers below do the
  // same.
  if (content.isNothing()) return {};
  std::string item = itemDesRead::getName(content["item"].num());
  // Up to a multiple of 1 the text leaves the multiple out, and the floor plays no part. With a
  // multiple of 3, floor 6 gives common_text_2612 and floor 5 gives common_text_2610.
  if (content["multiple"].num() <= 1)
    return i18n("common_text_1483", {{"item", item}, {"num", content["num"]}});
  return i18n(content["floor"].num() == kTopFloor ? "common_text_2612" : "common_text_2610",
              {{"multiple", content["multiple"]}, {"item", item}, {"num", content["num"]}});
}

std::string chatDataParser::parseEliminateGameShare(const ChatServerRecord& record) {
  Value content = record.content();
  if (content.isNothing()) return {};
  return i18n("common_text_2558", {{"step", content["totalUsedSteps"]}});
}

std::string chatDataParser::parseRedPacket(const ChatServerRecord& record) {
  Value content = record.content();
  if (content.isNothing()) return {};
  return i18n("common_text_1788", {{"name", content["uinfo"]["nickName"]}});
}

chatDataParser::ContentText chatDataParser::parseDevilValleyShare(const ChatServerRecord& record) {
  Value content = record.content();
  if (content.isNothing()) return {};
  Value level = content["challengeLv"];
  std::string name = askModule("newTrialRead", "getName", {level}).text();
  Value color = askModule("newTrialRead", "getChallengeInfo", {level})["chatcolor"];
  std::string colored = VornDWrapHtmlTagByStyle(name, Table{{"color", color}});
  // The same sentence twice: first with the name coloured by markup, then with the bare name for
  // places that show plain text.
  return {i18n("devilvalley_message_01", {{"name", colored}}),
          i18n("devilvalley_message_01", {{"name", name}})};
}

// ---- chat rooms

std::string chatDataParser::parseChatRoomSysOp(const Table& message) {
  Value data = message["data"], actor = data["opPlayer"];
  // The player using the app appears as a fixed word instead of the nickname, both as the one
  // acting and among the targets.
  auto named = [](const Value& player) {
    return chatFunctions::getIsPlayerSelf(player["uid"]) == true ? i18n("common_text_2043")
                                                                 : player["nickName"].text();
  };
  // The comma is empty for the first name and set afterwards, so two targets give "A,B" and no
  // targets give an empty string.
  std::string targets, comma;
  for (const Value& player : data["targetPlayers"].table().values()) {
    targets += comma + named(player);
    comma = ",";
  }
  // Every operation gets the same set of names, and each text uses those it has places for.
  Table names{{"owner", named(actor)}, {"targets", targets}, {"newName", data["newName"].text()}};
  switch (data["systemType"].integer()) {
    case gChatRoomSystemType::CREATE:
      return i18n("common_text_3525", names);
    case gChatRoomSystemType::ADD_MEMBER:
      return i18n("common_text_2039", names);
    case gChatRoomSystemType::DEL_MEMBER:
      return i18n("common_text_2041", names);
    case gChatRoomSystemType::QUIT_MEMBER:
      return i18n("common_text_2048", names);
    case gChatRoomSystemType::MODIFY_NAME:
      return i18n("common_text_2042", names);
  }
  // An operation of an unknown type gives an empty text.
  return {};
}
