// What follows from the levels of the player's buildings. Both editions count alike.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/value.h"

class cityBase;

namespace buildLogic {

// ---- war levels: ten building levels each, above the highest ordinary one
struct WarLevel {
  bool isWarLv = false;
  int warLv = 0;
  double progress = 0;  // to the next, 0 to 1
};
WarLevel isBuildWarLv(int level);
int transformBuildLvToWarLv(int level);  // 0 for a level without one

// ---- one building of the player's
bool buildLvIsFull(const Value& bid, const Value& iid);     // at its highest level
bool isBuildingUnlock(const Value& bid, const Value& iid);  // false also for one he doesn't have

// How many marches may be out at once, and what of it came from research and from the VIP level.
struct MarchCapacity {
  int total = 0, tech_add = 0, vip_add = 0;
};
MarchCapacity getExpQueueCount();
// How many soldiers march together: in all, and without what heroes and buffs add.
struct MarchSize {
  double total = 0, unchangesize = 0;
};
MarchSize getExpArmyCount(const Table& heroIds = {});
// The research that brings a march more than that many; nothing after the last.
std::optional<int> marchTechnology(int techAdd);

// Whether every plot of the city has been cleared.
bool isAllDirtyUnlocked(const cityBase& city);
// The building that produces a resource, or nothing.
std::optional<int> getBuildID(const Value& resId);

double speedUpSeconds(const Value& itemId);  // 0 for what hurries nothing
// An item that hurries work, and how many of it to use.
struct SpeedUpTool {
  int place = 0;  // in the list, from 1; 0 when none fits
  int count = 0;
};
// The items that end a work of so many seconds with the least waste: [{id, count}]. Without a time
// the greatest comes first.
SpeedUpTool getBestSpeedUpTool(double seconds, const Table& items);

}  // namespace buildLogic
