/*
 * Answers questions about the world map with small lookups: where the player is, what class a
 * kingdom has, and the names, levels and pictures of things on the map. The player's position and
 * wars come from lordInfoCtrl, the classes from fixed id ranges, and the rest mostly from config
 * tables and text keys. The state that calls share here is currentMapKindomID, the fallback when
 * no kingdom is given. Pictures pass through mapPictures::shown, mostly by way of the local helper
 * `picture`.
 */
#include "app/state/world/worldMapDefine.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerReset.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/kingdomCtrl.h"
#include "app/state/world/mapPictures.h"
#include "engine/pictures/sprite.h"

namespace {

// Without this reset, getKingdomMapClassByKingdomId would keep falling back to the map that was
// shown before the player was reset.
const FeatureEntry<PlayerReset> shownMap({[] { worldMapDefine::currentMapKindomID.reset(); }});

const ConfigTable monsters("monster");
const ConfigTable bosses("worldBoss");
const ConfigTable strongholds("neutralBuilding");
const ConfigTable territory("allianceBuilding");

constexpr double kSoldierSpace = 40;

int ground() { return module<lordInfoCtrl>().getPlayerBattleGround(); }

// Both ends belong to the span, so a span with equal START and END holds one id.
bool isWithin(KingdomId kid, IdSpan span) {
  return kid.num() >= span.START && kid.num() <= span.END;
}

// Adds the extension itself: the prefix "map_city_" and the id 3 give "map_city_3.png".
std::string picture(const char* prefix, const Value& id) {
  return mapPictures::shown(prefix + id.text() + ".png");
}

}  // namespace

// ---- kingdoms

int worldMapDefine::kingdomStatus() {
  // Tells only the king from the rest; a lord with any other office gets `none`.
  return module<lordInfoCtrl>().getLordInfo().official() == gKingOfficialType::king
             ? gKingStatus::king
             : gKingStatus::none;
}

int worldMapDefine::kingWarStatus() {
  return module<lordInfoCtrl>().getLordInfo().table["kingWarStatus"].integer();
}

// The name of the player's home kingdom.
std::string worldMapDefine::getKingdomName(bool isWithId) {
  // Uses the home kingdom even while another map is shown. If kingdomCtrl doesn't find it, a
  // general text stands in for the name, and the id can still be added.
  const int kid = module<lordInfoCtrl>().getMapSourceKid();
  const std::optional<Kingdom> kingdom = module<kingdomCtrl>().isFoundKingdomID(kid);
  const std::string name = kingdom ? kingdom->kname() : i18n("kingdom_name");
  return isWithId ? serviceFunctions::getKingdomFormatName(name, kid) : name;
}

int worldMapDefine::getKingdomMapClassByKingdomId(KingdomId kid) {
  Value id = kid;
  // The kingdom is chosen in three steps: the given id, else the map shown last, else the player's
  // home kingdom.
  if (id.isNothing()) id = currentMapKindomID.value_or(module<lordInfoCtrl>().getMapSourceKid());
  // The first span that holds the id decides, and an id outside all three is a normal kingdom.
  if (isPyramidKingdomID(id)) return gKingdomClassType::pyramid;
  if (isWithin(id, GAME_KINGDOM_ID_ASSIGN::RUINS)) return gKingdomClassType::remains;
  if (isWithin(id, GAME_KINGDOM_ID_ASSIGN::LEGEND)) return gKingdomClassType::legendLord;
  return gKingdomClassType::normal;
}

bool worldMapDefine::isPyramidKingdomID(KingdomId kid) {
  return isWithin(kid, GAME_KINGDOM_ID_ASSIGN::PYRAMID);
}

// ---- where the player is

bool worldMapDefine::isInPyramid() { return ground() == gPlayerBattleGround::PYRAMID; }
bool worldMapDefine::isInRemains() {
  return ground() == gPlayerBattleGround::REMAINS || ground() == gPlayerBattleGround::DREMAINS;
}
bool worldMapDefine::isInCloudPeak() { return ground() == gPlayerBattleGround::CLOUD_PEAK; }
bool worldMapDefine::isInNewTrial() { return ground() == gPlayerBattleGround::DEVIL_VALLEY; }
// Unlike the checks above, this depends on the map shown last, not on the battle ground. It is
// false while currentMapKindomID is empty, and it matches only the first id of the LEGEND span.
bool worldMapDefine::isInLegendLord() { return currentMapKindomID == LEGENDLORD_KINGDOM_ID; }

bool worldMapDefine::isInWar() { return module<lordInfoCtrl>().isOnWarMap(); }
bool worldMapDefine::inInCrossWar() { return isInWar(); }
// The pyramid isn't among these, so being there doesn't count as fighting for a team.
bool worldMapDefine::isInTeamStatus() { return isInRemains() || isInCloudPeak() || isInNewTrial(); }
bool worldMapDefine::isInTeamWarForbid() { return isInTeamStatus(); }

bool worldMapDefine::isInKingdomBattle() {
  // Either condition is enough. Standing in the enemy's kingdom counts only while the conquest war
  // is in its OPENING state.
  return kingWarStatus() == gKingdomWarStatusType::inWar ||
         (ground() == gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM &&
          module<conquestWarCtrl>().getConquestWarState() == gConquestWarState::OPENING);
}

bool worldMapDefine::isInWarForbid(bool notify) {
  // Leaves before the message, so a player outside a war is never shown the refusal, even with
  // `notify`.
  if (!isInWar()) return false;
  if (notify) coreHooks().showRefusal("common_text_3302");
  return true;
}

// ---- soldiers

std::string worldMapDefine::getSoliderImageNameByType(int type) {
  return "soldier_" + std::to_string(type);
}
Size worldMapDefine::getSoliderSize(int type) { return {kSoldierSpace, kSoldierSpace * 1.5}; }
double worldMapDefine::armySize(int type) { return kSoldierSpace; }

// ---- names and pictures

std::string worldMapDefine::getMonsterName(ObjId objId) {
  // The text belongs to the kind, not to the id, so monsters of different levels but the same kind
  // share one name.
  return configText("monster_name_", monsters.value(objId, "kind"));
}
int worldMapDefine::getMonsterLevel(ObjId objId) {
  return monsters.value(objId, "level").integer(1);
}
int worldMapDefine::getMonsterKind(ObjId objId) { return monsters.value(objId, "kind").integer(1); }
std::string worldMapDefine::getResourceName(ObjId objId) {
  return configText("map_resource_name_", objId);
}
std::string worldMapDefine::getLargeResourceName(ObjId objId) {
  return configText("map_mine_name_", objId);
}
// Mines have the same names on the map as in the list of the alliance's buildings.
std::string worldMapDefine::getAllianceResourceNameByType(ObjId objId) {
  // Ids of mines count from 1 here: 1 gives the name of kFirstMine itself, 2 that of the building
  // id after it.
  return configText("alliance_build_name_", allianceBuild::kFirstMine + objId.integer() - 1);
}
std::string worldMapDefine::getWorldBossName(ObjId bossType) {
  return bosses.value(bossType, "name").text();
}
// Tables share their contents, so the caller gets a copy; changes to it must not reach the config
// row.
Table worldMapDefine::getWorldBossShow(ObjId id) { return bosses.row(id).copy(); }
int worldMapDefine::getJinakangmoBossLv(ObjId bossType) {
  return bosses.value(bossType, "level").integer(1);
}
Table worldMapDefine::getChestpackShow(ObjId objId, int level) {
  return {{"name", "map_chest_name"}};
}

std::string worldMapDefine::getNeutralBuildingName(SiteId bid) {
  // An id that the config doesn't have gives an empty name instead of a lookup with a key that may
  // have no text.
  return strongholds.has(bid) ? configText("stronghold_name_", bid) : "";
}
int worldMapDefine::getNeutralBuildingLv(SiteId bid) {
  return strongholds.value(bid, "level").integer(1);
}
std::string worldMapDefine::getNeutralBuildingModel(SiteId bid) {
  // The picture depends on the level, so strongholds of the same level look alike.
  return picture("map_stronghold_", getNeutralBuildingLv(bid));
}
std::string worldMapDefine::getAllianceBuildModel(SiteId bid) {
  // Mines have their pictures chosen by allianceBuild; other buildings have one picture per id.
  return allianceBuild::isMine(bid) ? mapPictures::shown(allianceBuild::pictureOf(bid) + ".png")
                                    : picture("map_alliance_build_", bid);
}
std::string worldMapDefine::getNeutralBuildTypeIcon(SiteId bid) {
  return "icon_stronghold_" + std::to_string(getNeutralBuildingLv(bid)) + ".png";
}
int worldMapDefine::getNeutralBuildingMaxTeamCount(SiteId bid) {
  return strongholds.value(bid, "teams").integer();
}

// The last digit of a building's id on the pyramid's map is its kind.
int worldMapDefine::getPyramidbuildingType(ObjId objId) {
  // An id of 123 gives the digit 3. A digit outside the range of known kinds becomes the nearest
  // bound, so callers always get a kind within it.
  return std::clamp(objId.integer() % 10, gMapBattlefieldSiteTypeDef::subMapObjTypeBigPyramid,
                    gMapBattlefieldSiteTypeDef::subMapObjTypeBattery);
}
std::string worldMapDefine::getPyramidbuildingName(const Value& buildType) {
  // The key has a fixed 0 before the kind, which suits the single digits that
  // getPyramidbuildingType returns: kind 3 reads "battlefield_build_name_03".
  return i18n("battlefield_build_name_0" + buildType.text());
}
std::string worldMapDefine::getPyramidbuildingImage(const Value& buildType) {
  return picture("map_pyramid_build_", buildType);
}
std::string worldMapDefine::getPyramidbuildingImageToWar(const Value& buildType) {
  return picture("icon_pyramid_build_", buildType);
}

// The colours that the alliance relations screen explains, made lighter so that text is readable.
Color worldMapDefine::getBuildingNameColorGzym(bool isOwnAlliance, int relationType) {
  // Tested before the relation, so `relationType` has no effect on the player's own alliance.
  if (isOwnAlliance) return gzym() ? Color{120, 214, 255} : Color{70, 170, 255};
  switch (relationType) {
    case gMapAllianceRelationType::ALLY:
      return gzym() ? Color{125, 226, 125} : Color{0, 255, 255};
    case gMapAllianceRelationType::FRIENDLY:
      return gzym() ? Color{255, 230, 100} : Color{255, 205, 100};
    case gMapAllianceRelationType::ENEMY:
      return gzym() ? Color{250, 90, 90} : Color{240, 70, 70};
    default:
      return {255, 255, 255};
  }
}

Table worldMapDefine::getAllianceBuildInfo(SiteId bid) {
  // The sizes of all buildings lie together in the row "sizes" and are looked up there by id, not
  // in a row per building.
  return territory.rows()["sizes"].table().byId(bid).table().copy();
}

Table worldMapDefine::getMultiMonsterConfig(ObjId monsterId) {
  // The group is a list of tables, so the copy has to be deep for callers to change its entries
  // without changing the config.
  Table group = monsters.value(monsterId, "group").table().deepCopy();
  if (!group.isEmpty()) return group;
  // A monster without a group becomes a list of one, at the origin and in full size, so callers
  // can loop over the result in both cases.
  return Table::list(
      {Table{{"monsterImage", picture("monster_", monsters.value(monsterId, "kind"))},
             {"posX", 0},
             {"posY", 0},
             {"scale", 1}}});
}

Ref<Node> worldMapDefine::createCityImageWithLevel(int castleLv) {
  constexpr int kLevelsOfLook = 5, kLooks = 8;
  // The look changes every five levels: levels 1 to 5 give 1, level 6 gives (6 - 1) / 5 + 1 = 2,
  // and 36 to 40 give 8. Higher levels keep look 8, and levels below 1 get look 1.
  return make<Sprite>(
      picture("map_city_", std::clamp(1 + (castleLv - 1) / kLevelsOfLook, 1, kLooks)));
}

Ref<Node> worldMapDefine::getHDMonsterGroupByMonsterId(ObjId monsterId) {
  auto group = make<Node>("monsterGroup");
  for (const Value& monster : getMultiMonsterConfig(monsterId).values()) {
    // This local hides the helper `picture` inside the loop; the names in the list have already
    // been through it or come from the config. Positions are relative to the group, so the group
    // can be moved as one node.
    auto picture = make<Sprite>(monster["monsterImage"].text());
    picture->setPosition(monster["posX"].num(), monster["posY"].num());
    picture->setScale(monster["scale"].num(1));
    group->addChild(picture);
  }
  return group;
}
