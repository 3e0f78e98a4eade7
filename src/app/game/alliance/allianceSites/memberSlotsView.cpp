/*
 * Keeps the list of marches in step with the messages of one building. updateList, addMarch and
 * removeMarch change slots_, and changed() then turns the places into row positions for the
 * windowed list. Rows are made on demand, so each place remembers its fold state and height, and
 * fill puts them back when a row comes into use. shown_ links the two numberings: rowSlots
 * rebuilds it, and fill and relayout use it to get from a row's index to its place.
 */
#include "app/game/alliance/allianceSites/memberSlotsView.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/state/base/keepAsking.h"

namespace {

constexpr double kWidth = 640;
constexpr double kReach = 3;  // rows exist within this many list heights of the view

}  // namespace

void memberSlotsView::ctor(const Args&) {
  notice_ = createView<nextPageNotice>(&node().at("Text_more"));
  notice_->watch(*list_, own([this] {
    request(slots_.nextPage()).then(own([this](const Answer& answer) {
      if (answer.isDone()) return;
      notice_->show();  // so that the player can pull the list again
      relayout();
    }));
    showLoading();
  }));
  rows_ = make<WindowedList>(
      *list_,
      [this](int) {
        Handle<memberSlotSingle> row = makeRow();
        // The row has already changed its own height here; relayout only records it and moves the
        // others.
        row->setClickCallBack(own([this] { relayout(); }));
        return row.node();
      },
      [this](int index, Node& row) { fill(index, row); });
  rows_->setWindow({.below = kReach, .above = kReach});
}

void memberSlotsView::load(bool anew) {
  keepAsking(*this, [this, anew] {
    showLoading();
    // An empty table asks for the ids of all marches again, and the answer makes updateList
    // restart the places.
    return request(anew ? Table() : slots_.queueIds());
  });
}

void memberSlotsView::showLoading() { VornDShowLoading(list_.get()); }

// ---- changes of the marches

bool memberSlotsView::isMeant(const Table& message) const {
  const Value iid = message["iid"];
  // Without a bid there is no building to match, so nothing is accepted. A message that names no
  // iid is taken as meant for this one.
  return site().bid && (iid.isNothing() || iid.num() == site().iid.num());
}

void memberSlotsView::updateList(const Table& message) {
  if (!isMeant(message)) return;
  const MemberSite site = this->site();
  const Table data = message["data"].table();
  if (data.has("allQueueIds")) {
    // Measured once on a row that is made just for this, because the places need a height before
    // they have rows.
    if (rowHeight_ <= 0) rowHeight_ = makeRow()->getSingleH();
    // Must come before addPage, which fills the places that restart lays out and takes missing ids
    // from its list.
    slots_.restart(data["allQueueIds"].table(), site.status, site.maxNumOfQueue, rowHeight_,
                   isLockedOnceBuilt());
    restarted();
  }
  slots_.addPage(data["queues"].table(), site.status);
  // Shows the notice after a refusal, too, so that the player can pull the list again.
  slots_.hasMore() ? notice_->show() : notice_->hide();
  // Only an answer with a data table lays out the rows again; otherwise it is enough to close the
  // loading sign.
  if (message["data"].isTable()) return changed();
  VornDCloseLoading(list_.get());
}

void memberSlotsView::addMarch(const Table& message) {
  if (isMeant(message) && slots_.add(message["data"].table(), site().status)) changed();
}

void memberSlotsView::removeMarch(const Table& message) {
  if (!isMeant(message)) return;
  slots_.remove(message["data"], site().status);
  if (!slots_.hasMore()) notice_->hide();
  changed();
}

void memberSlotsView::changed() {
  // Safe to repeat on every change, because offerJoin adds nothing while an empty free place is
  // already at the top.
  if (site().status == gAllianceBuildingStatus::COMPLETE && !hasOwnMarch()) slots_.offerJoin();
  rows_->setSlots(rowSlots());
  VornDCloseLoading(list_.get());
}

// ---- the list

// The places of the rows, from the bottom up. Places whose marches haven't been loaded yet take no
// room.
std::vector<RowSlot> memberSlotsView::rowSlots() {
  const bool isWaiting = slots_.hasMore();
  std::vector<MemberSlot>& all = slots_.slots();
  std::vector<RowSlot> rows;
  shown_.clear();
  double height = notice_->room();
  for (std::size_t i = 0; i < all.size(); ++i) {
    // With 10 places of which 8 are known, places 0 and 1 are skipped and shown_ starts with 2.
    if (isWaiting && !slots_.isLoaded(int(i))) continue;
    rows.push_back({{0, height}, {kWidth, all[i].singleH}});
    shown_.push_back(int(i));
    height += all[i].singleH;
  }
  // A short list is pushed up to the top edge: 360 of content in a list 800 high raises each row
  // by 440.
  const double free = std::max(0.0, list_->height() - height);
  for (RowSlot& row : rows) row.at.y += free;
  list_->setInnerSize({kWidth, height + free});
  return rows;
}

void memberSlotsView::fill(int index, Node& node) {
  MemberSlot& slot = slots_.slots()[std::size_t(shown_[std::size_t(index)])];
  memberSlotSingle& row = node.as<memberSlotSingle>();
  row.initData(slot.data, slot.type, site());
  // A reused row still has the fold state of its previous place, and initData keeps it.
  if (row.getState() != slot.isLaunched) row.setState(slot.isLaunched);
  row.updateOpenShow(cantJoin);
}

// Moves the rows after one has folded or unfolded.
void memberSlotsView::relayout() {
  // Only rows that exist can be asked; the other places keep the values recorded last. This must
  // precede rowSlots, which adds up the heights.
  for (int index : rows_->shownRows()) {
    const memberSlotSingle& row = rows_->row(index)->as<memberSlotSingle>();
    MemberSlot& slot = slots_.slots()[std::size_t(shown_[std::size_t(index)])];
    slot.isLaunched = row.getState();
    slot.singleH = row.getSingleH();
  }
  rows_->moveSlots(rowSlots());
}

void memberSlotsView::tellRoom(double soldiers, double most) {
  // Kept for rows that are filled later, since the message reaches only those that exist now. A
  // maximum of 0 doesn't count as full.
  cantJoin = most > 0 && soldiers >= most;
  VornDSendMessage("MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE",
                   {{"massNum", soldiers}, {"maxMassNum", most}, {"indexID", site().id}});
}
