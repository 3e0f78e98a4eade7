/*
 * Plays the introduction once and lets the player cut it short. The tab shows the skip button and
 * waits for a click, then holds the timeline at the frame where everything is visible and hides
 * the button at the end.
 */
#include "app/game/alliance/allianceCreation/allianceFirstJoinView.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/layout/timeline.h"
#include "engine/text/text.h"

VIEW_CLASS(allianceFirstJoinView);
VIEW_SAMPLE(allianceFirstJoinView, [] { return Args{}; });

namespace {

constexpr int kReward = 200;     // gold
constexpr int kAllShown = 1111;  // the frame at which everything is visible

}  // namespace

void allianceFirstJoinView::ctor(const Args&) {
  VornDSendMessage("MESSAGE_MAIN_IPHONEX_UPDATE", {{"onEnter", true}});
  useController = true;
  setChildText(node(), "Text_gold", std::to_string(kReward));
  skip_->setVisible(false);
  // The qualified call bypasses the override below, so its VornDPlaySound() doesn't run for this
  // button.
  bindClick(node().at("Button_close"), [this] { touchBaseView::closeByPlayer(); });
}

void allianceFirstJoinView::closeByPlayer() {
  VornDPlaySound();
  touchBaseView::closeByPlayer();
}

Tab allianceFirstJoinView::tabMain() {
  Ref<Timeline> introduction = playTimeline(node(), className(), {.isLooped = false});
  return {
      {"s1",
       [this](Context& c) {
         skip_->setVisible(true);
         c.call(g_t::click(skip_.get()), "s2");
       }},
      {"s3", [introduction](Context&) { introduction->hold(kAllShown); }},
      {"final", [this](Context&) { skip_->setVisible(false); }},
  };
}
