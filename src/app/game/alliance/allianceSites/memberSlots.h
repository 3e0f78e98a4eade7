// The places at a mine or a garden, from the top down: the marches of members, free places, and a
// locked one while the building is under construction. The ids of all marches arrive first, then
// their records page by page.
#pragma once

#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/ids.h"
#include "engine/base/value.h"

struct MemberSlot {
  Table data = {};  // the member's march; empty for a free place
  int type = gAWarRallyMemberType::OPEN;
  bool isLaunched = false;  // whether the troops are unfolded
  double singleH = 0;       // measured height of the row
};

class MemberSlots {
 public:
  static constexpr int kPageSize = 8;

  // Starts again with the ids of all marches. `status` is the building's gAllianceBuildingStatus.
  // With `isLockedOnceBuilt` the lowest place is locked in a finished building too.
  void restart(const Table& allQueueIds, int status, int maxNumOfQueue, double singleH,
               bool isLockedOnceBuilt = false);
  void addPage(const Table& queues, int status);
  // Returns false if the march is already listed.
  bool add(const Table& march, int status);
  void remove(MarchId queueId, int status);
  // Adds a free place at the top, for a player without a march there.
  void offerJoin();

  bool hasMore() const { return !queueIds_.isEmpty(); }
  const Table& queueIds() const { return queueIds_; }  // marches whose records haven't arrived
  Table nextPage() const;
  // Whether the place is known: its march has been loaded, or it is the free place at the top.
  bool isLoaded(int place) const { return place >= int(slots_.size()) - curLoad_; }
  std::vector<MemberSlot>& slots() { return slots_; }  // from the bottom up

 private:
  int find(MarchId queueId) const;  // -1 if there is none
  void take(int place, const Table& march, int status);
  void insertFree();

  std::vector<MemberSlot> slots_;
  Table queueIds_;
  int curLoad_ = 0;  // known places, counted from the top
  double singleH_ = 0;
};
