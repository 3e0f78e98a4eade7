// What the next level brings: the ring of war levels, what it unlocks, the values that it raises.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/buildDef.h"
#include "app/game/buildings/buildCreateInfoPanel.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/collegeDesRead.h"

namespace {

// The part of the full circle that stands for a war level, in percent.
constexpr double WELevelProMin = 15, WELevelProMax = 85;
constexpr double kAhead = 0.1;             // the target's lead, in war levels
constexpr double kWay = 48, kDelay = 0.3;  // frames, seconds
constexpr double kRadius = 167, kCentre = 169;
constexpr double kIconSize = 76, kLineMargin = 6;
constexpr Color kRingBack{72, 4, 0}, kTarget{166, 79, 9}, kCurrent{255, 194, 0};

// Maps progress from 0 to 1 onto the visible arc: 0 gives 15 percent, 0.5 gives 50 and 1 gives 85.
double percentOf(double progress) {
  return progress * (WELevelProMax - WELevelProMin) + WELevelProMin;
}

// What to draw for an unlocked thing. `scale` multiplies the fitted icon size, `lower` shifts the
// icon down, and an empty `badge` means that none is shown.
struct NextThing {
  std::string icon, des, badge;
  double scale = 1, lower = 0;
  bool hasFrame = true;
};

// The building decides which table `id` is looked up in. Buildings not listed give nothing, and
// the caller then hides the picture.
std::optional<NextThing> thingOf(const Value& bid, const Value& id) {
  switch (bid.integer()) {
    case BUILDID::CASTLE:
      return NextThing{.icon = buildDescribeRead::getIcon(id),
                       .des = buildDescribeRead::getDes(id),
                       .scale = 0.8,
                       .hasFrame = false};
    case BUILDID::COLLEGE:
      return NextThing{
          .icon = collegeDesRead::getIcon(id), .des = collegeDesRead::getDes(id), .lower = 8};
    case BUILDID::ELITE_PALACE:
    case BUILDID::STABLES:
    case BUILDID::RANGE:
    case BUILDID::CHARIOT_PLANT:
    case BUILDID::BARRACKS:
    case BUILDID::FORTRESS:
      return NextThing{.icon = armyDesRead::getIcon(id),
                       .des = armyDesRead::getDes(id),
                       .badge = armyDesRead::getLvImg(id)};
  }
  return {};
}

}  // namespace

// ---- war levels

void buildCreateInfoPanel::makeWarBar() {
  Sprite& back = node().at<Sprite>("Image_warProBg");
  back.setColor(kRingBack);
  back.setZ(-3);
  // Must come before the bars are made, since they copy this scale and would otherwise not be
  // mirrored with the ring.
  if (VornDFIsRA()) back.setScaleX(-back.scaleX());
  auto bar = [&](Color color, double percent, int z) {
    Ref<ProgressTimer> timer = make<ProgressTimer>(back.frameName());
    timer->setColor(color);
    timer->setScale(back.scaleX(), back.scaleY());
    timer->setRotation(back.rotation());
    timer->setPosition(back.position());
    timer->setPercentage(percent);
    war_->addChild(timer, z);
    return timer;
  };
  // The target bar lies under the current one, so only its lead of 7 percent (0.1 of the 70
  // percent arc) stays visible. The bars start at 22 and 15.
  warTargetBar_ = bar(kTarget, percentOf(kAhead), -2);
  warBar_ = bar(kCurrent, WELevelProMin, -1);
  warSpark_ = warLvBarEffect(*war_);
  warSpark_->setVisible(false);
  warSpark_->setPosition(warPro_->position());
  warSpark_->setScaleY(VornDFSign(1));
}

Ref<Node> buildCreateInfoPanel::warLvBarEffect(Node& node) {
  Ref<Node> effect =
      VornDCreateEffectNode({{.plist = "ring_spark", .scale = 0.675, .rotate = 38.5}});
  node.addChild(effect);
  return effect;
}

void buildCreateInfoPanel::initWarView() {
  war_->setVisible(true);
  help_->setVisible(true);
  node().at<Text>("bmfLabelCurWarLv").setText(std::to_string(warLv_));
  node().at<Text>("bmfLabelNextWarLv").setText(std::to_string(warToLv_));
  // The numbers are refreshed on every call, but the ring's movement is started only once.
  if (!firstRunWar_) return;
  firstRunWar_ = false;
  warSpark_->setVisible(true);
  const double goal = percentOf(warCurPro_), targetGoal = percentOf(warCurPro_ + kAhead);
  // With progress 0.6 the goal is 57 percent; from 15 that makes 42 / 48 = 0.875 a tick. The
  // target's goal lies the same 7 percent ahead as its start, so one step serves both bars.
  const double step = (goal - warBar_->percentage()) / kWay;
  // `exchange` clears the stored id while passing the old one on, so a removed timer isn't removed
  // a second time.
  if (warDelay_) VornDManagerRemoveTimer(this, std::exchange(warDelay_, 0));
  warDelay_ = VornDCreateDelayTimer(
      this,
      [this, step, goal, targetGoal] {
        // The delay has run out, so its id must not be used for a removal any more.
        warDelay_ = 0;
        if (warTimer_) VornDManagerRemoveTimer(this, std::exchange(warTimer_, 0));
        warTimer_ = VorndCreateTimer(
            this, [=, this](double) { moveWarBar(step, goal, targetGoal); }, true);
      },
      kDelay);
}

void buildCreateInfoPanel::moveWarBar(double step, double goal, double targetGoal) {
  auto move = [step](ProgressTimer& bar, double to) {
    const double next = bar.percentage() + step;
    // Stops at the goal instead of passing it: 56.5 + 0.875 becomes 57, not 57.375. The inner
    // `max` keeps a bar that is already beyond the goal where it is, instead of pulling it back.
    // The other branch does the same downwards.
    bar.setPercentage(step > 0 ? std::min(next, std::max(to, bar.percentage()))
                               : std::max(next, std::min(to, bar.percentage())));
    // The small tolerance lets rounding errors still count as arrival.
    return step > 0 ? bar.percentage() >= to - 1e-6 : bar.percentage() <= to + 1e-6;
  };
  const bool isThere = move(*warBar_, goal), isTargetThere = move(*warTargetBar_, targetGoal);
  const double turn = warBar_->percentage() / 100 * 2 * std::numbers::pi;
  // Sine goes to x and cosine to y because the angle starts on the y axis: 0 percent gives (169,
  // 336) and 25 percent (336, 169).
  const Point tip{std::sin(turn) * kRadius + kCentre, std::cos(turn) * kRadius + kCentre};
  // The tip is in the bar's own coordinates. Going through world coordinates takes in the bar's
  // scale and rotation before the point is used in `war_`.
  warSpark_->setPosition(war_->toNode(warBar_->toWorld(tip)));
  // A step of 0 means there is no way to go, so the first tick finishes. Otherwise the timer runs
  // until both bars have arrived, and only then is the percentage written.
  if (step != 0 && !(isThere && isTargetThere)) return;
  warPro_->setText(Value(std::round(warCurPro_ * 100)).text() + "%");
  VornDManagerRemoveTimer(this, std::exchange(warTimer_, 0));
}

// ---- what a coming level unlocks

void buildCreateInfoPanel::showUnlockedInfo() {
  const Value bid = tableBuildInfo_.bid;
  const int lv = levelNow();
  const auto next = buildMoreInfoRead::getNextUnlockedInfo(bid, lv);
  if (!next) return;
  unlockInfo_->setVisible(true);
  // The level directly after this one has its own wording; a later one is named in the text.
  node()
      .at<Text>("Text_unlockDes")
      .setText(next->level == lv + 1 ? i18n("common_text_1150")
                                     : i18n("common_text_1151", {{"blv", next->level}}));
  // Stored before the picture is looked up, so the id is kept even for buildings without one.
  tableBuildInfo_.unlockedID = next->id;
  const auto thing = thingOf(bid, next->id);
  unlocked_->setVisible(thing.has_value());
  if (!thing) return;
  Sprite& icon = node().at<Sprite>("Sprite_unlocked");
  icon.setFrame(thing->icon);
  // Fits the longer side to 76 and then applies the thing's own scale: a castle icon of 152 by 100
  // gets 0.5 * 0.8 = 0.4. The frame is set first because the size is read from it.
  icon.setScale(kIconSize / std::max(icon.width(), icon.height()) * thing->scale);
  icon.setY(unlocked_->height() / 2 - thing->lower);
  node().at("imgUnlockBg").setVisible(thing->hasFrame);
  Node& badge = node().at("spriteUnlockLv");
  badge.setVisible(!thing->badge.empty());
  // `showFrame` is called only with a name; without one the badge has just been hidden.
  if (!thing->badge.empty()) badge.showFrame(thing->badge);
  node().at<Text>("Text_unlockDetail").setText(thing->des);
}

// ---- the values that it raises

void buildCreateInfoPanel::initUpgradeDes(bool hasText) {
  if (hasText) return;
  const Table entries =
      buildMoreInfoRead::getUpgradeInfoData(tableBuildInfo_.bid, tableBuildInfo_.iid);
  if (entries.isEmpty()) return;
  upgradeDes_->setVisible(true);
  // These two texts serve as patterns: each line gets clones of them, which keep their look and
  // place.
  Text &title = node().at<Text>("Text_upgradeDes"),
       &value = node().at<Text>("Text_upgradeDesValue");
  // Takes away the lines of an earlier call, which would otherwise pile up under the new ones.
  for (const Ref<Node>& line : upgradeLines_) line->removeFromParent();
  upgradeLines_.clear();
  const double height = title.height();
  // Starts above the first line, and each line first moves down by its height. With three lines of
  // 30, `y` starts at 96 and the lines stand at 66, 36 and 6.
  double y = kLineMargin + height * entries.size();
  for (const Value& entry : entries.values()) {
    Ref<Node> line = make<Node>();
    line->setSize(upgradeDes_->width(), height);
    line->setPosition(0, y -= height);
    Ref<Node> name = title.clone(), amount = value.clone();
    // The clones are shown explicitly, so it doesn't matter whether the patterns are hidden.
    name->setVisible(true);
    amount->setVisible(true);
    static_cast<Text&>(*name).setText(entry["title"].text() + ":");
    static_cast<Text&>(*amount).setText(
        VornDWrapHtmlTagByStyle(_q(entry["value"]), Table{{"color", "#ffffff"}}) +
        VornDWrapHtmlTagByStyle(_q(entry["plusValue"]), Table{{"color", "#00be1e"}}));
    line->addChild(name);
    line->addChild(amount);
    upgradeDes_->addChild(line);
    upgradeLines_.push_back(line);
  }
  // Has a margin above and below the lines: three lines of 30 make 102.
  upgradeDes_->setSize(upgradeDes_->width(), 2 * kLineMargin + height * entries.size());
}
