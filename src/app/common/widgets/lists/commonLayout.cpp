/*
 * Connects an event table to a windowed list in a scroll view. `init` wires the three together;
 * after that, table changes lead to `place`, which recomputes all slots, or to a refill of single
 * rows. The list counts rows from 0, while the table and `CellInfo` count from 1, and `infoOf`
 * converts between them. Paging is a small state machine driven by scroll events: normal, release,
 * loading.
 */
#include "app/common/widgets/lists/commonLayout.h"

#include <algorithm>

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/base/log.h"

VIEW_CLASS(commonLayout);

namespace {

constexpr double kPullForPage = 50;

}  // namespace

Handle<commonLayout> VornDCreateLayout(Node& layout, const LayoutParams& params) {
  // A node that already has this view keeps it and is only initialized again, so existing handles
  // still refer to the current layout.
  commonLayout* known = layout.view<commonLayout>();
  Handle<commonLayout> view =
      known ? Handle<commonLayout>(known) : createView<commonLayout>(&layout);
  view->init(params);
  return view;
}

void commonLayout::init(const LayoutParams& params) {
  if (!params.scroll || !params.eTable)
    return logError("a list needs a scroll view and an eventTable");
  if (list_) list_->clear();
  // Has to happen while `params_` still holds the earlier table; otherwise that table would go on
  // reporting changes to this layout.
  if (params_.eTable) params_.eTable->stopListening(this);
  params_ = params;
  scroll_ = params.scroll;
  scroll_->setDirection(params.dir == gLayoutDir::horizontal ? ScrollView::Direction::Horizontal
                                                             : ScrollView::Direction::Vertical);
  if (params.noBounce) scroll_->setBounces(false);
  // The callbacks read `params_` when they run rather than capturing `params`, which is only a
  // reference to the caller's value.
  list_ = make<WindowedList>(
      *params.scroll, [this](int row) { return params_.createCell(infoOf(row, nullptr)); },
      [this](int row, Node& cell) { params_.refreshCell(infoOf(row, &cell)); }, &node());
  params.eTable->listen(
      this, [this](eventTable::Change change, int position) { tableChanged(change, position); });
  scroll_->watch(this, [this](ScrollEvent event) { scrolled(event); });

  // The jumps below depend on the inner size, which is set here.
  place();
  scroll_->jumpToTop();
  scroll_->jumpToLeft();
  if (params.start == gStartCorner::top_right || params.start == gStartCorner::bottom_right)
    scroll_->jumpToRight();
  if (params.reqMode && params.firstReq) request({});
}

// Reads the slot from the list, so `row` must be a valid index into the slots placed last.
CellInfo commonLayout::infoOf(int row, Node* cell) const {
  return {row + 1, cell, params_.eTable->getData(row + 1), list_->slots()[std::size_t(row)].at.y};
}

// ---- places

void commonLayout::place() {
  if (!scroll_ || !list_) return;
  std::vector<Size> sizes;
  std::vector<int> kinds;
  params_.eTable->walk([&](int position, const Value& data) {
    // Unless cells are mutable, only the first entry is measured and its size is used for all the
    // others. The kind is still asked for each entry.
    bool isSame = position > 1 && !params_.mutableCell;
    sizes.push_back(isSame ? sizes.front() : params_.getCellSize(data));
    kinds.push_back(params_.getCellKind(data));
  });
  CellFlow flow;
  flow.room = {params_.width > 0 ? params_.width : scroll_->width(),
               params_.height > 0 ? params_.height : scroll_->height()};
  flow.dir = params_.dir;
  flow.start = params_.start;
  flow.padding = params_.padding;
  flow.spacing = params_.spacing;
  flow.alignH = params_.alignH;
  flow.alignV = params_.alignV;
  CellSlots cells = placeCells(sizes, flow);
  for (std::size_t i = 0; i < kinds.size(); ++i) cells.slots[i].kind = kinds[i];

  content_ = cells.content;
  // The container fills at least the view, matching the box in which `placeCells` put the slots.
  Size whole{std::max(content_.width, flow.room.width),
             std::max(content_.height, flow.room.height)};
  scroll_->setInnerSize(whole);
  // The layout's node may be the scroll view's inner node itself or a node inside it. In the
  // second case it needs a size of its own and is aligned with the top of the inner node.
  if (&node() != &scroll_->inner()) {
    node().setSize(whole);
    node().setAnchor(0, 0);
    node().setPosition(0, scroll_->innerSize().height - whole.height);
  }
  list_->moveSlots(std::move(cells.slots));
}

void commonLayout::refreshView(bool keepsPosition) {
  place();
  if (list_) list_->refill();
  if (!keepsPosition && scroll_) scroll_->jumpToTop();
}

void commonLayout::setHeight(double height) {
  params_.height = height;
  place();
}

void commonLayout::tableChanged(eventTable::Change change, int position) {
  // Rows have come, gone or moved, so everything is placed and filled again, keeping the scroll
  // position.
  if (change == eventTable::Change::Rows) return refreshView();
  // The changed entry may have a new size, which shifts the rows after it, so the slots are
  // updated before the row is filled.
  if (params_.mutableCell) place();
  list_->refill(position - 1);
}

std::vector<CellInfo> commonLayout::getArrCellData() const {
  std::vector<CellInfo> cells;
  for (int i = 0; i < int(list_->slots().size()); ++i) cells.push_back(infoOf(i, list_->row(i)));
  return cells;
}

int commonLayout::getFirstVisibleItemIndex() const {
  Rect seen = list_->visibleArea();
  const std::vector<RowSlot>& slots = list_->slots();
  // Touching edges don't count as visible. The result is 0 if no slot overlaps the visible area,
  // just as for the first row.
  for (std::size_t i = 0; i < slots.size(); ++i) {
    Rect box{slots[i].at.x, slots[i].at.y, slots[i].size.width, slots[i].size.height};
    bool isSeen =
        box.x < seen.right() && box.right() > seen.x && box.y < seen.top() && box.top() > seen.y;
    if (isSeen) return int(i);
  }
  return 0;
}

double commonLayout::getTopBoundary() const {
  // With a view 600 high and an inner node 1000 high, this is -400.
  return scroll_ ? scroll_->height() - scroll_->innerSize().height : 0;
}

void commonLayout::scrollToIndex(int index, double seconds) {
  const std::vector<RowSlot>& slots = list_->slots();
  if (slots.empty() || !scroll_) return;
  // An index out of range goes to the nearest row.
  const RowSlot& slot = slots[std::size_t(std::clamp(index - 1, 0, int(slots.size()) - 1))];
  Point to = scroll_->offset();
  if (params_.dir == gLayoutDir::horizontal) {
    to.x = slot.at.x - params_.spacing.width;
  } else {
    // Converts the slot's y, which counts from below, to a distance from the top. For a node 1000
    // high, a slot at 800 with height 100 and spacing 10 gives 90, which leaves the gap visible
    // above the row.
    to.y = node().height() - slot.at.y - slot.size.height - params_.spacing.height;
  }
  scroll_->scrollToOffset(to, seconds);
}

Tab commonLayout::tabScrollToIndex(int index, double time) {
  // The weak reference covers the case that the layout is gone when the flow starts. The delay
  // then lasts as long as the scrolling.
  return {{"s1", [self = Weak<commonLayout>(this), index, time](Context& c) {
             if (self) self->scrollToIndex(index, time);
             c.call(g_t::delay(time), "s2");
           }}};
}

// ---- pages

void commonLayout::request(const Value& index) {
  // Set before `doReq` runs, so that `doReq` may itself set the next state. While it stays at
  // loading, `scrolled` neither changes the tip nor requests another page.
  reqState_ = gScrollingReqState::loading;
  refreshTip();
  params_.doReq(*this, index);
}

// Pulling past the end updates the tip; letting go then requests the next page.
void commonLayout::scrolled(ScrollEvent event) {
  namespace State = gScrollingReqState;
  if (!params_.reqMode) return;
  bool isAcross = params_.dir == gLayoutDir::horizontal;
  Point at = scroll_->innerPosition();
  // How far the content is pulled past its end; negative or zero within the list. Horizontally, a
  // view 600 wide with 1000 of content at x = -460 gives 600 - 1000 + 460 = 60, which exceeds the
  // 50 needed.
  double pull = isAcross ? scroll_->width() - scroll_->innerSize().width - at.x : at.y;
  if (event == ScrollEvent::Scrolling &&
      (reqState_ == State::normal || reqState_ == State::release)) {
    int state = pull > kPullForPage && scroll_->isDragged() ? State::release : State::normal;
    // The state only changes under the finger. When it lets go, release therefore survives until
    // the bounce event below, which would otherwise find the state normal and request nothing.
    if (state == reqState_ || !scroll_->isDragged()) return;
    reqState_ = state;
    refreshTip();
  }
  bool isEnd = event == (isAcross ? ScrollEvent::BounceRight : ScrollEvent::BounceBottom);
  if (isEnd && reqState_ == State::release) request(reqData_);
}
