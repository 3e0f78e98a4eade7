/*
 * Keeps a chosen item in step with the middle of a horizontal list. Scroll events and jumps first
 * go through `look`, which sets size, opacity and grayness by distance from the middle, and then
 * `choose`, which records the item and calls the handler if the choice has changed. The end
 * handler is separate: it is called whenever the list comes to rest with an item chosen. Both
 * handlers must be set before items are chosen.
 */
#include "app/common/widgets/lists/commonListView.h"

#include <algorithm>
#include <cmath>

#include "app/common/nodes/clicks.h"
#include "app/common/services/sound.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(commonListView);

namespace {

constexpr double kScrollTime = 0.3;

void grayOut(Node& node, bool isGray) {
  if (auto* image = dynamic_cast<Image*>(&node)) image->setGray(isGray);
  if (auto* sprite = dynamic_cast<Sprite*>(&node)) sprite->setGray(isGray);
  for (const Ref<Node>& child : node.children()) grayOut(*child, isGray);
}

}  // namespace

void commonListView::ctor(const Args&) {
  list().setDirection(ScrollView::Direction::Horizontal);
  list().setSnaps(true);
  list().watch(this, [this](ScrollEvent event) {
    look();
    bool isAtRest = event == ScrollEvent::Stopped;
    // Normally the choice waits until the list rests. In quick mode each scroll event may change
    // it, and the handler is told that the list is still moving.
    if (isQuick_ || isAtRest) choose(list().centeredItem(), !isAtRest);
    if (isAtRest && selected_ >= 0) ended_(*getItems()[std::size_t(selected_)], false, selected_);
  });
}

void commonListView::pushBackCustomItem(const Ref<Node>& item) {
  list().pushBack(item);
  // The item has already been added, so its index is the size minus one. Tapping only scrolls; the
  // choice follows from the scroll events.
  bindCellTap(*item, [this, index = int(getItems().size()) - 1] {
    if (index != selected_) scrollTo(index);
  });
  // Lets the first and the last item reach the middle, too.
  list().setPadding((node().width() - getItems().front()->width()) / 2);
  look();
}

void commonListView::removeAllChildren() {
  selected_ = -1;
  list().removeAllChildren();
}

void commonListView::jumpToItem(int index, Point inView, Point inItem) {
  list().jumpToItem(index, inView, inItem);
  look();
  // Chooses whatever is in the middle after the jump, which need not be `index` if other anchor
  // points are given.
  choose(list().centeredItem(), false);
}

void commonListView::scrollTo(int index) { list().scrollToItem(index, kScrollTime); }

void commonListView::setCurSelectedIndex(int index) {
  if (index < 0 || index >= int(getItems().size())) return;
  selected_ = -1;  // so that the handler is called even for the same index
  list().jumpToItem(index);
  look();
  choose(index, false);
}

void commonListView::choose(int index, bool isScrolling) {
  // Ignores a negative index, which stands for no item, and the current one, so the handler is
  // called once per change.
  if (index < 0 || index == selected_) return;
  // The first choice after creation or clearing makes no sound, as does a jump through
  // `setCurSelectedIndex`, which resets `selected_` first.
  bool isFirst = std::exchange(selected_, index) < 0;
  if (isPlaySound && !isVoice_ && !isFirst) VornDPlaySound();
  handler_(*getItems()[std::size_t(index)], isScrolling, index);
}

// ---- looks

void commonListView::setDistanceMultiple(double share) {
  shrinking_ = share;
  look();
}

void commonListView::setMinOpacity(double share) {
  minOpacity_ = share;
  look();
}

void commonListView::setShowNodeGray(bool isShown) {
  isGray_ = isShown;
  look();
}

void commonListView::look() {
  double half = node().width() / 2, middle = list().offset().x + half;
  // Without a width there is no distance to measure, and the division below would be by zero.
  if (half <= 0) return;
  int chosen = list().centeredItem();
  for (std::size_t i = 0; i < getItems().size(); ++i) {
    Node& item = *getItems()[i];
    Rect box = item.box();
    // 0 in the middle, 1 at half a view or more. With half a view being 300, an item 150 away gets
    // 0.5, so by default a zoom of 1 - 0.5 * 0.3 = 0.85 and an opacity of about 187 of 255.
    double away = std::min(std::abs(box.x + box.width / 2 - middle) / half, 1.0);
    item.setZoom(1 - away * shrinking_);
    item.setOpacity(255 * (1 - away * (1 - minOpacity_)));
    if (isGray_) grayOut(item, int(i) != chosen);
  }
}
