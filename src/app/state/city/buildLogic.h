// What follows from the levels of the player's buildings. Both editions count alike.
#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/city/queueCtrl.h"
#include "engine/base/record.h"

class cityBase;

// What building, upgrading or unlocking takes. The panels change the list of queues.
struct BuildData : Record {
  RECORD(BuildData)
  FIELD(Table, _retCostRes)    // [{resid, rescount, curcount, isreach}]
  FIELD(Table, _retPreCond)    // [{bid, blv, reason, isreach}], the reason "lock" for a locked one
  FIELD(Table, _retCostTools)  // [{toolid, toolcount, curcount, isreach}]
  FIELD(Table, _retCostWEs)    // the same for war badges
  FIELD(Table, _buildQueueList)                 // the build queues that work now
  FIELD(std::optional<bool>, _canUpgradeToWar)  // the kingdom's task, where war levels begin
  FIELD(double, _costtime)                      // seconds
  FIELD(double, _immediatelyGold)
  FIELD(double, _resToGold)  // the price of what is missing, and likewise
  FIELD(double, _toolToGold)
  FIELD(double, _WEToGold)
};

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
bool buildLvIsFull(BuildingId bid, PlotId iid);     // at its highest level
bool isBuildingUnlock(BuildingId bid, PlotId iid);  // false also when he lacks it

// ---- work on buildings
struct BuildAbility {
  bool isPossible = false;  // with what the player has now, builders aside
  std::optional<BuildData> data;
  explicit operator bool() const { return isPossible; }
};
// `data` is there when it is asked for.
BuildAbility isCanBuild(BuildingId bid, bool needsData = false);
BuildAbility isCanUpgrade(BuildingId bid, PlotId iid, const Value& lv = {}, bool needsData = false);
BuildAbility isCanUnLock(BuildingId bid, PlotId iid, bool needsData = false);
// Whether the order may go out, as a gErrDef code; `mode` is an OPERATE_MODE.
std::string_view build(int slotIndex, int mode, const BuildData& data, BuildingId bid);
std::string_view upgrade(int slotIndex, int mode, const BuildData& data, bool isFree,
                         BuildingId bid);
std::string_view isCanDemolish(BuildingId bid, PlotId iid);
// What may stand on a plot of that BUILD_TYPE: [{bid, iscanbuild}], the possible ones first.
Table getCanBuildList(int buildType);
bool getOutBuildIsResBuild(BuildingId bid);  // whether the building produces a resource
// Whether the player's other buildings allow that level.
bool arePrecondsReached(BuildingId bid, int lv);
// What the level takes on an ordinary day, with all that the player saves.
double getBuildTime(BuildingId bid, int lv);  // seconds
Table getBuildCosts(BuildingId bid, int lv);  // id, count, …
double getDemolishTime(BuildingId bid, int lv);

// The builder who is free, with the seconds for which he can work: the first has no end.
struct IdleBuilder {
  int qtype = 0;  // 0 when both work
  double seconds = 0;
  // Why no work of that length can begin, as a gErrDef code.
  std::string_view errorFor(double workSeconds) const;
};
std::array<int, 2> builderQueues();  // the first builder's, then the second one's
IdleBuilder getIdleBuildQueue();
double getFreeSpeedUpTime();  // seconds before the end from which a speed-up is free
std::optional<int> getQueueType(BuildingId bid, PlotId iid);  // of its running work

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
// What follows from the level of one building: 0 without it, but for the market's rate.
struct BuildingSum {
  double total = 0;
};
BuildingSum getEmbassyReinforcements();  // soldiers of others that the city takes in
BuildingSum getHallofwarCapacity();      // soldiers that the hall of war gathers
BuildingSum getWallDefence();            // that the walls withstand before they fall
BuildingSum getTurretAttack();           // of all turrets together
BuildingSum getMarketRate();             // the share of sent resources that is lost
BuildingSum getMarketWeight();           // what can be sent at once, by weight
// How much of a resource the depot keeps from thieves: in all, and without what was researched.
struct DepotRoom {
  double total = 0, base = 0;
};
DepotRoom getDepotRoom(ResourceId resId);
// The research that brings a march more than that many; nothing after the last.
std::optional<int> marchTechnology(int techAdd);

// Whether every plot of the city has been cleared.
bool isAllDirtyUnlocked(const cityBase& city);
// The building that produces a resource, or nothing.
std::optional<int> getBuildID(ResourceId resId);
// What a building of that level yields in an hour, and what adds to it.
struct ResOutput {
  double baseoutput = 0, total = 0, totaladd = 0;  // the last is what the total has more
  double add_tool = 1;                             // the factor of a boost
  double vip_count = 0, tech_count = 0, skill_count = 0, build_count = 0, wargem_count = 0,
         equipcount = 0;  // technology counts equipment too
  ResOutput& operator+=(const ResOutput& other);
};
ResOutput getResOutputHour(BuildingId bid, int lv, PlotId iid);

double speedUpSeconds(ItemId itemId);  // 0 for what hurries nothing
// An item that hurries work, and how many of it to use.
struct SpeedUpTool {
  int place = 0;  // in the list, from 1; 0 when none fits
  int count = 0;
};
// The items that end a work of so many seconds with the least waste: [{id, count}]. Without a time
// the greatest comes first.
SpeedUpTool getBestSpeedUpTool(double seconds, const Table& items);

}  // namespace buildLogic
