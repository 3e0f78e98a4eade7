/*
 * Stacks items in a snapping vertical list and shifts each one sideways to follow a circle, or
 * lines cells up in a horizontal list. For the wheel, `initData` puts the items into cells and
 * `bend` recomputes their x at each scroll event. The list moves the cells and `bend` moves only
 * the items inside them, so the two don't disturb each other.
 */
#include "app/common/widgets/lists/wheelScrollView.h"

#include <algorithm>
#include <cmath>

VIEW_CLASS(wheelScrollView);

Ref<Node> wheelScrollView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : Ref<Node>(make<ListView>());
}

void wheelScrollView::initData(const std::vector<Ref<Node>>& itemArray, double posX,
                               double cellHeight, double circleRadius) {
  posX_ = posX;
  radius_ = circleRadius;
  list().removeAllChildren();
  list().setSnaps(true);
  // Free space at both ends lets the first and the last cell reach the middle: a view 500 high
  // with cells of 100 gets 200.
  list().setPadding((node().height() - cellHeight) / 2);
  for (const Ref<Node>& item : itemArray) {
    Ref<Node> cell = make<Node>();
    cell->setSize(node().width(), cellHeight);
    item->setPosition(posX, cellHeight / 2);
    cell->addChild(item);
    list().pushBack(cell);
  }
  list().watch(this, [this](ScrollEvent) { bend(); });
  list().jumpToTop();
  // Places the items once without waiting for a scroll event.
  bend();
}

void wheelScrollView::bend() {
  // The middle of the view in the container's coordinates, where y grows upwards while the offset
  // counts from the top: 1000 high, scrolled by 200, in a view of 400, gives 600.
  double middle = list().innerSize().height - list().offset().y - node().height() / 2;
  for (Node* cell : list().items()) {
    // Limited to the radius, because the root below would otherwise get a negative number.
    double away = std::min(std::abs(cell->box().y + cell->height() / 2 - middle), radius_);
    // With a radius of 500, an item 300 from the middle moves 500 - 400 = 100 to the right, and
    // the one in the middle stays at `posX_`.
    double depth = radius_ - std::sqrt(radius_ * radius_ - away * away);
    cell->children().front()->setX(posX_ + depth);
  }
}

Handle<smoothScrollView> VornDCreateSmoothScrollView(const std::vector<Ref<Node>>& cells, Size size,
                                                     double cellWidth, double length) {
  Ref<Node> holder = make<Node>();
  holder->setSize(size);
  Ref<smoothScrollView> view = make<smoothScrollView>();
  holder->addView(view);
  view->scrollView = holder->add(make<ListView>());
  ListView& list = *view->scrollView;
  list.setDirection(ScrollView::Direction::Horizontal);
  list.setSize(size);
  // The margin fills each slot up to `cellWidth`, judged by the first cell, so the cells should be
  // equally wide: slots of 120 and cells of 100 give 20.
  if (cellWidth > 0 && !cells.empty()) list.setItemMargin(cellWidth - cells.front()->width());
  for (const Ref<Node>& cell : cells) list.pushBack(cell);
  list.setInnerSize({std::max(length, list.innerSize().width), size.height});
  return view.get();
}

Handle<wheelScrollView> VornDCreateWheelScrollView(const std::vector<Ref<Node>>& itemArray,
                                                   Size viewSize, double cellHeight,
                                                   std::optional<double> circleRadius,
                                                   double posX) {
  Handle<wheelScrollView> wheel = createView<wheelScrollView>();
  wheel->node().setSize(viewSize);
  wheel->initData(itemArray, posX, cellHeight, circleRadius.value_or(viewSize.width));
  return wheel;
}
