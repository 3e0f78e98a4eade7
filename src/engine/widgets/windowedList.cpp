/*
 * Keeps nodes for the rows whose slots lie in a window around the visible part of a list.
 * Scrolling, new slots and a new window lead to `update`: `takeOut` hides the rows that have left
 * and keeps their nodes in `spares_`, then `takeIn` finds or makes a node for a slot that has
 * entered, which is placed and filled. A row refers to its slot by index, so `moveSlots` corrects
 * the indices before it updates.
 */
#include "engine/widgets/windowedList.h"

#include <algorithm>
#include <cmath>

#include "engine/base/error.h"

WindowedList::WindowedList(ScrollView& view, Make make, Fill fill, Node* container)
    : view_(&view),
      container_(container ? container : &view.inner()),
      make_(std::move(make)),
      fill_(std::move(fill)) {
  view.watch(this, [this](ScrollEvent event) {
    if (event != ScrollEvent::Scrolling) return;
    // Measured from the last update, not the last event, so that slow scrolling adds up to a step.
    Point way = visibleArea().corner() - updatedAt_;
    if (std::max(std::abs(way.x), std::abs(way.y)) >= window_.step) update();
  });
}

WindowedList::~WindowedList() = default;

void WindowedList::setWindow(const RowWindow& window) {
  window_ = window;
  update();
}

void WindowedList::setSlots(std::vector<RowSlot> slots) {
  moveSlots(std::move(slots));
  refill();
}

void WindowedList::moveSlots(std::vector<RowSlot> slots) {
  slots_ = std::move(slots);
  for (Row& row : rows_) {
    // A row whose item has no slot any more gets the index `slots_.size()`, by which `takeOut`
    // knows that it has to go.
    if (row.item)
      row.index = int(std::ranges::find(slots_, row.item, &RowSlot::item) - slots_.begin());
    if (row.index < int(slots_.size())) place(row);
  }
  update();
}

// ---- the window

Rect WindowedList::visibleArea() const {
  if (!view_ || !container_) return {};
  // The content moves against the view: with the inner node at y = -300, the view begins at 300.
  Point corner{-view_->inner().x(), -view_->inner().y()};
  for (Node* n = container_.get(); n && n != &view_->inner(); n = n->parent())
    corner = n->toParent().inverse()(corner);
  return {corner.x, corner.y, view_->width(), view_->height()};
}

Rect WindowedList::windowArea() const {
  Rect area = visibleArea();
  bool isAcross = view_->direction() == ScrollView::Direction::Horizontal;
  double length = isAcross ? area.width : area.height;
  double below = window_.below * length + window_.points;
  double above = window_.above * length + window_.points;
  if (view_->direction() != ScrollView::Direction::Vertical) {
    area.x -= below;
    area.width += below + above;
  }
  if (!isAcross) {
    // A view 400 high at y = 300, with shares of 0.5 and no points, gives a window from 100 to
    // 900.
    area.y -= below;
    area.height += below + above;
  }
  return area;
}

bool WindowedList::isWithin(const RowSlot& slot, const Rect& area) const {
  Rect box{slot.at.x, slot.at.y, slot.size.width, slot.size.height};
  bool isAcross = view_->direction() == ScrollView::Direction::Horizontal;
  bool isAlong = view_->direction() == ScrollView::Direction::Vertical;
  // The axis that doesn't scroll is ignored, and touching the edge counts as within.
  return (isAlong || (box.x <= area.right() && box.right() >= area.x)) &&
         (isAcross || (box.y <= area.top() && box.top() >= area.y));
}

void WindowedList::takeOut(const Rect& area) {
  for (std::size_t i = 0; i < rows_.size();) {
    Row& row = rows_[i];
    bool isGone = row.node->parent() != container_.get();
    bool stays = row.index < int(slots_.size()) && slots_[row.index].kind == row.kind &&
                 isWithin(slots_[row.index], area);
    if (stays && !isGone) {
      ++i;
      continue;
    }
    row.node->setVisible(false);
    putAside_(*row.node);
    // A node that was removed from the container isn't used again, as `takeIn` doesn't add spares
    // to it.
    if (!isGone) spares_.push_back(row);
    rows_.erase(rows_.begin() + long(i));
  }
}

void WindowedList::update() {
  if (!view_ || !container_ || isUpdating_) return;
  // A callback may scroll the view or set slots; a nested update would change `rows_` under this
  // one.
  isUpdating_ = true;
  // Keeps the list alive if a callback drops the last reference to it.
  Ref<WindowedList> alive(this);
  updatedAt_ = visibleArea().corner();
  Rect area = windowArea();
  takeOut(area);
  std::vector<bool> stands(slots_.size());
  for (const Row& row : rows_) stands[std::size_t(row.index)] = true;
  for (std::size_t i = 0; i < stands.size() && i < slots_.size(); ++i) {
    if (stands[i] || !isWithin(slots_[i], area)) continue;
    // A row that fails doesn't affect the others or the next update.
    guarded([&] {
      Row row = takeIn(int(i));
      if (!row.node) return;
      // Added before it is filled, because `refill` looks the row up by its index.
      rows_.push_back(row);
      place(row);
      refill(row.index);
    });
  }
  isUpdating_ = false;
}

WindowedList::Row WindowedList::takeIn(int index) {
  const int kind = slots_[std::size_t(index)].kind;
  const Ref<Object> item = slots_[std::size_t(index)].item;
  auto spare =
      std::find_if(spares_.rbegin(), spares_.rend(), [&](const Row& s) { return s.kind == kind; });
  if (spare != spares_.rend()) {
    Row row{index, kind, spare->node, item};
    spares_.erase(std::next(spare).base());
    row.node->setVisible(true);
    return row;
  }
  Row row{index, kind, make_(index), item};
  if (!row.node) return row;
  row.node->setVisible(true);
  if (row.node->parent() != container_.get()) container_->addChild(row.node);
  return row;
}

void WindowedList::place(const Row& row) {
  const RowSlot& slot = slots_[std::size_t(row.index)];
  if (slot.size == Size()) return row.node->setPosition(slot.at);
  Rect box = row.node->box();
  // Moves the row by the distance between the two corners, wherever its anchor is: from a box at y
  // = 20 to a slot at y = 120, it goes up by 100.
  row.node->setPosition(row.node->position() + slot.at - Point{box.x, box.y});
}

// ---- rows

void WindowedList::refill() {
  // Filling may change `rows_`, so a copy is walked and rows whose node has changed meanwhile are
  // skipped.
  std::vector<Row> rows = rows_;
  for (const Row& row : rows)
    if (this->row(row.index) == row.node.get()) refill(row.index);
}

void WindowedList::refill(int index) {
  const Ref<Node> node(row(index));
  if (!node) return;
  const Size before = node->size();
  fill_(index, *node);
  // A row whose size has changed has to be placed again.
  if (!(node->size() == before) && row(index) == node.get() && index < int(slots_.size()))
    place({index, 0, node});
}

void WindowedList::clear() {
  std::vector<Row> all;
  // The lists are emptied before the nodes are removed, so code that runs on removal finds no
  // rows.
  all.swap(rows_);
  all.insert(all.end(), spares_.begin(), spares_.end());
  spares_.clear();
  slots_.clear();
  for (const Row& row : all) row.node->removeFromParent();
}

Node* WindowedList::row(int index) const {
  for (const Row& r : rows_)
    if (r.index == index) return r.node.get();
  return nullptr;
}

int WindowedList::indexOf(const Node* node) const {
  for (const Row& r : rows_)
    if (r.node == node) return r.index;
  return -1;
}

std::vector<int> WindowedList::shownRows() const {
  std::vector<int> indices;
  for (const Row& r : rows_) indices.push_back(r.index);
  // `rows_` is in the order in which the rows entered.
  std::sort(indices.begin(), indices.end());
  return indices;
}
