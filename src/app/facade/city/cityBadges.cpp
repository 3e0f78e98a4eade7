/*
 * Fills and animates the small views placed at the city's buildings. The setters for level, text
 * and time write straight into labels, while the shaking tip and the pointing hand start moving in
 * onEnter. Only the hand keeps a timer: beginTime creates it, tick counts down, and endTime or
 * onExit drops it.
 */
#include "app/facade/city/cityBadges.h"

#include "app/common/effects/commonActions.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/screenTimers.h"

VIEW_CLASS(cityBuildLvTip);
VIEW_CLASS(cityBuildTopTip);
VIEW_CLASS(cityBuildTopTipHand);
VIEW_CLASS(blessToptip);
VIEW_CLASS(timeRewardTip);

void cityBuildLvTip::setLv(int level) {
  level_->setText(i18n("common_text_034", {{"commonStr", std::to_string(level)}}));
}

void cityBuildTopTip::setTipText(const std::string& text) { setChildText(node(), "tipText", text); }

void cityBuildTopTip::showTopTipEffect() {
  node().stopActions();
  node().setRotation(0);
  // Puts the pivot at the middle of the lower edge, so the badge swings about its foot.
  node().setAnchor(0.5, 0);
  node().run(commonActions::topTipEffect());
}

void cityBuildTopTip::hideTopTipEffect() {
  node().stopActions();
  node().setRotation(0);
  node().removeFromParent();
}

// ---- the hand that points at what to tap

void cityBuildTopTipHand::onEnter() {
  constexpr int kLife = 5;
  showTopTipHandEffect();
  beginTime(kLife);
}

void cityBuildTopTipHand::onExit() {
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
}

void cityBuildTopTipHand::showTopTipHandEffect() {
  constexpr double kWay = 30, kTime = 0.5;
  node().stopActions();
  node().run(repeatForever(sequence({moveBy(kTime, {0, -kWay}), moveBy(kTime, {0, kWay})})));
}

void cityBuildTopTipHand::beginTime(int seconds) {
  if (timer_) VornDManagerRemoveTimer(this, timer_);
  timer_ = VorndCreateTimer(this, own([this](double) { tick(); }));
  left_ = seconds;
  // Counts once right away: 5 becomes 4 here, four timer calls bring it to 0, and the fifth ends
  // the hand. The timer must exist by now, as with 0 seconds this call already removes it.
  tick();
}

void cityBuildTopTipHand::tick() {
  if (left_-- <= 0) endTime();
}

void cityBuildTopTipHand::endTime() {
  // Clears timer_ as well, so a further onExit when the node leaves the scene does nothing.
  onExit();
  node().stopActions();
  node().removeFromParent();
}

// ---- ornaments

void blessToptip::setToptip(const std::string& ccs) {
  // Setting the same name again keeps the running animation instead of restarting it.
  if (ccs == shown_) return;
  shown_ = ccs;
  node().removeAllChildren();
  if (Ref<Node> ornament = VornDCreatAnimation(ccs).node) node().addChild(ornament);
}

void timeRewardTip::setRemainTime(double seconds) {
  time_->setText(VornDConvertSecondToString(seconds));
}
