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

constexpr double kHelpPerCastleLv = 4000;  // soldiers that a city can take in as help

class KingdomMapCell : public PlayerModule {
  Table marches_, soulMarches_;  // by id; declared first, since the managers below share them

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
    // The marches to a tile, by id: those of an alliance or one of its players, in a status (0 is
    // any). Nothing when there are none. The first function leaves out armies that joined a rally;
    // the second returns only those that defend the place, which may be in another kingdom.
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
  // Entries that the player takes part in come first, then those in which something happens
  // soonest.
  Table getAllWarHallQueue() const;
  WarHallEntry getWarHallData(const Value& indexID) const;
  bool isHasWarHallQueues(const Value& indexID) const;
  List<MarchQueue> getSortWarHallQueues(const Value& indexID) const;  // in order of arrival
  int getWarHallAttackCount() const;
  int getWarHallDefendCount() const;
  int getWarHallActivityCount() const;
  bool getWarHallQueueFilter(const MarchQueue& march) const { return march.isFilter(); }
  // Whether the march is a hostile one against the player's own city.
  bool isBlock(const MarchQueue& march) const;

  // ---- the two sides of a rally; the leader and the target's owner come first
  List<MarchQueue> getMassQueuesAttackQueues(const MarchQueue& main) const;
  List<MarchQueue> getMassQueuesDefendQueues(const MarchQueue& main) const;
  Table getMassQueuesAttacker(const MarchQueue& main) const;  // the players of these marches
  Table getMassQueuesDefender(const MarchQueue& main, AllianceId toAid) const;
  // The players of the march's alliance whose armies are at work at its target.
  Table getAllianceBuildingWorkdingQueues(const MarchQueue& main) const;
  // The march that now holds the target of this march.
  std::optional<MarchQueue> getWorkingCaptainQueue(const MarchQueue& march) const;

  // ---- what the realm reports about a march
  // Returns the march with its sender and its target filled in.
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
  // The first march determines the kind of the entry.
  void addTo(WarHallEntry& entry, const MarchQueue& march) const;
};
