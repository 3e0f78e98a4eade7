// The targets of the alliance's marches, as the war hall's screens show them.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"
#include "engine/scene/node.h"

namespace warTargets {

// The present holder of a target: the captain of the marches that captured it, or else the target
// itself.
struct Shown {
  Table record;
  std::optional<MarchQueue> captain;
};
Shown getShowTarget(const MarchQueue& march);

bool isSameAlliance(AllianceId aid, const Value& other);
// Whether the record has a position, a head and a name, and so describes a player. All other
// records are shown with the same head.
bool isPlayer(const Table& record);
// Returns the name, preceded by the alliance's abbreviation if the record has one.
std::string taggedName(const Table& record, const std::string& name);
std::string playerName(const Table& record);
// The name of a place such as the throne or a flag; empty for cities and monsters.
std::string siteName(const Table& record);

Table bossShow(ObjId bossType);  // {name, effects, icon, …}
std::string bossName(ObjId bossType);
std::string bossNameWithLv(ObjId bossType, const Value& lv);
// Riders have a record for each level: type 7 at level 3 has the id 703.
Value riderId(ObjId bossType, const Value& lv);

// A place that single marches go to or come from.
struct Place {
  std::string name;
  std::string image;
  Ref<Node> flag;  // replaces the picture
  Value memberCount;
};
// Returns how to show the record as a place, or nothing if a head is shown instead. `march` is the
// row's march, and `viewType` the side (a gAWarViewMemberType).
std::optional<Place> placeOf(const Table& record, const MarchQueue& march, int viewType);

}  // namespace warTargets
