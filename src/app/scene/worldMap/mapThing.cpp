/*
 * Turns a raw map object into what the map needs to draw it: the relation to the player, the
 * ground it covers, its picture, colour and name. The MapThing constructor works out the relation
 * through sideIn and sideOf, and the picture through mapDress for a city or pictureName for the
 * rest. It does so once, so a later change of alliance or dress isn't reflected in an existing
 * thing. The colour is looked up on request from the stored side, and nameOf works on the map
 * object alone.
 */
#include "app/scene/worldMap/mapThing.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/mapDress.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/contests/placeNames.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/famousCityRead.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/mapObjectSize.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

namespace {

std::string numbered(const char* name, long long number) { return name + std::to_string(number); }

// The constructor asks for this name for everything but cities that aren't bewitched. Types
// without a case of their own get the camp.
std::string pictureName(const MapObject& object) {
  switch (object.objType()) {
    case mapObjTypePlayer:
      return "map_camp";  // a player's city while it is bewitched
    case mapObjTypeResource:
      return numbered("map_resource_", object.subMapType());
    case mapObjTypeNpc:
      return numbered("monster_", worldMapDefine::getMonsterKind(object.objId()));
    case mapObjTypeBoss:
    case mapTypeBossCapture:
    case mapTypeBossRandomPos:
    case mapTypeHeroBattleBoss1:
    case mapTypeHeroBattleBoss2:
    case mapTypeGodBeast:
    case mapTypeDragon:
    case mapTypeWorshipBull:
    case mapTypeSeaMonsterInvade:
      // Four pictures take turns: ids 1 to 4 give 1 to 4, and id 5 gives 1 again. The maximum
      // keeps an id below 1 from producing a number below 1.
      return numbered("map_boss_", 1 + std::max(0ll, object.objId() - 1) % 4);
    case mapObjTypeAllianceBuild:
      return numbered("map_alliance_build_", object.objId());
    case mapTypeNeutralBuild:
    case mapTypeStronghold:
    case mapTypeFamousCity:
    case mapObjTypeFortress:
      return numbered("map_stronghold_", worldMapDefine::getNeutralBuildingLv(object.objId()));
    case mapObjTypeSuperResource:
      return allianceBuild::pictureOf(object.objId());
    case mapTypeLargeResource:
      return "map_large_mine";
    case mapTypeRoseGarden:
      return "map_rose_garden";
    case mapObjTypeCastale:
    case mapObjTypeHonorHall:
      return "map_palace";
    case mapObjTypeBattery:
      return "map_battery";
    case mapObjTypeBattlefieldSite:
      return numbered("map_pyramid_build_", object.subMapType());
    case mapObjTypeTreasure:
    case mapObjTypeChest:
    case mapTypeTreasureBowl:
      return "map_chest";
    case mapObjTypeEscort:
      return "map_wagon";
    case mapObjTypeRelics:
    case mapTypeRomeAncientRuins:
    case mapObjAncientRemains:
      return "map_ruin";
    default:
      return "map_camp";
  }
}

// Outside the player's own kingdom, members of any other alliance are enemies, even if the
// alliances are allied.
MapThing::Side sideIn(const MapObject& object) {
  const MapThing::Side side = sideOf(object.uid(), object.aid());
  // Relies on the order of the Side values: those after Alliance are Ally, Friend, Enemy and
  // Other. A new value has to be placed with this comparison in mind. Owners without an alliance
  // keep their side even abroad.
  const bool isFoe = side > MapThing::Side::Alliance && object.aid() != 0;
  return isFoe && object.kingdomId() != module<lordInfoCtrl>().getMapSourceKid()
             ? MapThing::Side::Enemy
             : side;
}

}  // namespace

// The checks go from the closest relation to the loosest, so the player's own things are Own even
// though they carry his alliance's id too.
MapThing::Side sideOf(PlayerId uid, AllianceId aid) {
  auto own = module<realmWorld>().own().minfo();
  // An id of 0 means no owner and must not match the player.
  if (uid.num() && uid.num() == double(own.uid())) return MapThing::Side::Own;
  // This has to precede the comparison with the player's alliance. If he has none and his own id
  // is 0 as well, everybody without an alliance would otherwise count as a fellow member.
  if (aid.num() == 0) return uid.num() ? MapThing::Side::Other : MapThing::Side::Nobody;
  if (aid.num() == double(own.aid())) return MapThing::Side::Alliance;
  // The white list only improves a relation: it turns an enemy or an unrelated alliance into a
  // friend, but leaves allies and friendly alliances as they are.
  const bool isOnWhiteList =
      module<allianceBWList>().isInBWList(as<long long>(aid)) == gAllianceBWListType::WHITE;
  // An alliance with no known relation counts as 0.
  switch (module<allianceRelationCtrl>().getRelationTypeWith(as<long long>(aid)).value_or(0)) {
    case gMapAllianceRelationType::ALLY:
      return MapThing::Side::Ally;
    case gMapAllianceRelationType::FRIENDLY:
      return MapThing::Side::Friend;
    case gMapAllianceRelationType::ENEMY:
      return isOnWhiteList ? MapThing::Side::Friend : MapThing::Side::Enemy;
    default:
      return isOnWhiteList ? MapThing::Side::Friend : MapThing::Side::Other;
  }
}

Color colorOf(MapThing::Side side) {
  using Side = MapThing::Side;
  // The first argument is false here because these sides are outside the player's alliance;
  // Alliance itself passes true.
  auto related = [](int relation) {
    return worldMapDefine::getBuildingNameColorGzym(false, relation);
  };
  switch (side) {
    case Side::Own:
      return {140, 240, 120};
    case Side::Alliance:
      return worldMapDefine::getBuildingNameColorGzym(true, 0);
    case Side::Ally:
      return related(gMapAllianceRelationType::ALLY);
    case Side::Friend:
      return related(gMapAllianceRelationType::FRIENDLY);
    case Side::Enemy:
      return related(gMapAllianceRelationType::ENEMY);
    // Nobody and Other share the colour of relation 0.
    default:
      return related(0);
  }
}

// The meaning of the object's id depends on its type, so each case hands it to the lookup for that
// type.
std::string nameOf(const MapObject& object) {
  using namespace worldMapDefine;
  Value id = object.objId();
  switch (object.objType()) {
    case mapObjTypePlayer: {
      auto lord = module<realmWorld>().lord(object.uid());
      // The name stays empty as long as the lord isn't known.
      if (!lord) return {};
      const std::string abbr = lord->uinfo().allianceAbbr(), name = lord->uinfo().nickName();
      return abbr.empty() ? name : "[" + abbr + "] " + name;
    }
    case mapObjTypeResource:
      return getResourceName(id);
    case mapObjTypeNpc:
      return getMonsterName(id);
    case mapObjTypeAllianceBuild:
      return allianceDesRead::getBuildName(id);
    case mapTypeNeutralBuild:
    case mapTypeStronghold:
      return getNeutralBuildingName(id);
    case mapTypeFamousCity:
      return famousCityRead::getFamousCityName(id.integer());
    case mapObjTypeSuperResource:
      return getAllianceResourceNameByType(object.subMapType());
    case mapTypeLargeResource:
      return getLargeResourceName(id);
    case mapTypeRoseGarden:
      return i18n(allianceRoseGardenltCtrl::getBuildingName(
                      module<allianceRoseGardenCtrl>().getActityType(), id),
                  {{"lv", object.lv()}});
    case mapObjTypeRelics:
      return i18n("common_text_1222");
    case mapObjNewTrialCity:
      return i18n("devilvalley_text_20");
    case mapObjTypeCastale:
    case mapObjTypeBattery:
      return placeName(object.objType(), id);
    case mapObjTypeBattlefieldSite:
      return getPyramidbuildingName(object.subMapType());
    case mapObjTypeChest:
    case mapObjTypeTreasure:
      return i18n(getChestpackShow(id, object.lv())["name"].text());
    default:
      // Any type not listed above is looked up as a world boss.
      return i18n(getWorldBossName(id));
  }
}

// Members are initialised in the order of their declaration, and some initialisers need earlier
// ones: isCity() reads `type`, `isSafe` reads `side`, and `middle` and `picture` use the position,
// size and level. Keep that order in the struct. The picture is only pointed to, not owned.
MapThing::MapThing(const MapObject& object)
    : object(object),
      x(object.x()),
      y(object.y()),
      size(sizeOf(object)),
      type(object.objType()),
      level(object.lv()),
      side(sideIn(object)),
      isSafe(object.table["isSafe"].isTrue() ||
             (side == Side::Own && isCity() && module<kingdomMapCtrl>().reqIsSafe())),
      middle(worldMapPlace::middleOf(x, y, size)),
      picture(isCity() && !module<treviFountainCtrl>().isBewitched(object.uid())
                  ? &mapDress::castle(mapDress::wornBy(object.uid(), gDressType::CASTLE), level)
                  : &mapPictures::find(pictureName(object))) {}

bool MapThing::isCity() const { return type == mapObjTypePlayer; }
// Only these two types count; the other types that share the numbered boss pictures don't.
bool MapThing::isMonster() const { return type == mapObjTypeNpc || type == mapObjTypeBoss; }
bool MapThing::isResource() const { return type == mapObjTypeResource; }
// Bosses therefore show a name, while ordinary monsters and resource fields show only a level.
bool MapThing::hasName() const { return !isResource() && type != mapObjTypeNpc; }
Color MapThing::color() const { return colorOf(side); }
