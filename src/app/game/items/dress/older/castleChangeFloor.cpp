/*
 * Lets a horizontal strip of dress cards come to rest with one card in the middle, whose number
 * from 1 is curI_. Scroll events drive it: cards are resized while the strip moves, and each stop
 * leads to scrollingEnded, which carries out a pending step, snaps to a card or settles the
 * selection. A step or snap is a scroll of its own, so settling waits for a later stop. Both fills
 * replace what current() reads, and code that uses it needs a non-empty list.
 */
#include "app/game/items/dress/older/castleChangeFloor.h"

#include <algorithm>
#include <cmath>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/widgets/screenTimers.h"
#include "app/state/shop/shopCtrl.h"

VIEW_CLASS(castleChangeFloor);
VIEW_SAMPLE(castleChangeFloor, [] {
  return Args{module<shopCtrl>().getDressShopList().lists[1], true};
});
VIEW_PHASE(castleChangeFloor, wardrobe, [] {
  return Args{module<dressCtrl>().getDressWardrobeData()[1], true};
});

namespace {

constexpr double kPitch = 140, kCardY = 70;
// How much smaller and darker a card gets when it is half a pitch or more away from the middle.
constexpr double kLoss = 0.3;
constexpr double kSnapTolerance = 5;  // points from the middle that still count as centred
// The overshoot exceeds kSnapTolerance on purpose: the stop after a step then finds the card off
// centre, and bounceSingle pulls it back.
constexpr double kSnapTime = 0.2, kStepTime = 0.1, kCentreTime = 0.5, kOvershoot = 20;
constexpr double kLockTime = 0.3, kInertia = 0.1;

}  // namespace

void castleChangeFloor::ctor(const Args&) {
  list_->setInertia(kInertia);
  // Lets the surrounding list see the same touches, which touched relies on when it hands over a
  // vertical drag.
  list_->setSwallowsTouches(false);
  list_->onScroll([this](ScrollEvent event) {
    if (event == ScrollEvent::Scrolling) updateSingles();
    if (event == ScrollEvent::BounceLeft || event == ScrollEvent::BounceRight) isBounceEnd_ = true;
    if (event == ScrollEvent::Stopped) scrollingEnded();
  });
  list_->onTouch([this](const Touch& touch) { touched(touch); });
  cards_ = make<WindowedList>(
      *list_, [](int) { return createView<castleChangeSingle>().node(); },
      [this](int index, Node& card) {
        card.as<castleChangeSingle>().initData(castleListData_[index]);
      });
  bindClick(node().at("Button_cart"), [this] { toggleCart(); });
  bindClick(*use_, [this] { use(); });
  bindClick(*buy_, [this] { buy(false); });
  bindClick(*buyWear_, [this] { buy(true); });
  // setInfo returns early if nothing changes, so the flag starts as open to make the call below
  // really close the information.
  isOpen_ = true;
  setInfo(false);
}

void castleChangeFloor::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_SCROLL_CHANGE", [this](const Table& m) {
    if (m["floorUnLock"] == true) list_->setTouchEnabled(true);
  });
}

void castleChangeFloor::initData(const Args& data) {
  // Marks the next settling as the result of a fill: the information is refreshed, but the owner's
  // handler isn't called.
  hasInit_ = false;
  for (const Value& entry : data[0].table().values()) castleListData_.emplace_back(entry);
  if (castleListData_.empty()) return;
  curI_ = 1;
  for (int i = 1; i <= int(castleListData_.size()); ++i)
    if (dressEntry::isWorn(castleListData_[i - 1])) curI_ = i;
  // The timer survives another fill; recycleAll sets timer_ to 0, so that it is made anew
  // afterwards.
  if (!timer_) timer_ = VorndCreateTimer(this, [this](double) { tick(); });
  tick();
  updateSize();
  if (data[1] == true) setInfo(true);
}

void castleChangeFloor::updateData(const Table& entries) {
  const bool sameCount = entries.size() == int(castleListData_.size());
  // Has to be read before the list is cleared, because current() points into it.
  const int dress = castleListData_.empty() ? 0 : current().dressID();
  castleListData_.clear();
  for (const Value& entry : entries.values()) castleListData_.emplace_back(entry);
  if (castleListData_.empty()) return recycleAll();
  auto former = std::ranges::find_if(
      castleListData_, [&](const DressRecord& entry) { return entry.dressID() == dress; });
  // If the former dress is gone, the first one takes its place and the handler hears of it once
  // the strip settles. If it is still there, the selection isn't reported again.
  hasInit_ = former == castleListData_.end();
  curI_ = hasInit_ ? 1 : int(former - castleListData_.begin()) + 1;
  updateSize(sameCount);
}

void castleChangeFloor::recycleAll() {
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  castleListData_.clear();
  curI_ = 1;
  cards_->setSlots({});
}

// ---- the strip

double castleChangeFloor::slotX(int index) const {
  // Half the list's width comes first, so card 1 is centred at offset 0 and card 3 at 280.
  return list_->width() / 2 + kPitch * (index - 1);
}

void castleChangeFloor::updateSize(bool sameCount) {
  const int count = int(castleListData_.size());
  if (!sameCount) {
    // The old cards are removed first: the jump would fill them from the new, perhaps shorter list.
    cards_->setSlots({});
    // Leaves a scroll range of one pitch per step between cards: four cards give 420, exactly the
    // offset that centres the last one.
    list_->setInnerSize({kPitch * (count - 1) + list_->width(), list_->height()});
    // Only a rough start, 50 percent for card 3 of 4; selectedCellIndex below does the exact
    // centring.
    list_->jumpToPercent(100.0 * (curI_ - 1) / count);
  }
  std::vector<RowSlot> slots;
  for (int i = 1; i <= count; ++i) slots.push_back({{slotX(i), kCardY}});
  cards_->setSlots(slots);
  updateSingles();
  selectedCellIndex(curI_, kCentreTime, true);
}

void castleChangeFloor::updateSingles() {
  const double middle = list_->offset().x + list_->width() / 2;
  for (int index : cards_->shownRows()) {
    Node& card = *cards_->row(index);
    // A card 35 points from the middle gives 0.5, so its scale is 0.85 and its light 217. Shown
    // rows count from 0 but slotX from 1, hence the added 1.
    const double away = std::min(std::abs(slotX(index + 1) - middle) / (kPitch / 2), 1.0);
    const double share = 1 - kLoss * away;
    const auto light = std::uint8_t(std::lround(255 * share));
    card.setScale(share);
    card.setColor({light, light, light});
    card.setZ(int(light));  // the middle card covers its neighbours
  }
}

int castleChangeFloor::nearest() const {
  // Rounds to the nearest card, with a tie going to the left: offset 70 gives card 1, 71 gives
  // card 2. The clamp covers offsets beyond either end.
  const double steps = std::ceil(list_->offset().x / kPitch - 0.5);
  return std::clamp(int(steps) + 1, 1, std::max(1, int(castleListData_.size())));
}

// With updateCurI it stops before the handler, so tapped can learn the middle card without
// reporting a choice.
void castleChangeFloor::pointCurSelectSingle(bool updateCurI) {
  if (castleListData_.empty()) return;
  const bool isOther = std::exchange(curI_, nearest()) != curI_;
  if (isOther || !hasInit_) updateInfo();
  if (updateCurI || !handle_) return;
  // The first selection after a fill wasn't made by the player.
  if (std::exchange(hasInit_, true)) handle_(*this);
}

// Returns true if it started a scroll; the caller then leaves the settling to that scroll's stop.
bool castleChangeFloor::bounceSingle() {
  if (castleListData_.empty()) return false;
  const double at = list_->offset().x, range = list_->innerSize().width - list_->width();
  const double away = slotX(nearest()) - list_->width() / 2 - at;
  if (std::abs(away) <= kSnapTolerance && !isBounceEnd_) return false;
  double target = at + away;
  if (std::exchange(isBounceEnd_, false)) {
    // After a bounce the strip goes to the end that is closer to the nearest card. With a range of
    // 420, a target of 140 becomes 0 and one of 280 becomes 420.
    target = target * 2 <= range ? 0 : range;
    if (std::abs(target - at) <= kSnapTolerance) return false;
  }
  list_->scrollToOffset({std::clamp(target, 0.0, range), 0}, kSnapTime);
  return true;
}

void castleChangeFloor::selectedCellIndex(int index, double time, bool attenuated, double extra) {
  index = std::clamp(index, 1, int(castleListData_.size()));
  const double target = slotX(index) - list_->width() / 2 + extra;
  list_->scrollToOffset({target, 0}, time, attenuated);
  // An animated scroll is settled by its stop event; a jump without time is settled here.
  if (time > 0) return;
  updateSingles();
  pointCurSelectSingle();
}

void castleChangeFloor::scrollingEnded() {
  if (const int step = std::exchange(isScrollToIndex_, 0)) {
    // From card 2 a step to the right aims at 280 + 20 = 300. The next stop finds no pending step,
    // sees card 3 as nearest but 20 points off, and snaps back to 280.
    selectedCellIndex(curI_ + step, kStepTime, true, step * kOvershoot);
  } else {
    if (!bounceSingle()) pointCurSelectSingle();
    list_->setTouchEnabled(true);
  }
  VornDSendMessage("MESSAGE_ITEM_CASTLE_SCROLL_CHANGE", {{"mainUnLock", true}});
}

void castleChangeFloor::touched(const Touch& touch) {
  if (touch.phase == TouchPhase::Moved) {
    const Point way = touch.at - touch.begin;
    if (parentScroll_ && parentScroll_->isTouchEnabled() &&
        std::abs(way.y) > TOUCH_MOVED_ERROR_VALUE) {
      // Snaps first, because the strip is about to lose the drag and might otherwise rest between
      // two cards.
      bounceSingle();
      list_->setTouchEnabled(false);  // the surrounding list takes over the drag
      lockForStep();
    } else if (std::abs(way.x) > TOUCH_MOVED_ERROR_VALUE) {
      VornDSendMessage("MESSAGE_ITEM_CASTLE_SCROLL_CHANGE", {{"mainLock", true}});
      // Keeps the release of this drag from counting as a tap.
      singleIsMoved_ = true;
    }
  } else if (touch.phase != TouchPhase::Began) {
    const bool wasMoved = std::exchange(singleIsMoved_, false);
    // A cancelled touch clears the flag too but is never a tap.
    if (touch.phase == TouchPhase::Ended && !wasMoved) tapped(touch);
  }
}

void castleChangeFloor::tapped(const Touch& touch) {
  if (castleListData_.empty()) return;
  // Brings curI_ up to date first, because the step is counted from it.
  pointCurSelectSingle(true);
  const double away = list_->toNode(touch.begin).x - list_->width() / 2;
  if (away <= -kPitch / 2 && curI_ > 1) isScrollToIndex_ = -1;
  if (away >= kPitch / 2 && curI_ < int(castleListData_.size())) isScrollToIndex_ = 1;
  if (std::abs(away) < kPitch / 2) return pointCurSelectSingle();
  // There is no neighbour on the tapped side of the first or last card.
  if (isScrollToIndex_ == 0) return;
  list_->setTouchEnabled(false);
  lockForStep();
  // A strip at rest sends no stop event, so the step is started by hand; a moving one picks it up
  // when it stops.
  if (!list_->isScrolling()) scrollingEnded();
}

// Only schedules the unlocking; callers switch the touches off themselves.
void castleChangeFloor::lockForStep() {
  node().after(kLockTime, [this] { list_->setTouchEnabled(true); });
}
