#include "app/game/city/buildings/warLevelDial.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/widgets/screenTimers.h"

namespace {

constexpr double kAhead = 0.1;  // how far the current work takes the dial, in war levels
constexpr double kFrames = 48;
constexpr double kDelay = 0.3;  // seconds
constexpr double kRadius = 167, kCentre = 169;
constexpr Color kBack{72, 4, 0}, kTarget{166, 79, 9}, kCurrent{255, 194, 0};

}  // namespace

warLevelDial::warLevelDial(View& owner, const Range& range)
    : owner_(owner),
      war_(owner.node().at("Node_war")),
      share_(owner.node().at<Text>("Text_warPro")),
      range_(range) {
  Sprite& back = owner.node().at<Sprite>("Image_warProBg");
  back.setColor(kBack);
  back.setZ(-3);
  back.setRotation(range.rotation);
  if (VornDFIsRA()) back.setScaleX(-back.scaleX());
  target_ = addBar(back, kTarget, percentOf(kAhead), -2);
  bar_ = addBar(back, kCurrent, range.from, -1);
  spark_ = VornDCreateEffectNode({{.plist = "ring_spark", .scale = 0.675, .rotate = 38.5}});
  spark_->setVisible(false);
  spark_->setPosition(share_.position());
  spark_->setScaleY(VornDFSign(1));
  war_.addChild(spark_);
  war_.setVisible(false);
  share_.setText(percentText(0));
}

double warLevelDial::percentOf(double progress) const {
  return progress * (range_.to - range_.from) + range_.from;
}

Ref<ProgressTimer> warLevelDial::addBar(const Sprite& back, Color color, double percent, int z) {
  Ref<ProgressTimer> bar = make<ProgressTimer>(back.frameName());
  bar->setColor(color);
  bar->setScale(back.scaleX(), back.scaleY());
  bar->setRotation(back.rotation());
  bar->setPosition(back.position());
  bar->setPercentage(percent);
  war_.addChild(bar, z);
  return bar;
}

void warLevelDial::show(int warLv, int warToLv, double progress) {
  war_.setVisible(true);
  war_.at<Text>("bmfLabelCurWarLv").setText(std::to_string(warLv));
  war_.at<Text>("bmfLabelNextWarLv").setText(std::to_string(warToLv));
  if (std::exchange(shown_, progress) == progress) return;
  spark_->setVisible(true);
  const double goal = percentOf(progress), targetGoal = percentOf(progress + kAhead);
  const double step = (goal - bar_->percentage()) / kFrames;
  if (delay_) VornDManagerRemoveTimer(&owner_, std::exchange(delay_, 0));
  delay_ = VornDCreateDelayTimer(
      &owner_,
      [=, this] {
        delay_ = 0;
        if (timer_) VornDManagerRemoveTimer(&owner_, std::exchange(timer_, 0));
        timer_ = VorndCreateTimer(
            &owner_, [=, this](double) { move(step, goal, targetGoal, progress); }, true);
      },
      kDelay);
}

void warLevelDial::move(double step, double goal, double targetGoal, double progress) {
  const auto advance = [step](ProgressTimer& bar, double to) {
    const double now = bar.percentage();
    const bool isThere = step >= 0 ? now >= to - 1e-6 : now <= to + 1e-6;
    if (!isThere) bar.setPercentage(step > 0 ? std::min(now + step, to) : std::max(now + step, to));
    return isThere;
  };
  const bool isThere = advance(*bar_, goal), isTargetThere = advance(*target_, targetGoal);
  const double turn = bar_->percentage() / 100 * 2 * std::numbers::pi;
  const Point tip{std::sin(turn) * kRadius + kCentre, std::cos(turn) * kRadius + kCentre};
  spark_->setPosition(war_.toNode(bar_->toWorld(tip)));
  if (step != 0 && !(isThere && isTargetThere)) return;
  share_.setText(percentText(std::round(progress * 100)));
  if (range_.isSparkBrief) VornDStopEffectNode(spark_.get());
  VornDManagerRemoveTimer(&owner_, std::exchange(timer_, 0));
}
