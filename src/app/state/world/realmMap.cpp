/*
 * Puts the kingdom's map together from several sources and answers what stands on a tile, which
 * object has an id and where a player's city is. Strongholds and the like, fields and monsters are
 * kept in two lists that `load` fills from the records; cities, alliance buildings and treasures
 * are read afresh from their modules or records at each question. Both the full list and the
 * search by tile go through `visitObjects`, so a new kind of object needs to be added just there.
 */
#include "app/state/world/realmMap.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/featureEntry.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/treasureMapCtrl.h"

MapObject mapObject(int kingdom, const kingdomMapUtil::SplitId& place, int lv, long long uid,
                    long long aid) {
  // The id is made from `place` alone, so level, owner and alliance can change without changing
  // it. `object` relies on this when it compares ids.
  return Table{{"id", kingdomMapUtil::joinId(place)},
               {"x", place.x},
               {"y", place.y},
               {"kingdomId", kingdom},
               {"objType", place.objType},
               {"subMapType", place.subMapType},
               {"objId", place.objId},
               {"lv", lv},
               {"uid", uid},
               {"aid", aid}};
}

namespace {

MapObject cityOf(int kingdom, const Member& lord) {
  long long uid = lord.minfo().uid();
  Table place = lord.uinfo().table;
  // A city's objId is its player's uid, which keeps the ids of two cities apart.
  return mapObject(
      kingdom,
      {place["x"].integer(), place["y"].integer(), gMapObjTypeDef::mapObjTypePlayer, 0, uid},
      lord.uinfo().cityLevel(), uid, lord.minfo().aid());
}

MapObject territoryOf(int kingdom, const TerritoryBuilding& building, long long aid) {
  CityTile pos = building.getPos();
  return mapObject(
      kingdom,
      {pos.x, pos.y, gMapObjTypeDef::mapObjTypeAllianceBuild, building.bid(), building.bid()}, 1, 0,
      aid);
}

MapObject mineOf(int kingdom, const AllianceMine& mine, long long aid) {
  const CityTile pos = mine.getPos();
  // The subtype counts the mines from 1: a bid equal to `kFirstMine` gives 1, the next bid 2.
  // Starting with 1LL does the sum in 64 bits before it is cut to int.
  MapObject object = mapObject(kingdom,
                               {pos.x, pos.y, gMapObjTypeDef::mapObjTypeSuperResource,
                                int(1LL + mine.bid() - allianceBuild::kFirstMine), mine.bid()},
                               1, 0, aid);
  object.table.set("build", Table{{"iid", mine.iid()}});
  return object;
}

MapObject gardenOf(int kingdom, const RoseGarden& garden, long long aid) {
  const CityTile pos = garden.getPos();
  MapObject object = mapObject(
      kingdom, {pos.x, pos.y, gMapObjTypeDef::mapTypeRoseGarden, garden.bid(), garden.bid()},
      garden.getLevel(), 0, aid);
  object.table.set("build", Table{{"iid", garden.iid()}});
  return object;
}

// Whether something that a former alliance of the player built still stands on the map. Its record
// isn't removed when its time runs out.
bool isStill(const AllianceMine& mine) {
  // A mine that is still being built counts whatever its remaining life time; a complete one
  // counts until that time reaches 0.
  return mine.isPlaced() &&
         (mine.status() != gAllianceBuildingStatus::COMPLETE || mine.getRemainLifeTime() > 0);
}

bool isStill(const RoseGarden& garden) {
  // An unfinished garden has no end to check; a completed one is gone at the very second of its
  // `endTime`.
  return allianceRoseGardenCtrl::isOpen() &&
         (!garden.isCompleted() || garden.endTime() > serviceFunctions::systemTime());
}

}  // namespace

realmMap::realmMap() : kingdom_(module<lordInfoCtrl>().getMapSourceKid()) { load(); }

void realmMap::load() {
  // Both lists are emptied first, so that loading again replaces the objects instead of doubling
  // them.
  wild_.clear();
  scattered_.clear();
  const Table file = records("mapObjects");
  // A row is a plain list in a fixed order: {10, 20, 3, 0, 7, 5} means x 10, y 20, objType 3,
  // subMapType 0, objId 7 and lv 5.
  for (const char* list : {"scattered", "aroundNewLord"})
    for (const Value& row : file[list].table().values())
      scattered_.push_back({row[1].integer(), row[2].integer(), row[3].integer(), row[4].integer(),
                            row[5].integer(), row[6].integer()});
  for (const Value& value : file["objects"].table().values()) {
    Table row = value.table();
    MapObject object = mapObject(kingdom_,
                                 {row["x"].integer(), row["y"].integer(), row["type"].integer(),
                                  row["subType"].integer(), (long long)row["objId"].num()},
                                 row["lv"].integer(1), 0, (long long)row["aid"].num());
    object.table.set("build", row["build"]);
    wild_.push_back(object);
  }
}

template <class F>
void realmMap::visitObjects(F&& visit) const {
  // `visit` gets the tile and a function that makes the object, so a search by tile builds no
  // tables for the tiles it passes over. That function refers to loop variables and must be called
  // during the visit, not kept. The order of the sources matters: if two objects share a tile,
  // `at` returns the one visited first.
  for (const Member& lord : module<realmWorld>().lords())
    if (visit(lord.uinfo().table["x"].integer(), lord.uinfo().table["y"].integer(),
              [&] { return cityOf(kingdom_, lord); }))
      return;
  const long long own = module<realmWorld>().own().minfo().aid();
  if (own) {
    for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings())
      if (building.isPlaced() && visit(building.getPos().x, building.getPos().y,
                                       [&] { return territoryOf(kingdom_, building, own); }))
        return;
    for (const RoseGarden& garden : module<allianceRoseGardenCtrl>().getPlaced())
      if (visit(garden.getPos().x, garden.getPos().y,
                [&] { return gardenOf(kingdom_, garden, own); }))
        return;
    for (const AllianceMine& mine : module<allianceBuild>().getBuildingList())
      if (mine.isPlaced() &&
          visit(mine.getPos().x, mine.getPos().y, [&] { return mineOf(kingdom_, mine, own); }))
        return;
  }
  const Table left = records("alliances")["estates"].table();
  for (const Table::Entry& e : left) {
    const auto aid = (long long)parseNumber(e.key.text()).value_or(0);
    // The player's present alliance was visited above and would appear twice. Estates of an
    // alliance that the realm doesn't know are passed over.
    if (aid == own || !module<realmWorld>().alliance(aid)) continue;
    for (const TerritoryBuilding& building :
         List<TerritoryBuilding>(e.value["buildings"]["buildings"]))
      if (building.isPlaced() && visit(building.getPos().x, building.getPos().y,
                                       [&] { return territoryOf(kingdom_, building, aid); }))
        return;
    // Gardens and mines of former alliances have to pass `isStill`, since their records outlast
    // them; for other buildings, being placed is enough.
    for (const RoseGarden& garden : List<RoseGarden>(e.value["roseGarden"]["gardens"]))
      if (isStill(garden) && visit(garden.getPos().x, garden.getPos().y,
                                   [&] { return gardenOf(kingdom_, garden, aid); }))
        return;
    for (const AllianceMine& mine : List<AllianceMine>(e.value["mines"]))
      if (isStill(mine) &&
          visit(mine.getPos().x, mine.getPos().y, [&] { return mineOf(kingdom_, mine, aid); }))
        return;
  }
  for (const Value& treasure : module<treasureMapCtrl>().treasures().values()) {
    // On the map a treasure's quality stands in as its level: quality 4 gives lv 4.
    const int x = treasure["x"].integer(), y = treasure["y"].integer();
    if (visit(x, y, [&] {
          return mapObject(kingdom_, {x, y, gMapObjTypeDef::mapObjTypeTreasure, 0, 1},
                           treasure["quality"].integer(), 0, 0);
        }))
      return;
  }
  for (const MapObject& object : wild_) {
    // The buildings of the player's present and former alliances were visited above.
    const bool isTold = object.objType() == gMapObjTypeDef::mapObjTypeAllianceBuild &&
                        object.aid() && (object.aid() == own || left.byId(object.aid()).isTable());
    if (!isTold && visit(object.x(), object.y(), [&] { return object; })) return;
  }
  for (const Scattered& s : scattered_)
    if (visit(s.x, s.y, [&] {
          return mapObject(kingdom_, {s.x, s.y, s.objType, s.subMapType, s.objId}, s.lv, 0, 0);
        }))
      return;
}

std::vector<MapObject> realmMap::objects() const {
  std::vector<MapObject> all;
  visitObjects([&](int, int, auto&& make) {
    // Returning false keeps the visit going to the end. This makes an object for each field and
    // monster too, so use `at` for a single tile.
    all.push_back(make());
    return false;
  });
  return all;
}

std::optional<MapObject> realmMap::at(int x, int y) const {
  std::optional<MapObject> found;
  visitObjects([&](int atX, int atY, auto&& make) {
    if (atX == x && atY == y) found = make();
    // Stops at the first match, so the rest of the map isn't searched.
    return found.has_value();
  });
  return found;
}

std::vector<MapObject> realmMap::objects(int kingdom) const {
  // `visitObjects` knows just the player's kingdom. For others the features are asked in turn, and
  // the first that returns something decides.
  if (kingdom == kingdom_) return objects();
  for (const FarKingdom* far : FeatureEntry<FarKingdom>::all())
    if (std::vector<MapObject> told = far->objects(kingdom); !told.empty()) return told;
  return {};
}

std::optional<MapObject> realmMap::object(const Value& id) const {
  auto place = kingdomMapUtil::gSplitId(id.text());
  if (place.kingdom) {
    for (const MapObject& object : objects(place.kingdom))
      if (object.id() == id.text()) return object;
    return {};
  }
  auto found = at(place.x, place.y);
  // The tile may hold something else by now, such as another monster than the one the id was made
  // for, so the full id has to match.
  return found && found->id() == id.text() ? found : std::nullopt;
}

std::optional<MapObject> realmMap::city(PlayerId uid) const {
  auto lord = module<realmWorld>().lord(uid);
  // Takes the city straight from the lord's record without searching the map; an unknown player
  // gives nothing.
  return lord ? std::optional<MapObject>(cityOf(kingdom_, *lord)) : std::nullopt;
}
