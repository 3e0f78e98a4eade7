// The animation of a gem's level-up: its material flies in, and the bar fills up and starts again.
#include <cmath>

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/msgBoxTabs.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/rules/planeGeometry.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/tabMachine/waitForLastFrame.h"
#include "app/constdef/errDef.h"
#include "app/game/items/warGem/wargemLevelUpView.h"
#include "app/state/base/tellLoss.h"
#include "engine/effects/motionStreak.h"
#include "engine/scene/action.h"

namespace {

// Where the level-up begins in the screen's timeline, after the idle loop.
constexpr int kRiseFrame = 80;
// The level-up waits this long after the flights start. A single flight's time follows from its
// distance at kPointsPerSecond: 500 points take 0.5 seconds.
constexpr double kFlyTime = 0.6;
// Bars move at a constant average speed, so a short way takes less time: from 40 to 100 percent
// takes 60 / 200 = 0.3 seconds.
constexpr double kPercentPerSecond = 200, kPointsPerSecond = 1000;
constexpr double kFlashIn = 0.1, kFlashOut = 0.3;
constexpr Point kEffectPlace{70, 56.5}, kBend{100, -50};
constexpr double kEffectScale = 1.3;
constexpr int kTrailZ = 80;
constexpr double kTrailFade = 0.15, kTrailWidth = 20;
constexpr Color kTrail{255, 165, 0};

}  // namespace

Timeline& wargemLevelUpView::timeline() {
  if (!timeline_) timeline_ = playTimeline(node(), node().name(), {.isLooped = false});
  return *timeline_;
}

// True for the whole flow, which includes the open question and the wait for the reply, not just
// the visible animation. onLevelUp uses it against a second start, and bagChanged to postpone its
// refresh.
bool wargemLevelUpView::isLevelling() const {
  const Ref<Context> flow = c();
  return flow && flow->hasSub("req_level");
}

void wargemLevelUpView::onLevelUp() {
  if (isLevelling() || !nextLevel_.isMeant()) return;
  if (toMid <= 0) return (void)VornDShowMsgTip(i18n("common_text_3900"));
  if (!choice_.isMaterialEnough()) return (void)VornDShowMsgTip(i18n("soul_stone_des_05"));
  // The name must stay the one that isLevelling looks for.
  if (Ref<Context> flow = c()) flow->call(tabReqLevelUp(), "req_level");
}

// ---- at rest

Tab wargemLevelUpView::tabMain() {
  // Shared by the start and by resetLoopAni, which endLevelUp invokes. The running loop is aborted
  // first, so that two loops never drive the same timeline.
  auto loop = [this](Context& c) {
    c.abort("loopAni");
    c.call(tabLoopAni(), "loopAni");
  };
  return {{"s1", loop}, {"event", g_t::empty_event}, {"resetLoopAni", loop}};
}

// Plays the timeline from its start and, at the key frame "a1", goes back to frame 0 and begins
// again. The part after that key frame belongs to the level-up and is not reached here.
Tab wargemLevelUpView::tabLoopAni() {
  return {{"s1",
           [this](Context& c) {
             timeline().play({.isLooped = false});
             c.call(g_t::waitForLastFrame(timeline_), "whole");
             if (auto whole = c.getSub<waitForLastFrame>("whole"))
               c.call(whole->tabProxyKeyFrame("a1"), "rest1");
           }},
          {"rest2",
           [this](Context& c) {
             // The wait for the last frame is still running at this point. It has to end before s1
             // starts a new one under the same name.
             c.abort("whole");
             timeline().hold(0);
             c.thenStart("s1");
           }},
          {"event", g_t::empty_event}};
}

// ---- rising

Tab wargemLevelUpView::tabReqLevelUp() {
  // A step that calls a sub-flow named "s2" continues in "s3" when that sub-flow ends. The steps
  // ask about universal gems, send the request, let the material fly, and then play the rise
  // together with the bar.
  return {
      {"s1",
       [this](Context& c) {
         // Only a choice with universal gems needs the player's consent. Otherwise isSure is set
         // here, so that s3 can check the same variable on both ways.
         if (!choice_.request().hasUniversal) {
           c.v.set("isSure", true);
           return c.thenStart("s3");
         }
         c.call(tabMsgBox(i18n("common_text_4665", {{"item", i18n("war_stone_name_21")}}),
                          i18n("common_text_204")),
                "s2", {"isSure"});
       }},
      {"s3",
       [this](Context& c) {
         // The choice may have changed while the question was open: what the screen shows now is
         // sent.
         if (!c.v["isSure"].isTrue() || !choice_.isMaterialEnough()) return c.thenStop();
         Tab request = PlayerModule::tabRequest([this](const Args&) {
           return explainsRefusal(module<warGemCtrl>().ReqLevelUpGemInPanel(
               otherData.lv(), otherData.idx(), choice_.request().materials));
         });
         c.call(request, "s4", {"retData"});
       }},
      {"s5",
       [this](Context& c) {
         // A missing reply ends the flow silently, and an error ends it with a message. Only an
         // accepted request gets as far as the animation.
         const Value reply = c.v["retData"];
         if (reply.isNothing()) return c.thenStop();  // no answer came
         if (!(reply["err"] == gErrDef::Err_None)) {
           showGemRefusal(reply.table());
           return c.thenStop();
         }
         // Both settings are undone in "final", which is why the error paths above can simply
         // stop.
         blocker_->setVisible(true);
         shop_->setTouchEnabled(false);
         flyIn(c);
         c.call(g_t::delay(kFlyTime), "s6");
       }},
      {"s7",
       [this](Context& c) {
         node().stopActions();
         // The idle loop would otherwise set the timeline back to frame 0 in the middle of the
         // rise. Here c is this flow's context, so the main flow is reached through the view's
         // own.
         if (Ref<Context> main = this->c()->getSub("main")) main->abort("loopAni");
         VornDPlaySound("warstone_upgrade");
         timeline().play({.from = kRiseFrame, .isLooped = false});
         c.call(g_t::waitForLastFrame(timeline_), "s8");
         // The bar starts at the key frame "s1" and runs beside the wait for the last frame. It is
         // the last frame, not the bar, that leads on to s9.
         if (auto rising = c.getSub<waitForLastFrame>("s8"))
           c.call(rising->tabProxyKeyFrame("s1"), "bar1");
       }},
      {"bar2", [this](Context& c) { c.call(tabBar(), "bar"); }},
      {"s9", [](Context& c) { c.v.set("hasRisen", true), c.thenStop(); }},
      {"final",
       [this](Context& c) {
         blocker_->setVisible(false);
         shop_->setTouchEnabled(true);
         // The flag is cleared in either case, so that it can't cause a refresh after a later
         // level-up. A completed rise doesn't need it, since endLevelUp calls bagChanged anyway.
         // Calling bagChanged right here would only set the flag again.
         const bool hasBagChanged = std::exchange(hasBagChanged_, false);
         // Waits until this flow has ended. Until then the screen treats the level-up as
         // unfinished.
         if (c.v["hasRisen"].isTrue()) {
           node().after(0, [this] { endLevelUp(); });
         } else if (hasBagChanged) {
           node().after(0, [this] { bagChanged(); });
         }
       }},
  };
}

void wargemLevelUpView::endLevelUp() {
  // Set before bagChanged, because the progress update that follows from it reads this flag to
  // decide whether the selection bar rises or jumps.
  isBarNewAnimation = true;
  const Ref<Context> flow = c();
  if (Ref<Context> main = flow ? flow->getSub("main") : nullptr) main->invoke("resetLoopAni");
  // If the gem has changed, bagChanged sees that it differs from curMid and loads it through
  // initData.
  bagChanged();
}

// Starts one flight for each existing cell whose gem is used. The running index gives every flight
// its own name, so that they run side by side in the same flow.
void wargemLevelUpView::flyIn(Context& flow) {
  for (const CellInfo& info : grid_->getArrCellData()) {
    auto* cell = info.cell ? info.cell->view<wargemCompositeListSingle>() : nullptr;
    if (cell && cell->isUsedToLvUp())
      flow.call(tabFlyEffect(*cell), "tabFlyEffect" + std::to_string(effectIndex++) + "_");
  }
}

// Makes the gem's light fly to the big gem on a curve.
Tab wargemLevelUpView::tabFlyEffect(wargemCompositeListSingle& cell) {
  // Start and target are converted to the space of the scroll view's parent, because the trail is
  // added there.
  Node& parent = *scroll_->parent();
  const Point from = VornDCoverToPoint(cell.getImgIcon(), {}, parent);
  const Point to = VornDCoverToPoint(*icon_, {}, parent);
  // The control point lies 100 beside the target and 50 below the middle height. From (100, 100)
  // to (300, 500) it is (400, 250), or (200, 250) when mirrored.
  const Point control{to.x + (VornDFIsRA() ? -kBend.x : kBend.x), (from.y + to.y) / 2 + kBend.y};
  return {{"s1",
           [=, &parent, origin = Weak<Node>(&cell.node())](Context& c) {
             // The cell's node is held weakly and may be gone by now. Then the burst is left out,
             // but the light still flies.
             if (origin) {
               const LayoutAnimation burst = VornDCreatAnimation("effectNode", nullptr, false);
               burst.node->setPosition(kEffectPlace);
               burst.node->setScale(kEffectScale);
               origin->addChild(burst.node, 1);
               burst.action->onLastFrame([node = burst.node.get()] { node->removeFromParent(); });
             }
             auto trail =
                 make<MotionStreak>(kTrailFade, 1, kTrailWidth, kTrail, "Common/tuowei_pve.png");
             trail->setBlend(Blend::Additive);
             trail->setPosition(from);
             parent.addChild(trail, kTrailZ);
             c.v.set("trail", trail);
             // A quadratic Bezier curve: k = 0 gives the start and k = 1 the target. With the
             // points above, k = 0.5 gives (300, 275).
             auto move = [=](double k) {
               trail->setPosition(from * ((1 - k) * (1 - k)) + control * (2 * k * (1 - k)) +
                                  to * (k * k));
             };
             // The straight distance sets the time, although the curve is longer: 447 points take
             // about 0.45 seconds.
             const double way = serviceFunctions::lineSpace(from.x, from.y, to.x, to.y);
             c.call(g_t::tween(move, 0, 1, way / kPointsPerSecond, curve::cubicEaseIn), "s2");
           }},
          {"s3",
           [this](Context& c) { c.call(tabGemIconLight(*iconLight_, kFlashIn, kFlashOut), "s4"); }},
          {"final", [](Context& c) {
             // The trail stays until the icon's flash is over. The check covers an end before s1
             // has stored a trail.
             if (Ref<Node> trail = c.v["trail"].object<Node>()) trail->removeFromParent();
           }}};
}

// Raises the opacity from 0 to 255 and lowers it to 0 again, so the light is invisible before and
// after. The weak reference lets the tweens run on harmlessly if the node goes away.
Tab wargemLevelUpView::tabGemIconLight(Node& node, double fadeIn, double fadeOut) {
  auto shine = [light = Weak<Node>(&node)](double opacity) {
    if (light) light->setOpacity(opacity);
  };
  return {
      {"s1",
       [=](Context& c) { c.call(g_t::tween(shine, 0, 255, fadeIn, curve::cubicEaseIn), "s2"); }},
      {"s3",
       [=](Context& c) { c.call(g_t::tween(shine, 255, 0, fadeOut, curve::cubicEaseIn), "s4"); }}};
}

// Fills the bar for this level, and then starts it again with what already counts towards the next
// level.
Tab wargemLevelUpView::tabBar() {
  return {{"s1",
           [this](Context& c) {
             // choice_ still describes the old level here, because bag changes are held back
             // during the flow.
             const double full = choice_.getNeed(), own = choice_.getOwnStones();
             const double before = baseBar_->percent();
             selectionBar_->setPercent(0);
             // The count grows by the share x of the missing stones: with 9 of 27 owned, x = 50
             // shows 9 + 18 / 2 = 18.
             auto fill = [=, this](double x) {
               baseBar_->setPercent(before + x);
               showCount(own + std::floor(x / 100 * (full - own)), full);
             };
             c.call(tabGemIconLight(*barLight_, kFlashIn, kFlashOut), "light");
             c.call(g_t::tween(fill, 0, 100 - before, (100 - before) / kPercentPerSecond,
                               curve::quadEaseOut),
                    "s2");
           }},
          {"s3", [this](Context& c) {
             // A separate choice is needed for the following level: the gem just reached is toMid,
             // while choice_ still leads up to it.
             materialChoice next;
             next.setGem(toMid, warGemltCtrl::getGemMaterialIDAfterMerge(toMid));
             const double need = next.getNeed(), own = next.getOwnStones();
             const double percent = wholeBelow(own / need * 100);
             auto fill = [=, this](double t) {
               baseBar_->setPercent(percent * t);
               showCount(std::floor(t * own), need);
             };
             c.call(g_t::tween(fill, 0, 1, percent / kPercentPerSecond, curve::quadEaseOut), "s4");
           }}};
}

// Lets the selection bar rise from 0 while the count goes from the gem's own stones to childNum.
// With 9 own stones and a childNum of 18, t = 0.5 shows 9 + 4 = 13. The values are fixed when the
// tab is created.
Tab wargemLevelUpView::tabNewBarProgressAni(double childNum, double total, double percent) {
  const double own = choice_.getOwnStones();
  auto fill = [=, this](double t) {
    selectionBar_->setPercent(percent * t);
    showCount(own + std::floor(t * (childNum - own)), total);
  };
  return {{"s1", [=](Context& c) {
             c.call(g_t::tween(fill, 0, 1, percent / kPercentPerSecond, curve::quadEaseOut), "s2");
           }}};
}
