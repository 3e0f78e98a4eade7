/*
 * Turns a list into pages by choosing where a movement ends. page_ is the page at rest: it stays
 * the same during a drag or a glide, and restingPlace() and turnedFrom() count from it. scrolled()
 * then updates it and calls the handler once the content has arrived.
 */
#include "engine/widgets/pageView.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/layoutKind.h"

namespace {

constexpr double kTurnTime = 0.3;
constexpr double kTurningSpeed = 500;  // points a second; a swipe this fast always turns the page

}  // namespace

PageView::PageView() { setDirection(Direction::Horizontal); }

void PageView::copyFrom(const Node& other) {
  ListView::copyFrom(other);
  turningDistance_ = static_cast<const PageView&>(other).turningDistance_;
}

void PageView::placeItems() {
  if (width() > 0)
    for (Node* page : items())
      if (page->size() == Size()) page->setSize(size());
  ListView::placeItems();
}

void PageView::setCurrentPage(int page) { jumpToItem(std::clamp(page, 0, pageCount() - 1)); }
void PageView::scrollToPage(int page) {
  scrollToItem(std::clamp(page, 0, pageCount() - 1), kTurnTime);
}

// Ignores the predicted end and measures from the current page, so a swipe turns one page at most.
// With a turning distance of 50, a slow drag of 60 points turns and one of 40 returns.
Point PageView::restingPlace(Point, Point speed) {
  if (items().empty()) return offset();
  Point home = offsetOf(page_, {0.5, 0.5}, {0.5, 0.5}), at = offset();
  double way = isHorizontal() ? at.x - home.x : at.y - home.y;
  // The offset's x runs against the content's x, but its y runs with it; hence the one minus sign.
  double pace = isHorizontal() ? -speed.x : speed.y;
  int page = page_;
  if (way > turningDistance_ || (way > 0 && pace > kTurningSpeed)) ++page;
  if (way < -turningDistance_ || (way < 0 && pace < -kTurningSpeed)) --page;
  return offsetOf(std::clamp(page, 0, pageCount() - 1), {0.5, 0.5}, {0.5, 0.5});
}

Point PageView::turnedFrom(Point offset, double notches) {
  if (items().empty()) return offset;
  // Further notches during a glide still count from the old page_, so they don't skip pages.
  const int page = std::clamp(page_ + (notches < 0 ? 1 : -1), 0, pageCount() - 1);
  return offsetOf(page, {0.5, 0.5}, {0.5, 0.5});
}

void PageView::scrolled(ScrollEvent event) {
  if (isDragged() || isScrolling() || items().empty()) return;
  int page = centeredItem();
  if (page == page_) return;
  page_ = page;
  handler_(page);
}

LAYOUT_KIND(PageView, "pageview page", [](LayoutLine& line) {
  Ref<PageView> view = make<PageView>();
  readScrollView(line, *view);
  // readScrollView() sets a direction in any case, which replaces the constructor's.
  if (!line.has("direction")) view->setDirection(ScrollView::Direction::Horizontal);
  return view;
});
