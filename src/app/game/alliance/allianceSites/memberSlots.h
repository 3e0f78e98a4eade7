// The places at a mine or a garden: the marches of members from the top down, free places below
// them, and while it is being built a locked one at the bottom. The ids of all marches come first,
// their records page by page.
#pragma once

#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/ids.h"
#include "engine/base/value.h"

struct MemberSlot {
  Table data = {};  // the member's march; empty for a free place
  int type = gAWarRallyMemberType::OPEN;
  bool isLaunched = false;  // his troops are unfolded
  double singleH = 0;       // as high as the row showed to be
};

class MemberSlots {
 public:
  static constexpr int kPageSize = 8;

  // Begins anew with the ids of all marches. `status` is the building's gAllianceBuildingStatus;
  // with `isLockedOnceBuilt` the lowest place is locked in a finished building, too.
  void restart(const Table& allQueueIds, int status, int maxNumOfQueue, double singleH,
               bool isLockedOnceBuilt = false);
  void addPage(const Table& queues, int status);
  // False for a march that is listed already.
  bool add(const Table& march, int status);
  void remove(MarchId queueId, int status);
  // A free place at the top, for a player without a march there.
  void offerJoin();

  bool hasMore() const { return !queueIds_.isEmpty(); }
  const Table& queueIds() const { return queueIds_; }  // whose records are still to come
  Table nextPage() const;
  // Whether the place is known: its march has come, or it is the free one at the top.
  bool isLoaded(int place) const { return place >= int(slots_.size()) - curLoad_; }
  std::vector<MemberSlot>& slots() { return slots_; }  // the lowest first

 private:
  int find(MarchId queueId) const;  // -1 when nobody's
  void take(int place, const Table& march, int status);
  void insertFree();

  std::vector<MemberSlot> slots_;
  Table queueIds_;
  int curLoad_ = 0;  // places that are taken, from the top
  double singleH_ = 0;
};
