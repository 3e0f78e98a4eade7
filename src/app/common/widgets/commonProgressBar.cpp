#include "app/common/widgets/commonProgressBar.h"

#include <algorithm>

#include "app/common/strings/numberText.h"

VIEW_CLASS(commonProgressBar);

void commonProgressBar::setProgressDate(const ProgressDate& date) {
  bar_->setPercent(date.maxValue > 0 ? date.curValue / date.maxValue * 100 : 0);
  if (text_) text_->setText(thousandsText(date.curValue) + "/" + thousandsText(date.maxValue));
  placeShine();
}

void commonProgressBar::setHideParticlePercentList(const std::vector<double>& shares) {
  hidden_ = shares;
  placeShine();
}

// Puts the shine at the end of the bar's filled part, or hides it at the fractions in `hidden_`.
void commonProgressBar::placeShine() {
  if (!shine_) return;
  double share = getProgress() / 100;
  shine_->setVisible(std::find(hidden_.begin(), hidden_.end(), share) == hidden_.end());
  bool isMirrored = bar_->direction() == LoadingBar::Direction::RightToLeft;
  Rect box = bar_->box();
  shine_->setX(box.x + box.width * (isMirrored ? 1 - share : share));
}
