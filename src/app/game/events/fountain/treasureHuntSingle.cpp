/*
 * Shows one well and turns touches on it into wishes. A short tap wishes once, on release. A
 * finger that rests for kHold seconds starts a series, which goes on every kRepeat seconds until
 * the touch ends or hunt_ returns false. The first delay and the repeats share the timer hold_, so
 * cancelling that one stops either.
 */
#include "app/game/events/fountain/treasureHuntSingle.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/items/resDesRead.h"
#include "engine/scene/touch.h"

VIEW_CLASS(treasureHuntSingle, .isPart = true);

namespace {

constexpr double kHold = 0.5, kRepeat = 0.3;
constexpr double kPriceWidth = 90, kGap = 2;
constexpr Size kFreeArea{120, 30};

// Returns "20", or "War Lv. 2" above the highest ordinary level.
std::string levelText(int level) {
  const ShownLevel shown = VornDGetBuildWarLv(level);
  return shown.isWarLv ? i18n("common_text_1948", {{"lv", shown.lv}}) : std::to_string(shown.lv);
}

}  // namespace

void treasureHuntSingle::ctor(const Args&) {
  for (const char* name : {"Button_wish", "Button_tap"}) {
    Node* area = node().find(name);
    if (!area) continue;
    // The touch also reaches what lies beneath, so a drag can begin on the button. btnSingleClick
    // therefore has to tell a drag from a tap.
    area->setSwallowsTouches(false);
    area->onTouch([this](const Touch& touch) { btnSingleClick(touch); });
  }
  harvestEffect(false);
}

std::string treasureHuntSingle::pictureOf(int resid) const {
  return resDesRead::getTreasureIcon(resid).value_or("zym_common_touming.png");
}

void treasureHuntSingle::initData(const Well& well, bool isFree) {
  well_ = well;
  node().at("Image_icon").showFrame(pictureOf(well.resid));
  resources_->setVisible(!well.isLocked);
  lock_->setVisible(well.isLocked);
  showLocked(well.isLocked);
  // A locked well stops here: showLocked has hidden the free label and the price, and setIsFree
  // would show one of them again.
  if (well.isLocked)
    return lock_->setText(
        i18n("common_text_427", {{"level", levelText(resDesRead::getUnLockLevel(well.resid))}}));
  // A well without amounts is shown with an empty table, so its bonus is 0 and the extra label
  // stays hidden.
  const Table amounts = well.resper.value_or(Table());
  const double bonus = amounts["actTotal"].num();
  setChildText(node(), "Text_count", thousandsText(amounts["otherTotal"]));
  Text& extra = node().at<Text>("Text_add");
  extra.setDirectionMark(TextDirectionMark::None);
  extra.setVisible(bonus > 0);
  extra.setText(i18n("common_text_1470", {{"num", "+"}, {"char", thousandsText(bonus)}}));
  showAmounts();
  setIsFree(isFree);
}

void treasureHuntSingle::showLocked(bool isLocked) {
  button_->setEnabled(!isLocked);
  node().at("Button_tap").setVisible(!isLocked);
  node().at("Image_lock").setVisible(isLocked);
  if (!isLocked) return;
  free_->setVisible(false);
  priceRow_->setVisible(false);
}

void treasureHuntSingle::setIsFree(bool isFree) {
  free_->setVisible(isFree);
  priceRow_->setVisible(!isFree);
  free_->setText(i18n("common_text_428"));
  VornDAutoScaleLabel(free_.get(), kFreeArea.width);
  fitPrice(kPriceWidth);
}

void treasureHuntSingle::fitPrice(double width) {
  // The order matters: the text decides the scale, and the scaled width decides where the row is
  // centred.
  price_->setText(thousandsText(well_.needGold));
  VornDAutoScaleLabel(price_.get(), width);
  VornDToCenter(priceRow_.get(), kGap, VornDFIsRA(), true);
}

void treasureHuntSingle::harvestEffect(bool isOn) { node().at("Node_light").setVisible(isOn); }

// ---- pressed

void treasureHuntSingle::wish() {
  if (!hunt_(well_, *this)) isStopped_ = true;
}

// Repeats the wish while a finger rests on the button.
void treasureHuntSingle::repeatWish() {
  if (isStopped_) return;
  wish();
  // A timer is set even after a wish that failed; its call then finds isStopped_ and ends the
  // series.
  hold_ = node().after(kRepeat, [this] { repeatWish(); });
}

void treasureHuntSingle::btnSingleClick(const Touch& touch) {
  if (touch.phase == TouchPhase::Began) {
    isStopped_ = isMoved_ = isRepeating_ = false;
    node().cancel(hold_);
    // With a resting finger the wishes come at 0.5, 0.8 and 1.1 seconds, and so on.
    hold_ = node().after(kHold, [this] {
      if (isMoved_) return;
      VornDPlaySound();
      isRepeating_ = true;
      repeatWish();
    });
  }
  const Point way = touch.at - touch.begin;
  // Once set, this holds until the touch ends, so a finger that returns to its start still doesn't
  // count as a tap. It prevents a series from starting but doesn't stop one that is running.
  if (std::hypot(way.x, way.y) > TOUCH_MOVED_ERROR_VALUE) isMoved_ = true;
  if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) return;
  node().cancel(std::exchange(hold_, 0));
  // Without the check of isRepeating_, lifting the finger after a series would add one more wish.
  // A canceled touch never wishes.
  const bool isTap = !isMoved_ && !isRepeating_ && touch.phase == TouchPhase::Ended;
  isMoved_ = isRepeating_ = false;
  if (!isTap) return;
  VornDPlaySound();
  wish();
}
