#include "app/common/widgets/timerLabel.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/timeText.h"
#include "engine/system/clock.h"
#include "engine/widgets/button.h"

VIEW_CLASS(timerLabel);
VIEW_OPERATION(timerLabel, beginTime);
VIEW_OPERATION(timerLabel, endTime);
VIEW_OPERATION(timerLabel, setString);

namespace {

constexpr double kMargin = 0.001;  // seconds, to allow for rounding errors

}  // namespace

void timerLabel::beginTime(double seconds) {
  double end = steadyTime() + seconds;
  beginTimeNode([end] { return end - steadyTime(); });
}

void timerLabel::beginTimeNode(Fn<double()> getSeconds) {
  endTime();
  getSeconds_ = std::move(getSeconds);
  timer_ = node().every(1, [this](double) { step(); });
  step();
}

void timerLabel::endTime() { node().cancel(std::exchange(timer_, 0)); }

// Shows the time left, rounded to seconds. Calls the end listener once, after the exact time has
// run out, so that a listener that asks for the time left gets 0.
void timerLabel::step() {
  const double exact = getSeconds_(), left = std::max(std::round(exact), 0.0);
  showTime(VornDConvertSecondToString(left), left);
  updated_(left);
  if (left > 0 || !timer_) return;
  endTime();
  if (exact <= 0) return ended_();
  timer_ = node().after(exact + kMargin, [this] {
    timer_ = 0;
    ended_();
  });
}

void timerLabel::showTime(const std::string& time, double left) {
  setString(formatter_ ? formatter_(time, left) : time);
}

void timerLabel::setTimeLast(Fn<std::string(const std::string&, double)> formatter) {
  formatter_ = std::move(formatter);
}

void timerLabel::setString(const std::string& text) {
  if (auto* label = dynamic_cast<Text*>(&node())) label->setText(text);
  if (auto* button = dynamic_cast<Button*>(&node())) button->setTitle(text);
}

// Restarts the timer, which ended when the label left the scene.
void timerLabel::onEnter() {
  if (timer_ && !node().scheduler().isRunning(timer_))
    timer_ = node().every(1, [this](double) { step(); });
}
