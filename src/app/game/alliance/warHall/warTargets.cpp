/*
 * Turns the records of marches into the names, pictures and flags that the war hall shows. Names
 * of players and sites are built from the record itself, while names of bosses go through the
 * world map's definitions. placeOf picks a builder by objType and falls back to landmark, which
 * borrows its names from the rally row's specialOf. Where it returns nothing, warHeads::show draws
 * a head instead.
 */
#include "app/game/alliance/warHall/warTargets.h"

#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/allianceWarListRallySingle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/placeNames.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

// With a captain, the record is where the captain's march came from, so it describes the captor
// and not the captured place.
warTargets::Shown warTargets::getShowTarget(const MarchQueue& march) {
  auto captain = module<kingdomMapCtrl>().kingdomMapCell.getWorkingCaptainQueue(march);
  return {captain ? captain->getFrom() : march.to(), captain};
}

bool warTargets::isSameAlliance(AllianceId aid, const Value& other) {
  // An id of 0 matches nothing, so two sides that both have 0 don't count as allies.
  return aid.num() > 0 && aid.num() == other.num();
}

// Tests only whether the fields exist; their values may still be 0 or empty.
bool warTargets::isPlayer(const Table& record) {
  return record.has("x") && record.has("y") && record.has("headid") && record.has("name");
}

std::string warTargets::taggedName(const Table& record, const std::string& name) {
  // Returns the bare name, so that no empty tag is put in front of it.
  if (record["allianceAbb"].text().empty()) return name;
  return i18n("common_text_186", {{"abbr", record["allianceAbb"]}, {"name", name}});
}

std::string warTargets::playerName(const Table& record) {
  return taggedName(record, record["name"].text());
}

std::string warTargets::siteName(const Table& record) {
  const Value type = record["objType"];
  // Leaves out the `subMapType` of legendary lords, so that they all have the same name here.
  return placeName(type, record["objId"],
                   type == mapObjTypeLegendLord ? Value() : record["subMapType"]);
}

Table warTargets::bossShow(ObjId bossType) { return worldMapDefine::getWorldBossShow(bossType); }
std::string warTargets::bossName(ObjId bossType) { return i18n(bossShow(bossType)["name"].text()); }
std::string warTargets::bossNameWithLv(ObjId bossType, const Value& lv) {
  return i18n("common_text_134", {{"lv", lv}, {"name", bossName(bossType)}});
}
Value warTargets::riderId(ObjId bossType, const Value& lv) {
  // Ids stay distinct only while levels are below 100: type 7 at level 103 would give 803, the id
  // of type 8 at level 3.
  return bossType.integer() * 100 + lv.integer();
}

// ---- places

namespace {

using warTargets::Place;

Place allianceBuilding(const Table& record) {
  Place place{
      .name = warTargets::taggedName(record, allianceDesRead::getBuildName(record["objId"])),
      .memberCount = record["helpCount"]};
  // A flag is drawn from the alliance's own design and colour, so place.image stays empty.
  // warHeads::show looks at the flag first.
  if (record["objId"].integer() == gAllianceBuilding::FLAG) {
    place.flag = allianceDesRead::createFlagNode(
        {record["allianceFlag"].integer(), record["allianceColour"].integer()});
  } else {
    place.image = allianceDesRead::getBuildIcon(record["objId"]);
  }
  return place;
}

// What counts as a boss depends on the activity's current level as well as on lv, so the answer
// for the same record can change during the activity.
bool isRaidersBoss(const Value& lv) {
  return askModule("romeActivityltCtrl", "checkCurArmyIsBoss",
                   {askModule("romeActivityCtrl", "getCurLevel"), lv})
      .isTrue();
}

// Reads the kind of building from the march's target, not from the record being shown. It matters
// only on the defending side, as the other side has one look for both kinds.
Place trialCity(const MarchQueue& march, int viewType) {
  const bool isCastle =
      march.getTo()["subMapType"].integer() == gMapNewTrialBuildType::subMapTypeDVWCastle;
  if (viewType != gAWarViewMemberType::DEFENDER)
    return {.name = i18n("devilvalley_text_20"), .image = "junshitandingbao_touxibudui.png"};
  if (isCastle)
    return {.name = i18n("devilvalley_text_48"), .image = "junshitandingbao_chengchi.png"};
  // warHeads.cpp compares the picture with this file name to let it keep its own size, so the name
  // must be changed in both places.
  return {.name = i18n("devilvalley_text_20"), .image = "icon_paotai_dj.png"};
}

Place battlefieldSite(const Table& record) {
  // Without an objId the building's type can't be looked up, so a general name and picture are
  // used.
  if (!record.has("objId")) return {.name = i18n("mail_title_18"), .image = "chiyan_full.png"};
  const Value type = worldMapDefine::getPyramidbuildingType(record["objId"]);
  return {.name = warTargets::taggedName(record, worldMapDefine::getPyramidbuildingName(type)),
          .image = worldMapDefine::getPyramidbuildingImage(type)};
}

// Returns the landmark of a record, such as the king's palace, a stronghold or a boss. All
// landmarks have the same head. Returns nothing if a player holds the landmark.
std::optional<Place> landmark(const Table& record) {
  // Must come first: specialOf goes by objType alone and would still describe the place after a
  // player has taken it.
  if (warTargets::isPlayer(record)) return {};
  const auto special = allianceWarListRallySingle::specialOf(record);
  // The icon that specialOf found is dropped in favour of the common picture.
  return special ? std::optional(Place{.name = special->name, .image = "common_m_lordhead1401.png"})
                 : std::nullopt;
}

}  // namespace

// Kinds with a case here are shown as places even if a player holds them; only the default case
// checks for a player.
std::optional<Place> warTargets::placeOf(const Table& record, const MarchQueue& march,
                                         int viewType) {
  switch (record["objType"].integer()) {
    case mapObjTypeRelics:
      return Place{.name = i18n("common_text_1222"),
                   .image = isRaidersBoss(record["lv"]) ? "Roma_full_boss.png" : "Roma_full.png"};
    case mapObjTypeAllianceBuild:
      return allianceBuilding(record);
    case mapObjTypeRemainsWar:
      return Place{.name = i18n("dragonbattle_text_238"), .image = "dragon_buff_legion.png"};
    case mapObjNewTrialCity:
      return trialCity(march, viewType);
    case mapObjTypeBattlefieldSite:
      return battlefieldSite(record);
    default:
      return landmark(record);
  }
}
