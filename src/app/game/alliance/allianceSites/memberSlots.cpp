#include "app/game/alliance/allianceSites/memberSlots.h"

#include <algorithm>

#include "app/state/others/allianceRecords.h"

using namespace gAllianceBuildingStatus;

void MemberSlots::restart(const Table& allQueueIds, int status, int maxNumOfQueue, double singleH,
                          bool isLockedOnceBuilt) {
  singleH_ = singleH;
  queueIds_ = allQueueIds.copy();
  curLoad_ = 0;
  const int count = status == BUILD ? maxNumOfQueue + 1 : allQueueIds.size();
  slots_.assign(std::size_t(count), MemberSlot{.singleH = singleH});
  const bool isLocked = status == BUILD || (status == COMPLETE && isLockedOnceBuilt);
  if (isLocked && !slots_.empty()) slots_.front().type = gAWarRallyMemberType::LOCK;
}

int MemberSlots::find(MarchId queueId) const {
  const auto slot = std::ranges::find_if(slots_, [&](const MemberSlot& s) {
    return !s.data.isEmpty() && s.data["queueId"].num() == queueId.num();
  });
  return slot == slots_.end() ? -1 : int(slot - slots_.begin());
}

// Inserts a free place above the locked one.
void MemberSlots::insertFree() {
  slots_.insert(slots_.begin() + std::min<long>(1, long(slots_.size())),
                MemberSlot{.singleH = singleH_});
}

void MemberSlots::take(int place, const Table& march, int status) {
  if (place < 0 || place >= int(slots_.size())) return;
  // If there are more marches than places, adds a place, so that the locked one stays at the
  // bottom.
  if (status == BUILD && slots_[std::size_t(place)].type == gAWarRallyMemberType::LOCK) {
    insertFree();
    ++place;
  }
  MemberSlot& slot = slots_[std::size_t(place)];
  slot.data = march;
  slot.type = gAWarRallyMemberType::FULL;
}

void MemberSlots::addPage(const Table& queues, int status) {
  for (const Value& value : queues.values()) {
    Table march = value.table();
    // A record without an id belongs to the first march that is still waiting, because the records
    // arrive in the order of the ids.
    if (!march.has("queueId")) march.set("queueId", queueIds_[1]);
    const int waiting = placeOfId(queueIds_, march["queueId"]);
    if (waiting) queueIds_.remove(waiting);
    if (find(march["queueId"]) >= 0) continue;
    take(int(slots_.size()) - 1 - curLoad_, march, status);
    ++curLoad_;
  }
}

bool MemberSlots::add(const Table& march, int status) {
  if (find(march["queueId"]) >= 0) return false;
  if (status != COMPLETE) {
    take(int(slots_.size()) - 1 - curLoad_, march, status);
    ++curLoad_;
    return true;
  }
  // The march takes the free place at the top, which `curLoad_` already counts.
  offerJoin();
  take(int(slots_.size()) - 1, march, status);
  curLoad_ = std::max(curLoad_, 1);
  return true;
}

void MemberSlots::remove(MarchId queueId, int status) {
  const int waiting = placeOfId(queueIds_, queueId);
  if (waiting) queueIds_.remove(waiting);
  const int place = find(queueId);
  if (place < 0) {
    // The march hadn't been loaded yet, so the place that was kept for it is removed.
    if (waiting && status != BUILD && !isLoaded(0)) slots_.erase(slots_.begin());
    return;
  }
  slots_.erase(slots_.begin() + place);
  if (status == BUILD) insertFree();
  --curLoad_;
}

void MemberSlots::offerJoin() {
  if (!slots_.empty() && slots_.back().type == gAWarRallyMemberType::OPEN &&
      slots_.back().data.isEmpty())
    return;
  slots_.push_back({.singleH = singleH_});
  ++curLoad_;
}

Table MemberSlots::nextPage() const {
  Table ids;
  for (int i = 1; i <= std::min(kPageSize, queueIds_.size()); ++i) ids.push(queueIds_[i]);
  return ids;
}
