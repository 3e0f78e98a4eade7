/*
 * Builds a slider from a bar image and two named children, a LoadingBar for the progress and an
 * image for the ball. percent_ holds the value, and place() brings both children in line with it
 * after each change of value, size or mirroring. Taps and drags go through follow(), which rounds
 * to steps and calls the handler; setPercent() from code doesn't call it.
 */
#include "engine/widgets/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/layoutKind.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/widgets/loadingBar.h"

namespace {

const Key kProgress("sliderProgress");
const Key kBall("sliderBall");

}  // namespace

void Slider::setImages(std::string_view bar, std::string_view progress, std::string_view ball,
                       std::string_view pressedBall, std::string_view disabledBall) {
  if (!bar.empty()) setFrame(bar);
  normalBall_ = frameOrNone(ball);
  pressedBall_ = frameOrNone(pressedBall);
  disabledBall_ = frameOrNone(disabledBall);
  // The children are made by the first call; later calls just change their pictures. Until then,
  // the other methods have to cope without them.
  if (!part(kProgress)) {
    Ref<LoadingBar> line = make<LoadingBar>();
    line->setName(kProgress);
    line->setAnchor(0, 0);
    add(line);
    Ref<Image> round = make<Image>();
    round->setName(kBall);
    add(round);
  }
  static_cast<LoadingBar*>(part(kProgress))->setFrame(progress);
  setTouchEnabled(true);
  showBall(false);
  place();
}

void Slider::setProgressInsets(const Rect& insets) {
  if (auto* line = static_cast<LoadingBar*>(part(kProgress))) line->setCapInsets(insets);
}

Node* Slider::ball() const { return part(kBall); }

void Slider::copyFrom(const Node& other) {
  Image::copyFrom(other);
  const Slider& slider = static_cast<const Slider&>(other);
  normalBall_ = slider.normalBall_;
  pressedBall_ = slider.pressedBall_;
  disabledBall_ = slider.disabledBall_;
  percent_ = slider.percent_;
  isMirrored_ = slider.isMirrored_;
  steps_ = slider.steps_;
}

void Slider::setSize(Size size) {
  Image::setSize(size);
  place();
}

void Slider::place() {
  auto* line = static_cast<LoadingBar*>(part(kProgress));
  if (!line) return;
  line->setSize(size());
  line->setPercent(percent_);
  line->setDirection(isMirrored_ ? LoadingBar::Direction::RightToLeft
                                 : LoadingBar::Direction::LeftToRight);
  // On a bar 200 wide, 25 percent puts the ball at 50, or at 150 when mirrored.
  double share = isMirrored_ ? 1 - percent_ / 100 : percent_ / 100;
  ball()->setPosition(width() * share, height() / 2);
}

void Slider::showBall(bool isPressed) {
  auto* image = static_cast<Image*>(ball());
  if (!image) return;
  // Disabled takes precedence over pressed. A missing picture falls back to the normal one, which
  // is shown grey if the slider is disabled.
  const Ref<SpriteFrame>& own = !isTouchEnabled() ? disabledBall_
                                : isPressed       ? pressedBall_
                                                  : normalBall_;
  if (own || normalBall_) image->setFrame(own ? own : normalBall_);
  image->setGray(!isTouchEnabled() && !disabledBall_);
}

void Slider::setEnabled(bool isEnabled) {
  setTouchEnabled(isEnabled);
  showBall(false);
}

void Slider::setMirrored(bool isMirrored) {
  isMirrored_ = isMirrored;
  place();
}

void Slider::setPercent(double percent) {
  percent_ = std::clamp(percent, 0.0, 100.0);
  place();
}

// ---- touch

// The ball can also be touched where it extends beyond the bar.
bool Slider::hits(Point world) const {
  return Node::hits(world) || (ball() && ball()->hits(world));
}

void Slider::touched(const Touch& touch) {
  bool isDown = touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved;
  showBall(isDown && !touch.isTaken);
  // A tap on the bar moves the ball there.
  if (touch.phase == TouchPhase::Ended && touch.isTap()) follow(toNode(touch.at).x - grip_);
}

void Slider::pressed(const Touch& touch) {
  bool isOnBall = ball() && ball()->hits(touch.at);
  // Remembers how far from the ball's position it was gripped, so that it doesn't jump to the
  // finger when the drag begins. Elsewhere on the bar, the ball goes right to the finger.
  grip_ = isOnBall ? toNode(touch.at).x - ball()->x() : 0;
}

bool Slider::takesDrag(const Touch& touch) {
  Point way = toNode(touch.at) - toNode(touch.begin);
  // A drag that is mostly vertical is refused.
  return std::abs(way.x) >= std::abs(way.y);
}

void Slider::dragged(const Touch& touch) { follow(toNode(touch.at).x - grip_); }

void Slider::follow(double x) {
  if (width() <= 0) return;
  double share = isMirrored_ ? 1 - x / width() : x / width();
  // With 10 steps on a bar 200 wide, x = 120 gives step 6, or 60 percent.
  double step = std::round(std::clamp(share, 0.0, 1.0) * steps_);
  // A pull to 0 counts even if it is shorter than a step.
  const bool isPulledToZero = share <= 0 && percent_ > 0;
  // A value between steps counts as the lower one: at 65 percent of 10 steps, a touch that rounds
  // to step 6 changes nothing. The small addend keeps a value such as 5.9999999999 from counting
  // as 5. At 5 percent, step 0 would count as no change, hence the exception for a pull to 0.
  if (step == std::floor(percent_ / 100 * steps_ + 1e-9) && !isPulledToZero) return;
  setPercent(step / steps_ * 100);
  handler_(percent());
}

LAYOUT_KIND(Slider, "slider", [](LayoutLine& line) {
  Ref<Slider> slider = make<Slider>();
  Size size = line.takeSize();
  if (size.width > 0) slider->setSize(size);
  slider->setImages(line.picture("frame"), line.picture("progress"), line.picture("ball"),
                    line.picture("pressedBall"), line.picture("disabledBall"));
  if (line.has("insets")) {
    slider->setCapInsets(line.rect("insets"));
    // Works only after setImages(), which makes the progress bar.
    slider->setProgressInsets(line.rect("insets"));
  }
  slider->setPercent(line.number("percent"));
  slider->setMirrored(line.isMirrored());
  return slider;
});
