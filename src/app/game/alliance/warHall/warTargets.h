// What the alliance's marches go to, as the war hall's screens name it.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"
#include "engine/scene/node.h"

namespace warTargets {

// Who holds the target now: the captain of those who captured it, else the target itself.
struct Shown {
  Table record;
  std::optional<MarchQueue> captain;
};
Shown getShowTarget(const MarchQueue& march);

bool isSameAlliance(AllianceId aid, const Value& other);
// A player as others see him; anything less is shown with the common head.
bool isPlayer(const Table& record);
// The name with the abbreviation of the alliance in front, where the record has one.
std::string taggedName(const Table& record, const std::string& name);
std::string playerName(const Table& record);
// Of a place such as the throne or a flag; empty for cities and monsters.
std::string siteName(const Table& record);

Table bossShow(ObjId bossType);  // worldMapDefine::getWorldBossShow
std::string bossName(ObjId bossType);
std::string bossNameWithLv(ObjId bossType, const Value& lv);
// Riders have a record for each level: 7 at level 3 is 703.
Value riderId(ObjId bossType, const Value& lv);

// A place of those kinds that single marches go to, or that they come from.
struct Place {
  std::string name;
  std::string image;
  Ref<Node> flag;  // stands for the picture
  Value memberCount;
};
// The `march` is that of the row, and `viewType` the side (gAWarViewMemberType).
std::optional<Place> placeOf(const Table& record, const MarchQueue& march, int viewType);

}  // namespace warTargets
