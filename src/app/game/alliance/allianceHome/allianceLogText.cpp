/*
 * Turns the records of the alliance log into what a row shows: an icon with a tone, a translated
 * text and a time. The look and the text are chosen by two separate switches over the same kinds,
 * so a new kind needs a case in both or it gets their defaults. Texts with nested translations are
 * put together by helpers, some of them shared by several kinds. The grouped log is flattened into
 * single entries, and the current notice can be wrapped as an entry of the same shape, so that one
 * kind of row can show both.
 */
#include "app/game/alliance/allianceHome/allianceLogText.h"

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"
#include "app/state/contests/placeNames.h"
#include "app/state/world/kingPacksRead.h"
#include "engine/system/clock.h"

namespace {

// Puts the alliance's abbreviation with a name. Without one the name stands alone, which avoids an
// empty tag in the text.
std::string tagged(const Value& abbr, const Value& name) {
  if (abbr.text().empty()) return name.text();
  return i18n("common_text_186", {{"abbr", abbr}, {"name", name}});
}

// The two kinds of plundering differ only in their key. `name` is the alliance's user in the
// record and `atk` the attacker, tagged with the abbreviation from the record.
std::string plundered(std::string_view key, const Table& data) {
  return i18n(key, {{"name", data["user"]},
                    {"x", data["pos"]["x"]},
                    {"y", data["pos"]["y"]},
                    {"atk", tagged(data["abbr"], data["atk"])}});
}

std::string listed(std::string_view key, const Table& data) {
  // Any type other than BLACK is worded as the white list, the same choice that allianceLogLook
  // makes for the icon.
  bool isBlack = data["bwtype"].num() == gAllianceBWListType::BLACK;
  return i18n(key, {{"name", data["user"]},
                    {"point", thousandsText(data["score"])},
                    {"alliance", tagged(data["abbr"], data["aname"])},
                    {"list", i18n(isBlack ? "common_text_1679" : "common_text_1680")}});
}

// Expects `building` to be translated already, because it is inserted as it is. That lets a whole
// sentence part from roseGarden take the place of a plain building name.
std::string placed(const Table& data, const std::string& building) {
  return i18n("common_text_2229", {{"name", data["user"]},
                                   {"x", data["pos"]["x"]},
                                   {"y", data["pos"]["y"]},
                                   {"superRes", building}});
}

// The attacked place is an alliance's building, unless `objType` names another kind.
std::string attacked(std::string_view key, const Table& data) {
  const int type = data["objType"].integer(gMapObjTypeDef::mapObjTypeAllianceBuild);
  // The text's `type` is the outcome of the fight, taken from isAtkWin, and has nothing to do with
  // the object type above, which only serves to find the place's name.
  return i18n(key,
              {{"x", data["pos"]["x"]},
               {"y", data["pos"]["y"]},
               {"build", tagged(data["defAbbr"], placeName(type, data["objId"]))},
               {"alliance", tagged(data["atkAbbr"], data["atkUser"])},
               {"type", i18n(data["isAtkWin"].isTrue() ? "common_text_291" : "common_text_290")}});
}

std::string roseGarden(const Table& data) {
  Table params{{"lv", data["level"]}};
  // Only the gzym edition names the building after the current activity; the other editions pass
  // the level alone.
  if (gzym()) params.set("buildName", i18n(allianceRoseGardenltCtrl::getShowInfo().activityName()));
  return i18n("RoseGarden_text_01", params);
}

std::string kingsGift(const Table& data) {
  // Both lords are shown with the abbreviation of the player's own alliance, which is looked up
  // now and not taken from the record. An old entry therefore shows the present abbreviation.
  std::string own = module<allianceMgr>().getAllianceInfo().property().abbr();
  return i18n("common_text_2724",
              {{"aalliance", own},
               {"alord", data["userCid"]},
               {"balliance", own},
               {"blord", data["userUid"]},
               {"giftName", i18n(kingPacksRead::getItem(data["giftId"]).name())}});
}

}  // namespace

AllianceLogLook allianceLogLook(const AllianceLogRecord& log) {
  using enum LogTone;
  // Read for every record, but used only by the two kinds about the black and white list.
  bool isBlack = log.data()["bwtype"].num() == gAllianceBWListType::BLACK;
  switch (log.tp()) {
    case gALogType::JOIN_ALLIANCE:
    case gALogType::AGREE_APPLY_JOIN_ALLIANCE:
    case gALogType::AGREE_INVITE_JOIN_ALLIANCE:
      return {"icon_alliance_join.png", Normal};
    case gALogType::QUIT_ALLIANCE:
      return {"icon_alliance_leave.png", Normal};
    case gALogType::CITY_PLUNDER:
    case gALogType::RES_POINT_PLUNDER:
      return {"zhandoutishi.png", Alert};
    case gALogType::TECHNOLOGY_REACH:
      return {"kejiyanjiu.png", Normal};
    case gALogType::ROME_ACTIVITY:
      return {"icon_mail_Byzantium.png", Alert};
    case gALogType::ADD_ALLIANCE_BWLIST:
    case gALogType::DEL_ALLIANE_BWLIST:
      // Adding and removing look the same; only the text tells them apart.
      return {isBlack ? "icon_alliance_blacklist.png" : "icon_alliance_whitelist.png", Normal};
    case gALogType::NOTICE:
      return {"Alliance_League_message.png", Normal};
    case gALogType::SET_BUILDING:
    case gALogType::ROSE_GARDEN:
      return {"icon_alliance_mineral_enter.png", Normal};
    case gALogType::DEMOLISH_BUILDING:
      return {"icon_alliance_mineral_enter.png", Alert};
    case gALogType::RECYCLING_BUILDING:
      return {"icon_alliance_mineral_enter.png", Recycling};
    case gALogType::MODIFY_PERMISSION:
      return {"btn_allance_power.png", Normal};
    case gALogType::ALLIANCE_BUILD_BE_ATTACKED:
    case gALogType::ALLIANCE_BUILD_BE_MASSED:
      return {"icon_alliance_territory_build.png", Alert};
    case gALogType::GRANT_KINGWAR_REWARD:
      return {"icon_alliance_kingwar.png", Normal};
    default:
      // Other kinds get a default look, while allianceLogText still gives them a general text.
      return {};
  }
}

std::string allianceLogText(const AllianceLogRecord& log) {
  Table data = log.data();
  Value user = data["user"];
  // A function, so that the name is looked up only for the three kinds that use `bid`: setting,
  // demolishing and recycling a building.
  auto building = [&] { return allianceDesRead::getBuildName(data["bid"]); };
  switch (log.tp()) {
    case gALogType::JOIN_ALLIANCE:
      return i18n("common_text_196", {{"name", user}});
    case gALogType::QUIT_ALLIANCE:
      return i18n("common_text_197", {{"name", user}});
    case gALogType::CITY_PLUNDER:
      return plundered("common_text_198", data);
    case gALogType::RES_POINT_PLUNDER:
      return plundered("common_text_199", data);
    case gALogType::TECHNOLOGY_REACH:
      return i18n("common_text_200",
                  {{"name", user}, {"science", allianceDesRead::getScienceName(data["tech"])}});
    case gALogType::ROME_ACTIVITY:
      return i18n("common_text_1513", {{"name", user}, {"npc", i18n("common_text_1222")}});
    case gALogType::ADD_ALLIANCE_BWLIST:
      return listed("common_text_1688", data);
    case gALogType::DEL_ALLIANE_BWLIST:
      return listed("common_text_1689", data);
    case gALogType::NOTICE:
      // An empty notice gets a standard text, so the row is not left blank. Other notices are
      // shown as written, without translation.
      return data["content"].text().empty() ? i18n("common_text_194") : data["content"].text();
    case gALogType::AGREE_APPLY_JOIN_ALLIANCE:
      // The record's data serves directly as the parameters here and in the next case, so the
      // placeholders of both texts have to match the keys in the record.
      return i18n("common_text_2049", data);
    case gALogType::AGREE_INVITE_JOIN_ALLIANCE:
      return i18n("common_text_2050", data);
    case gALogType::SET_BUILDING:
      return placed(data, building());
    case gALogType::DEMOLISH_BUILDING:
      return i18n("common_text_2230", {{"name", user}, {"superRes", building()}});
    case gALogType::RECYCLING_BUILDING:
      return i18n("common_text_2231", {{"superRes", building()}});
    case gALogType::MODIFY_PERMISSION:
      return i18n("common_text_2374");
    case gALogType::ALLIANCE_BUILD_BE_ATTACKED:
      return attacked("common_text_3107", data);
    case gALogType::ALLIANCE_BUILD_BE_MASSED:
      return attacked("common_text_3108", data);
    case gALogType::GRANT_KINGWAR_REWARD:
      return kingsGift(data);
    case gALogType::ROSE_GARDEN:
      // Nested: the rose garden's own text, with its level, is built first and then inserted where
      // SET_BUILDING has the building's name.
      return placed(data, roseGarden(data));
    default:
      return i18n("common_text_1437", {{"des", i18n("common_text_259")}});
  }
}

List<AllianceLogEntry> allianceLogEntries() {
  List<AllianceLogEntry> entries;
  // Keeps the order of the groups and of the records in them, on which allianceLogList relies when
  // it takes added entries to be on top. Each entry gets the key of its group as its time, so
  // groups of 2 and 3 records give 5 entries with two keys between them.
  for (const AllianceLogGroup& group : module<allianceLog>().getLogList())
    for (const AllianceLogRecord& log : group.data())
      entries.push(Table{{"log", log}, {"time", group.key()}});
  return entries;
}

AllianceLogEntry allianceNoticeEntry() {
  double now = serviceFunctions::systemTime();
  // The notice is put under `content`, where allianceLogText looks for it, so an empty one gets
  // the standard text there.
  Table notice{{"content", module<allianceMgr>().getAllianceProperty("notice")}};
  // The time is that of the call, not when the notice was written. The record holds it as a
  // number, while the entry has it as text down to the minute, such as 2000-01-31 08:05.
  return Table{{"log", Table{{"time", now}, {"tp", gALogType::NOTICE}, {"data", notice}}},
               {"time", formatTime("%Y-%m-%d %H:%M", now)}};
}
