/*
 * Sorts the war hall's entries into queues by kind and works out where their rows lie. insert and
 * take keep queueIndex_, which leads from an entry's id to its queue and position, in step with
 * the queues. A change of membership marks the layout as outdated, and getTableData rebuilds it at
 * the next request. ShownBuild is derived from AllBuild during that rebuild, so the index never
 * points into it. Changes are reported to the owner once the data is up to date, so it can ask for
 * positions from within the call.
 */
#include "app/game/alliance/warHall/allianceWarData.h"

#include <algorithm>

#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"

namespace {

constexpr double NODE_FILER_HEIGHT = 50;

// Whether one of the marches is attacking another alliance's building. All attackers of a building
// share a row.
bool isOnAllianceBuild(const List<MarchQueue>& marches) {
  using namespace gMapMoveLineServerType;
  for (const MarchQueue& march : marches) {
    const int type = march.getQueueType();
    // Both the type and the state of the march count, and the two alliance ids must differ: a
    // march to a building of its own alliance doesn't qualify.
    if ((type == moveLineTypeAttackAllianceBuild || type == moveLineTypeMassAllianceBuild) &&
        march.isWorking() && march.getFromAid().num() != march.getToAid().num())
      return true;
  }
  return false;
}

}  // namespace

allianceWarData::allianceWarData(Owner* view, int newClassType, double scrollH)
    : view_(view), newClassType_(newClassType), scrollH_(scrollH) {}

void allianceWarData::clean() {
  for (Queue& queue : queues_) queue.clear();
  queueIndex_.clear();
  // The sections hold pointers to the queues and row positions, so they must be rebuilt after the
  // queues are emptied.
  isLaidOut_ = false;
}

double allianceWarData::heightOf(Kind kind) {
  if (kind == Single || kind == SingleFilter) return gzym() ? 220 : 240;
  // Rows for mass attacks and for buildings share this height.
  return gzym() ? 375 : 340;
}

// ---- adding, changing and removing entries

void allianceWarData::insert(const Ref<WarListItem>& item, bool isFilter) {
  const bool isBuild = isOnAllianceBuild(item->data);
  // An attack on a building outranks the filter: the entry is stored as unfiltered and goes to
  // AllBuild even if the settings would filter it out.
  item->isFilter = isFilter && !isBuild;
  const Kind kind = isBuild          ? AllBuild
                    : item->isFilter ? item->isMass ? MassFilter : SingleFilter
                    : item->isMass   ? Mass
                                     : Single;
  queues_[kind].push_back(item);
  queueIndex_[item->indexID.text()] = {kind, int(queues_[kind].size()) - 1};
  isLaidOut_ = false;
}

// Returns null for an unknown id. It doesn't mark the layout as outdated; the callers see to that.
Ref<WarListItem> allianceWarData::take(const std::string& id) {
  auto found = queueIndex_.find(id);
  if (found == queueIndex_.end()) return {};
  // Copied, because erasing the index entry invalidates what the iterator points to.
  const Place place = found->second;
  queueIndex_.erase(found);
  Queue& queue = queues_[place.queue];
  Ref<WarListItem> item = queue[place.index];
  queue.erase(queue.begin() + place.index);
  // The entries behind the gap have moved up by one. After the removal of index 1 from four
  // entries, the former 2 and 3 must be indexed as 1 and 2.
  for (int i = place.index; i < int(queue.size()); ++i)
    queueIndex_[queue[i]->indexID.text()].index = i;
  return item;
}

void allianceWarData::dataLinkAdd(const Value& indexID, const WarHallEntry& entry, bool noRefresh) {
  // An id that is already listed is updated instead, which keeps an entry from appearing twice.
  if (queueIndex_.contains(indexID.text())) return dataLinkUpdate(indexID, entry, noRefresh);
  Ref<WarListItem> item = make<WarListItem>();
  item->indexID = indexID;
  item->data = entry.queues();
  item->isMass = entry.isMass();
  insert(item, entry.isFilter());
  if (!noRefresh) view_->refreshByData(newClassType_, item, false);
}

void allianceWarData::dataLinkUpdate(const Value& indexID, const WarHallEntry& entry,
                                     bool noRefresh) {
  auto found = queueIndex_.find(indexID.text());
  if (found == queueIndex_.end()) return;
  Ref<WarListItem> item = queues_[found->second.queue][found->second.index];
  item->data = entry.queues();
  // With the same filter state the row can stay where it is and only its contents are refreshed. A
  // building attack takes the longer way regardless, since its marches decide which rows
  // showBuildings keeps.
  if (entry.isFilter() == item->isFilter && !isOnAllianceBuild(item->data)) {
    if (!noRefresh) view_->refreshSinggleByData(newClassType_, item);
    return;
  }
  // The same object is put back, so it still identifies its row, but it now stands at the end of
  // its queue.
  take(indexID.text());
  insert(item, entry.isFilter());
  if (!noRefresh) view_->refreshByData(newClassType_, item, true);
}

void allianceWarData::dataLinkDelete(const Value& indexID) {
  Ref<WarListItem> item = take(indexID.text());
  isLaidOut_ = false;
  view_->refreshByData(newClassType_, item, true);
}

bool allianceWarData::isHasQueue() const {
  return std::ranges::any_of(queues_, [](const Queue& queue) { return !queue.empty(); });
}

// ---- places of the rows

// Keeps one row for each building under attack: that of its first attackers.
void allianceWarData::showBuildings() {
  Queue& shown = queues_[ShownBuild];
  shown.clear();
  for (const Ref<WarListItem>& item : queues_[AllBuild]) {
    const Value target = item->data[item->data.size()].getToId();
    // The target is compared with all marches of the rows kept so far. Entries with the targets A,
    // B, A leave the first two.
    const bool isThere = std::ranges::any_of(shown, [&](const Ref<WarListItem>& other) {
      for (const MarchQueue& march : other->data)
        if (march.getToId() == target) return true;
      return false;
    });
    if (!isThere) shown.push_back(item);
  }
}

// The sections point into queues_, so the result holds only until the next change to the list.
const std::vector<allianceWarData::Section>& allianceWarData::getTableData() {
  if (isLaidOut_) return tableData_;
  isLaidOut_ = true;
  showBuildings();
  auto height = [this](Kind kind) { return double(queues_[kind].size()) * heightOf(kind); };
  const double unfiltered = height(Single) + height(Mass) + height(ShownBuild);
  double filtered = height(SingleFilter) + height(MassFilter);
  if (filtered > 0) filtered += NODE_FILER_HEIGHT;
  // A short list is stretched to the visible height, so that its first row lies at the top instead
  // of at the lower end.
  maxHeight_.all = std::max(unfiltered + filtered, scrollH_);
  // Takes in the stretch as well. With scrollH_ 1000, 680 of unfiltered rows and 240 + 50 of
  // filtered ones, the whole is 1000 and this part 320, which is where the header begins.
  maxHeight_.filtered = filtered > 0 ? maxHeight_.all - unfiltered : 0;

  tableData_.clear();
  double y = maxHeight_.all;
  bool hasHeader = false;
  for (Kind kind : {Mass, ShownBuild, Single, MassFilter, SingleFilter}) {
    const Queue& queue = queues_[kind];
    if (queue.empty()) continue;
    // Relies on the filtered kinds being the last queues in Kind. The exchange reserves the
    // header's room once, before the first filtered section that has entries.
    if (kind >= MassFilter && !std::exchange(hasHeader, true)) y -= NODE_FILER_HEIGHT;
    tableData_.push_back({.queue = &queue,
                          .beginHeight = y,
                          .singleH = heightOf(kind),
                          .isAllianceBuild = kind == ShownBuild});
    y -= height(kind);
  }
  return tableData_;
}

allianceWarData::Heights allianceWarData::getScrollMaxHeight() {
  // Brings maxHeight_ up to date, since it is computed along with the sections.
  getTableData();
  return maxHeight_;
}

std::optional<double> allianceWarData::getQueuePosByID(const Value& indexID) {
  auto found = queueIndex_.find(indexID.text());
  if (found == queueIndex_.end()) return {};
  const Ref<WarListItem>& item = queues_[found->second.queue][found->second.index];
  // An entry in AllBuild whose building is represented by another entry is in the index but in no
  // section, so it yields nothing. Otherwise the row's number counts down from the section's edge:
  // the third row of 340 in a section from 1000 begins at 320.
  for (const Section& section : getTableData()) {
    auto at = std::ranges::find(*section.queue, item);
    if (at != section.queue->end())
      return section.beginHeight - double(at - section.queue->begin()) * section.singleH;
  }
  return {};
}
