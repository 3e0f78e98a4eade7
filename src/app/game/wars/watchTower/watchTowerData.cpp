/*
 * Keeps each march as a row in one of two lists, with an index from its id to the list and
 * position. Additions, updates and deletions change the lists and the index together, drop the
 * cached layout and then notify the owner, who asks for the heights and segments again. The layout
 * is computed on the first request and reused until the next change. The index must match the
 * lists at all times, since rows are looked up by position without a further check.
 */
#include "app/game/wars/watchTower/watchTowerData.h"

#include <algorithm>

#include "app/constdef/edition.h"
#include "app/state/base/recordWrites.h"

namespace {

// Height of the header above the marches that are set aside.
double NODE_FILER_HEIGHT() { return gzym() ? 50 : 65; }

}  // namespace

// Doesn't notify the owner, so the caller has to refresh the screen.
void watchTowerData::clean() {
  queue_.clear();
  queueFilter_.clear();
  queueIndex_.clear();
  resetCache();
}

// Both caches go together, because the segments are derived from the height.
void watchTowerData::resetCache() {
  height_.reset();
  tableData_.reset();
}

// ---- the layout

watchTowerData::ScrollHeight watchTowerData::getScrollMaxHeight() {
  if (height_) return *height_;
  const double normal = double(queue_.size()) * NODE_QUEUE_HEIGHT;
  double filtered = double(queueFilter_.size()) * NODE_QUEUE_HEIGHT;
  if (filtered > 0) filtered += NODE_FILER_HEIGHT();
  // The content is at least as high as the view, and the part set aside absorbs the slack. With
  // two usual rows, one set aside, a header of 65 and a view of 800, the rows need 300 + 215 =
  // 515, so the height is 800 and the lower part gets 500.
  const double all = std::max(normal + filtered, viewHeight_);
  height_ = {all, filtered > 0 ? all - normal : 0};
  return *height_;
}

const std::vector<watchTowerData::Segment>& watchTowerData::getTableData() {
  if (tableData_) return *tableData_;
  tableData_.emplace();
  // Works down from the top edge. In the example of 800, the usual rows begin at 800 and take 300,
  // the header takes 65, and the rows set aside begin at 435. An empty list gets no segment and no
  // header.
  double height = getScrollMaxHeight().maxHeight;
  for (const Queue* queue : {&queue_, &queueFilter_}) {
    if (queue->empty()) continue;
    if (queue == &queueFilter_) height -= NODE_FILER_HEIGHT();
    tableData_->push_back({queue, height});
    height -= double(queue->size()) * NODE_QUEUE_HEIGHT;
  }
  return *tableData_;
}

// ---- the marches

void watchTowerData::append(const Ref<WatchTowerRow>& row) {
  Queue& queue = queueOf(row->isFilter);
  // The size before the push is the position that the new row will have.
  queueIndex_[row->id.text()] = {row->isFilter, int(queue.size())};
  queue.push_back(row);
  resetCache();
}

// Returns an empty reference for an unknown id. The layout caches are left alone, so callers must
// reset them, as append and dataLinkDelete do.
Ref<WatchTowerRow> watchTowerData::takeOut(MarchId id) {
  auto found = queueIndex_.find(id.text());
  if (found == queueIndex_.end()) return {};
  const Place place = found->second;
  queueIndex_.erase(found);
  Queue& queue = queueOf(place.isFilter);
  Ref<WatchTowerRow> row = queue[place.position];
  queue.erase(queue.begin() + place.position);
  // Rows behind the gap have moved up by one: after removing position 1 of 4, the rows from 2 and
  // 3 are indexed as 1 and 2.
  for (int i = place.position; i < int(queue.size()); ++i)
    queueIndex_[queue[i]->id.text()].position = i;
  return row;
}

void watchTowerData::dataLinkAdd(MarchId id, const MarchQueue& record, bool noRefresh) {
  // A known id becomes an update, so a march is never listed twice.
  if (queueIndex_.contains(id.text())) return dataLinkUpdate(id, record, noRefresh);
  Ref<WatchTowerRow> row = make<WatchTowerRow>();
  row->data = record.getFilterDataByWatchTower();
  row->isFilter = record.isFilter();
  row->id = id;
  append(row);
  if (!noRefresh) owner_.refreshByData();
}

void watchTowerData::dataLinkUpdate(MarchId id, const MarchQueue& record, bool noRefresh) {
  auto found = queueIndex_.find(id.text());
  if (found == queueIndex_.end()) return;
  Ref<WatchTowerRow> row = queueOf(found->second.isFilter)[found->second.position];
  row->data = record.getFilterDataByWatchTower();
  // While the march stays in its list the layout still holds, so redrawing the one row is enough.
  if (record.isFilter() == row->isFilter) {
    if (!noRefresh) owner_.refreshSinggleByData(*row);
    return;
  }
  takeOut(id);
  // The flag is flipped before append, which chooses the list by it. The row lands at the end of
  // the other list.
  row->isFilter = !row->isFilter;
  append(row);
  if (!noRefresh) owner_.refreshByData();
}

void watchTowerData::dataLinkDelete(MarchId id) {
  takeOut(id);
  resetCache();
  // The owner is notified even if the id was unknown.
  owner_.refreshByData();
}

// ---- warnings of marches

bool watchTowerData::checkIgnore() const {
  auto warns = [](const Ref<WatchTowerRow>& row) { return !row->data.isRedFrmIgnore(); };
  return std::ranges::any_of(queue_, warns) || std::ranges::any_of(queueFilter_, warns);
}

// Compares the id inside the march's data, not the key of the index, and changes the first match
// in each of the two lists. The owner isn't notified, so callers refresh what they show
// themselves.
template <class F>
void watchTowerData::changeFirst(MarchId qid, F&& change) {
  const RealmActs notes;
  for (Queue* queue : {&queue_, &queueFilter_}) {
    auto row = std::ranges::find_if(
        *queue, [&](const Ref<WatchTowerRow>& r) { return r->data.getId() == qid.num(); });
    if (row != queue->end()) change((*row)->data);
  }
}

void watchTowerData::ignoreQueue(MarchId qid) {
  changeFirst(qid, [](MarchQueue& march) { march.ignoreRedFrm(); });
}
void watchTowerData::noIgnoreQueue(MarchId qid) {
  changeFirst(qid, [](MarchQueue& march) { march.noIgnoreRedFrm(); });
}
