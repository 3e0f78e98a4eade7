/*
 * Shows a march's remaining time as a draining bar with a countdown, or as a full bar naming the
 * tower level that would reveal it. ctor records the layout's width, position, font size and
 * colours, and later calls work from these, so a bar that is filled again and again doesn't
 * accumulate changes. initData stops the old countdown before it picks either form; from then on
 * the timer label drives the bar.
 */
#include "app/game/wars/watchTower/watchTowerProgressBar.h"

#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/watchTower/marchKinds.h"

VIEW_CLASS(watchTowerProgressBar);

namespace {

constexpr double kMargin = 16;
constexpr Color kOutline{0x1c, 0x10, 0x08}, kHelpOutline{0xec, 0xf6, 0xd8};
constexpr double kOutlineWidth = 2;

}  // namespace

void watchTowerProgressBar::ctor(const Args&) {
  timerLabel_ = VornDCreateTimerLabel(*textTitle_);
  fontSize_ = textTitle_->fontSize();
  textTitle_->setTextArea({});  // one line, in the middle of the bar
  textTitle_->setSize(imgBg_->size());
  frame_ = loadingbarProgress_->frameName();
  color_ = textTitle_->textColor();
  width_ = imgBg_->width();
  // Undoes the mirroring: in a mirrored bar 300 wide, a title at 180 is recorded as 120.
  titleX_ = VornDFIsRA() ? width_ - textTitle_->x() : textTitle_->x();
}

void watchTowerProgressBar::initData(std::optional<double> seconds, std::optional<double> total) {
  endTime();
  if (!seconds || !total) return tipLevelLimit();
  seconds_ = *seconds;
  total_ = *total;
  beginTime();
}

void watchTowerProgressBar::tipLevelLimit() {
  endTime();
  loadingbarProgress_->setPercent(100);
  setTitle(neededLevelText(WATCH_TOWER_VIEW_ARRIVETIME_LV));
}

void watchTowerProgressBar::beginTime() {
  setTitle(VornDConvertSecondToString(seconds_));
  setPercent(seconds_, total_);
  timerLabel_->setTimeUpdateListener([this](double left) { setPercent(left, total_); });
  timerLabel_->beginTime(seconds_);
}

void watchTowerProgressBar::setTitle(const std::string& text) {
  // Measures at the layout's size, so a short title after a long one isn't left small. With size
  // 20, room for 150 and a text 200 wide, the title gets size 15.
  textTitle_->setFontSize(fontSize_);
  textTitle_->setText(text);
  const double width = textTitle_->contentSize().width, room = textTitle_->width() - kMargin;
  if (width > room) textTitle_->setFontSize(fontSize_ * room / width);
}

void watchTowerProgressBar::setPercent(double cur, double max) {
  // A total of 0 empties the bar instead of dividing by it; 30 of 120 seconds give 25 percent.
  loadingbarProgress_->setPercent(max > 0 ? cur / max * 100 : 0);
}

void watchTowerProgressBar::setMeSize(double change, std::optional<int> alignment) {
  const double width = width_ + change;
  imgBg_->setSize({width, imgBg_->height()});
  loadingbarProgress_->setSize(imgBg_->size());
  textTitle_->setSize({width, textTitle_->height()});
  // Starts again from the layout's position, so the relative shifts below don't add up over
  // repeated calls.
  textTitle_->setX(VornDFPosX(width - titleX_ + change / 2, width));
  if (!alignment) return;
  textTitle_->setAlign(Align(*alignment));
  if (VornDFIsRA()) textTitle_->setX(textTitle_->x() - change);
  // Keeps the text off the bar's round ends.
  textTitle_->setSize({width - kMargin, textTitle_->height()});
  textTitle_->setX(textTitle_->x() + (VornDFIsRA() ? -1 : 1) * kMargin / 2);
}

void watchTowerProgressBar::setProgressBarTexture() {
  if (!gzym()) return;
  loadingbarProgress_->setFrame("zym_common_jdt_2_1.png");
  textTitle_->setTextColor({0, 100, 0});
  textTitle_->setOutline(kHelpOutline, kOutlineWidth);
}

void watchTowerProgressBar::setDefaultTexture() {
  // Undoes setProgressBarTexture, whose look would otherwise stay when the bar is filled for
  // another march.
  loadingbarProgress_->setFrame(frame_);
  textTitle_->setTextColor(color_);
  textTitle_->setOutline(kOutline, kOutlineWidth);
}
