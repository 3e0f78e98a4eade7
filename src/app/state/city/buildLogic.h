// Rules that depend on the levels of the player's buildings, for both editions.
#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/city/queueCtrl.h"
#include "engine/base/record.h"

class cityBase;

// What building, upgrading or unlocking needs. Screens clear `_buildQueueList` if the player
// doesn't have to wait for a builder.
struct BuildData : Record {
  RECORD(BuildData)
  FIELD(Table, _retCostRes)      // [{resid, rescount, curcount, isreach}]
  FIELD(Table, _retPreCond)      // [{bid, blv, reason, isreach}]; `reason` is "lock" if locked
  FIELD(Table, _retCostTools)    // [{toolid, toolcount, curcount, isreach}]
  FIELD(Table, _retCostWEs)      // like `_retCostTools`, for war badges
  FIELD(Table, _buildQueueList)  // the build queues in use
  // Whether the kingdom's task that opens war levels is done. Nothing sets it yet.
  FIELD(std::optional<bool>, _canUpgradeToWar)
  FIELD(double, _costtime)  // seconds
  FIELD(double, _immediatelyGold)
  // Gold for the missing resources; the next two are for tools and war badges.
  FIELD(double, _resToGold)
  FIELD(double, _toolToGold)
  FIELD(double, _WEToGold)
};

namespace buildLogic {

// ---- war levels: ten building levels each, above the highest ordinary one
struct WarLevel {
  bool isWarLv = false;
  int warLv = 0;
  double progress = 0;  // towards the next war level, 0 to 1
};
WarLevel isBuildWarLv(int level);
int transformBuildLvToWarLv(int level);  // 0 for an ordinary level

// ---- one of the player's buildings
bool buildLvIsFull(BuildingId bid, PlotId iid);
bool isBuildingUnlock(BuildingId bid, PlotId iid);  // false if the city has no such building

// ---- work on buildings
struct BuildAbility {
  bool isPossible = false;  // whether all requirements are met; the builders may still be busy
  std::optional<BuildData> data;
  explicit operator bool() const { return isPossible; }
};
// `data` is only set with `needsData`.
BuildAbility isCanBuild(BuildingId bid, bool needsData = false);
BuildAbility isCanUpgrade(BuildingId bid, PlotId iid, const Value& lv = {}, bool needsData = false);
BuildAbility isCanUnLock(BuildingId bid, PlotId iid, bool needsData = false);
// Whether the order may be sent, as a gErrDef code; `mode` is an OPERATE_MODE.
std::string_view build(int slotIndex, int mode, const BuildData& data, BuildingId bid);
std::string_view upgrade(int slotIndex, int mode, const BuildData& data, bool isFree,
                         BuildingId bid);
std::string_view isCanDemolish(BuildingId bid, PlotId iid);
// What may be built on a plot of that BUILD_TYPE: [{bid, iscanbuild}], the possible ones first.
Table getCanBuildList(int buildType);
bool getOutBuildIsResBuild(BuildingId bid);  // whether the building produces a resource
// Whether the player's other buildings allow the level `lv`.
bool arePrecondsReached(BuildingId bid, int lv);
// The time and costs of a level with the player's bonuses, but without the lucky day's discount.
double getBuildTime(BuildingId bid, int lv);  // seconds
Table getBuildCosts(BuildingId bid, int lv);  // id, count, …
double getDemolishTime(BuildingId bid, int lv);

// A free builder, and for how many seconds they can work. The first builder's time is unlimited.
struct IdleBuilder {
  int qtype = 0;  // 0 when both are busy
  double seconds = 0;
  // Why a job of `workSeconds` can't begin: a gErrDef code.
  std::string_view errorFor(double workSeconds) const;
};
std::array<int, 2> builderQueues();  // the queue type of each builder
IdleBuilder getIdleBuildQueue();
double getFreeSpeedUpTime();  // speed-ups are free when at most this many seconds are left
std::optional<int> getQueueType(BuildingId bid, PlotId iid);  // type of the building's running work

// How many marches may be out at the same time, and how many of them come from research and from
// the VIP level.
struct MarchCapacity {
  int total = 0, tech_add = 0, vip_add = 0;
};
MarchCapacity getExpQueueCount();
// How many soldiers can march together: in total, and without any bonuses.
struct MarchSize {
  double total = 0, unchangesize = 0;
};
MarchSize getExpArmyCount(const Table& heroIds = {});
// A value that follows from the levels of the player's buildings; 0 without the building.
struct BuildingSum {
  double total = 0;
};
BuildingSum getEmbassyReinforcements();  // soldiers of others that the city can take in
BuildingSum getHallofwarCapacity();      // soldiers that a rally can hold
BuildingSum getWallDefence();            // hit points of the walls
BuildingSum getTurretAttack();           // strength of all turrets together
BuildingSum getMarketRate();             // the share of sent resources that is lost
BuildingSum getMarketWeight();           // weight of the resources that can be sent at a time
// How much of a resource the depot protects from plunder: in total, and without bonuses.
struct DepotRoom {
  double total = 0, base = 0;
};
DepotRoom getDepotRoom(ResourceId resId);
// The technology that adds another march when research has added `techAdd` so far; nothing after
// the last.
std::optional<int> marchTechnology(int techAdd);

// Whether every plot of the city has been cleared.
bool isAllDirtyUnlocked(const cityBase& city);
// The building that produces a resource, or nothing.
std::optional<int> getBuildID(ResourceId resId);
// The hourly output of a building, and what adds to it.
struct ResOutput {
  double baseoutput = 0, total = 0, totaladd = 0;  // `totaladd`: `total` minus `baseoutput`
  double add_tool = 1;                             // the factor of a boost
  double vip_count = 0, tech_count = 0, skill_count = 0, build_count = 0, wargem_count = 0,
         equipcount = 0;  // `tech_count` includes the equipment
  ResOutput& operator+=(const ResOutput& other);
};
ResOutput getResOutputHour(BuildingId bid, int lv, PlotId iid);

double speedUpSeconds(ItemId itemId);  // 0 for an item that speeds nothing up
// A speed-up item, and how many of it to use.
struct SpeedUpTool {
  int place = 0;  // the item's place in the list, from 1; 0 for no item
  int count = 0;
};
// Chooses from `items`, [{id, count}], the largest speed-up that isn't longer than the remaining
// `seconds`, or the shortest one if all are longer. If `seconds` is 0, chooses the largest.
SpeedUpTool getBestSpeedUpTool(double seconds, const Table& items);

}  // namespace buildLogic
