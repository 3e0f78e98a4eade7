/*
 * Lays out the children of a scroll view's inner node in a row or a column and finds the offsets
 * that show a given item. `Line` reports changed children to `itemsChanged`, which updates
 * `items_`, and changed sizes to `placeItems`, which every setter of the layout calls too.
 * `offsetOf` turns an item into an offset; jumping, scrolling, snapping and the mouse wheel all
 * build on it.
 */
#include "engine/widgets/listView.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/layoutKind.h"

// The inner container; it tells the list when its children change.
class ListView::Line : public Node {
 public:
  ListView* list = nullptr;

 protected:
  void childrenChanged() override {
    if (list) list->itemsChanged();
  }
  void childResized(Node&) override {
    if (list) list->placeItems();
  }
};

ListView::ListView() : ScrollView(make<Line>()) { static_cast<Line&>(inner()).list = this; }
// The inner node may still change while the base class is destroyed, and must not call a list that
// is half gone.
ListView::~ListView() { static_cast<Line&>(inner()).list = nullptr; }

void ListView::copyFrom(const Node& other) {
  ScrollView::copyFrom(other);
  const ListView& list = static_cast<const ListView&>(other);
  margin_ = list.margin_;
  padding_ = list.padding_;
  snaps_ = list.snaps_;
  isFromRight_ = list.isFromRight_;
}

// ---- items

void ListView::itemsChanged() {
  const std::vector<Ref<Node>>& children = inner().children();
  auto isChild = [&](Node* item) { return item->parent() == &inner(); };
  std::erase_if(items_, [&](Node* item) {
    // The search must come first: an item that is no longer among the children may be deleted, and
    // `isChild` would read it.
    return std::find(children.begin(), children.end(), item) == children.end() || !isChild(item);
  });
  // New children go to the end and the others keep their order: if A, B, C become C, A, D, the
  // items are A, C, D.
  for (const Ref<Node>& c : children)
    if (indexOf(c.get()) < 0) items_.push_back(c.get());
  placeItems();
}

int ListView::indexOf(const Node* item) const {
  auto at = std::find(items_.begin(), items_.end(), item);
  return at == items_.end() ? -1 : int(at - items_.begin());
}

void ListView::setItemMargin(double margin) {
  margin_ = margin;
  placeItems();
}

void ListView::setPadding(double padding) {
  padding_ = padding;
  placeItems();
}

void ListView::setFromRight(bool isFromRight) {
  isFromRight_ = isFromRight;
  placeItems();
}

void ListView::setDirection(Direction direction) {
  ScrollView::setDirection(direction);
  placeItems();
}

void ListView::setSize(Size size) {
  ScrollView::setSize(size);
  placeItems();
}

void ListView::placeItems() {
  // Resizing the inner node and moving items can lead back here.
  if (isPlacing_) return;
  isPlacing_ = true;
  bool isAcross = isHorizontal();
  // Three items 40 high with a margin of 10 and a padding of 5 need 10 + 20 + 120 = 150. From the
  // top, their lower edges are then at 105, 55 and 5.
  double length = 2 * padding_ + margin_ * std::max(int(items_.size()) - 1, 0);
  for (Node* item : items_) length += isAcross ? item->box().width : item->box().height;
  setInnerSize(isAcross ? Size{length, height()} : Size{width(), length});

  double along = isAcross ? padding_ : innerSize().height - padding_;
  for (Node* item : items_) {
    Rect box = item->box();
    // Mirrored in a length of 150, an item 40 wide at 5 goes to 105 and ends 5 before the right
    // edge.
    const double left = isFromRight_ ? length - along - box.width : along;
    Point corner = isAcross ? Point{left, (height() - box.height) / 2}
                            : Point{(width() - box.width) / 2, along - box.height};
    // Moves the item by the way its box has to go, so its anchor doesn't matter.
    item->setPosition(item->position() + corner - Point{box.x, box.y});
    along += isAcross ? box.width + margin_ : -box.height - margin_;
  }
  isPlacing_ = false;
}

// ---- places

Point ListView::offsetOf(int index, Point inView, Point inItem) const {
  // For an index out of range the present offset is returned, so jumping or scrolling there leads
  // nowhere.
  if (index < 0 || index >= int(items_.size())) return offset();
  Rect box = items_[index]->box();
  Point at{box.x + box.width * inItem.x, box.y + box.height * inItem.y};
  Point to = offset();
  if (isHorizontal()) {
    to.x = at.x - width() * inView.x;
  } else {
    // The offset counts from the top, but y from the bottom. With an inner height of 1000 and a
    // view of 400, an item whose middle is at 700 is centered by 1000 - 700 - 200 = 100.
    to.y = innerSize().height - at.y - height() * (1 - inView.y);
  }
  return to;
}

void ListView::jumpToItem(int index, Point inView, Point inItem) {
  setOffset(offsetOf(index, inView, inItem));
}

void ListView::scrollToItem(int index, double seconds, Point inView, Point inItem) {
  scrollToOffset(offsetOf(index, inView, inItem), seconds);
}

int ListView::itemNextTo(Point offset) const {
  int best = -1;
  double leastWay = INFINITY;
  for (int i = 0; i < int(items_.size()); ++i) {
    Point there = offsetOf(i, {0.5, 0.5}, {0.5, 0.5});
    double way = std::abs(isHorizontal() ? there.x - offset.x : there.y - offset.y);
    // Of two items equally near, the first wins; an empty list gives -1.
    if (way < leastWay) leastWay = way, best = i;
  }
  return best;
}

Point ListView::restingPlace(Point offset, Point speed) {
  return snaps_ && !items_.empty() ? offsetOf(itemNextTo(offset), {0.5, 0.5}, {0.5, 0.5}) : offset;
}

// A turn of the mouse wheel moves a list that snaps to its items by one item.
Point ListView::turnedFrom(Point offset, double notches) {
  if (!snaps_ || items_.empty()) return ScrollView::turnedFrom(offset, notches);
  // Negative notches lead to the next item, others to the one before, and the clamp below stops at
  // both ends.
  const int next = itemNextTo(offset) + (notches < 0 ? 1 : -1);
  return offsetOf(std::clamp(next, 0, int(items_.size()) - 1), {0.5, 0.5}, {0.5, 0.5});
}

LAYOUT_KIND(ListView, "listview list", [](LayoutLine& line) {
  Ref<ListView> list = make<ListView>();
  readScrollView(line, *list);
  // Both setters place the items anew, so their order doesn't matter.
  list->setItemMargin(line.number("margin"));
  list->setFromRight(line.isMirrored());
  return list;
});
