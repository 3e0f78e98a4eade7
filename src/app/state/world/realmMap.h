// The map of the player's kingdom, as a server knows it: the cities, the alliance's buildings,
// strongholds, resources and monsters.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/world/kingdomMapUtil.h"

struct MapObject : Record {
  RECORD(MapObject)
  FIELD(std::string, id)  // made by kingdomMapUtil::joinId
  FIELD(int, x)
  FIELD(int, y)
  FIELD(int, kingdomId)
  FIELD(int, objType)
  FIELD(int, subMapType)
  FIELD(long long, objId)  // the object's row in the configuration; for a city its player's id
  FIELD(int, lv)
  FIELD(long long, uid)  // the player whose city it is, or 0
  FIELD(long long, aid)  // the alliance that holds it, or 0
};

MapObject mapObject(int kingdom, const kingdomMapUtil::SplitId& place, int lv, long long uid,
                    long long aid);

// Registered by each feature that knows the map of another kingdom, such as a battlefield.
// `objects` returns what stands there; nothing for kingdoms that the feature doesn't know.
struct FarKingdom {
  std::vector<MapObject> (*objects)(int kingdom);
};

class realmMap : public PlayerModule {
 public:
  realmMap();

  std::vector<MapObject> objects() const;
  std::vector<MapObject> objects(int kingdom) const;
  std::optional<MapObject> at(int x, int y) const;
  std::optional<MapObject> object(const Value& id) const;  // in other kingdoms too
  std::optional<MapObject> city(PlayerId uid) const;

  void load();  // call this after the realm has changed the objects

 private:
  // Calls `visit` for each object on the map until it returns true.
  template <class F>
  void visitObjects(F&& visit) const;

  int kingdom_;
  std::vector<MapObject> wild_;  // the `objects` of the records `mapObjects`, such as strongholds
  // Fields and monsters all over the kingdom. A `MapObject` is made from such an entry only when
  // somebody asks for it.
  struct Scattered {
    int x, y, objType, subMapType, objId, lv;
  };
  std::vector<Scattered> scattered_;
};
