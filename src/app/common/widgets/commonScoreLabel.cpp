/*
 * Shows a number in a label or a percentage in a bar, either at once or through a tween towards
 * the target. Both views keep their latest action in `running_` and stop it before they set a
 * value or start another run, so two tweens never write to the same widget.
 */
#include "app/common/widgets/commonScoreLabel.h"

#include <cmath>

#include "app/common/strings/logger.h"
#include "app/common/strings/numberText.h"
#include "engine/scene/action.h"

VIEW_CLASS(commonScoreLabel);
VIEW_CLASS(commonScoreBar);

void commonScoreLabel::setIsFormatThousands(bool isFormatted) {
  isFormatted_ = isFormatted;
  show(score_);
}

void commonScoreLabel::setScore(double value) {
  node().stopAction(running_);
  score_ = value;
  show(value);
}

void commonScoreLabel::runToScore(double value, double seconds) {
  double from = score_;
  // Stops the previous run and shows the start value. The target is stored right afterwards, so
  // `getScore` gives the final value while the label is still counting.
  setScore(from);
  score_ = value;
  running_ = node().run(tween(seconds, from, value, [this](double now) { show(std::round(now)); }));
}

void commonScoreLabel::show(double value) {
  static_cast<Text&>(node()).setText(isFormatted_ ? thousandsText(value) : ::numberText(value));
  callBack_(value);
}

void commonScoreBar::setPercent(double percent) {
  node().stopAction(running_);
  bar().setPercent(percent);
}

void commonScoreBar::runToPercent(double percent, double seconds) {
  node().stopAction(running_);
  running_ = node().run(
      tween(seconds, bar().percent(), percent, [this](double now) { bar().setPercent(now); }));
}

Handle<commonScoreLabel> VornDCreateScoreLabel(Text* label, bool isThousandFormat,
                                               const Fn<void(double)>& callFunc) {
  if (label)
    if (auto* known = label->view<commonScoreLabel>()) return known;
  Ref<Text> target = label ? Ref<Text>(label) : make<Text>("", 24, "Default/defaultBMFont.fnt");
  if (!label) target->setAlign(Align::Center);
  Handle<commonScoreLabel> score = createView<commonScoreLabel>(target.get());
  // Set before the format, because `setIsFormatThousands` shows the score and thereby already
  // calls the callback, with 0 for a new view.
  if (callFunc) score->setUpdateCallBack(callFunc);
  score->setIsFormatThousands(isThousandFormat);
  return score;
}

Handle<commonScoreBar> VornDCreateScoreBar(LoadingBar* progressBar) {
  if (progressBar) return createView<commonScoreBar>(progressBar);
  Log::d("", "Error ! progressBar must be not nil");
  return {};
}
