// The marches on the map. The war hall lists those that the player's alliance sends, and those sent
// against it.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/playerModule.h"
#include "app/state/world/marchQueue.h"
#include "app/state/world/watchTowerQueueMgr.h"

// A rally, or all single marches of an alliance to one target.
struct WarHallEntry : Record {
  RECORD(WarHallEntry)
  FIELD(List<MarchQueue>, queues)
  FIELD(bool, isFilter)
  FIELD(bool, isMass)
  FIELD(int, newClassType)  // gAllianceQueueClassType
};

constexpr double kHelpPerCastleLv = 4000;  // soldiers that a city takes in

class KingdomMapCell : public PlayerModule {
  Table marches_, soulMarches_;  // by id; first, since the parts below share them

 public:
  KingdomMapCell();

  // ---- all marches
  struct QueueMgr {
    std::optional<MarchQueue> getQueue(MarchId id) const;
    Table marches;
  } localQueueMgr;
  struct MassQueueMgr {
    Table getSlaveQueueMap(MarchId rallyId) const;  // the marches that joined the rally, by id
    Table marches;
  } localMassQueueMgr;
  struct PosQueueMgr {
    // Marches to a tile by id, nothing when there is none: of an alliance or a player, in a status
    // (0 is any). The second has only those that defend the place, also in another kingdom.
    std::optional<Table> getToPosIsMainQueueMap(int x, int y, AllianceId aid, PlayerId uid = {},
                                                int status = 0) const;
    std::optional<Table> getToPosQueueMapByAidOrStatus(int x, int y, AllianceId aid, int status = 0,
                                                       int farKingdom = 0) const;
    Table marches;
  } localPosQueueMgr;
  WatchTowerQueueMgr localWatchTowerQueueMgr;

  List<MarchQueue> ownMarches() const;
  bool hasWoundedQueueArmy() const;

  // ---- the war hall; a rally's indexID is its march's id
  // What the player takes part in comes first, then what happens next.
  Table getAllWarHallQueue() const;
  WarHallEntry getWarHallData(const Value& indexID) const;
  bool isHasWarHallQueues(const Value& indexID) const;
  List<MarchQueue> getSortWarHallQueues(const Value& indexID) const;  // the first to arrive first
  int getWarHallAttackCount() const;
  int getWarHallDefendCount() const;
  int getWarHallActivityCount() const;
  bool getWarHallQueueFilter(const MarchQueue& march) const { return march.isFilter(); }
  // Whether the march is aimed at the player himself.
  bool isBlock(const MarchQueue& march) const;

  // ---- the two sides of a rally; the leader and the target's owner come first
  List<MarchQueue> getMassQueuesAttackQueues(const MarchQueue& main) const;
  List<MarchQueue> getMassQueuesDefendQueues(const MarchQueue& main) const;
  Table getMassQueuesAttacker(const MarchQueue& main) const;  // the players
  Table getMassQueuesDefender(const MarchQueue& main, AllianceId toAid) const;
  // The players whose armies fight at that building.
  Table getAllianceBuildingWorkdingQueues(const MarchQueue& main) const;
  // The march that now holds the target of this march.
  std::optional<MarchQueue> getWorkingCaptainQueue(const MarchQueue& march) const;

  // ---- what the realm tells of a march
  // With its sender and what stands at its target.
  MarchQueue complete(MarchQueue march, PlayerId uid, CityTile to) const;
  bool isWarMarch(const MarchQueue& march) const;
  bool isInWarHall(const MarchQueue& march) const;
  Value indexOf(const MarchQueue& march) const;
  int classOf(const MarchQueue& march) const;  // gAllianceQueueClassType

 private:
  std::vector<MarchQueue> inWarHall() const;
  int countOf(int classType) const;
  Table warHallEntries() const;
  Table inOrder(const Table& entries) const;
  // The first march tells what the entry is.
  void addTo(WarHallEntry& entry, const MarchQueue& march) const;
};
