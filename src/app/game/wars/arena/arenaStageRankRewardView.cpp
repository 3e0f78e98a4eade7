// What the player's rank earns at the end of each stage of the day.
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/common/widgets/timeTabs.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/facade/rewards/animationMailGainItems.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/overall/publicRead.h"

namespace {

// The flight distance is in the scene's units and the delay before closing is in seconds.
constexpr double kFlight = 20, kClosesAfter = 0.25;

// Turns the seconds left into the countdown's text. Only the time is green; the words around it
// take the default color, white.
std::string leftText(double seconds) {
  return i18n_html(
      "common_text_036",
      {{"name", i18n("Trial_new_text_18")}, {"num", VornDConvertSecondToString(seconds)}},
      {{"num", Table{{"color", "#37DF16"}}}, {"__default", Table{{"color", "#FFFFFF"}}}});
}

// The rewards rise straight up by kFlight: a start at y = 300 ends at y = 320, with x unchanged.
void flyIn(const Table& told, Point from) {
  VornDMailGainItems(told["data"]["rewards"].table(), true, {},
                     Table{{"animateType", "arenaScore"},
                           {"startPos", placeRecord(from)},
                           {"endPos", placeRecord(from + Point{0, kFlight})}});
}

}  // namespace

// Shows either the reward that is waiting or the one that the current rank would bring. initView
// rebuilds all of it from arenaCtrl, when the main flow starts, after either message, and after
// each countdown. The button claims a waiting reward and otherwise closes the panel.
class arenaStageRankRewardView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("Trial_new_text_17"));
    // initView puts an icon tag into this text, so the label has to understand markup before the
    // main flow first fills it.
    VornDChangeTextToHtml(*reward_);
    item_ = extendedChild<rewardEventItem>(*this, "CCS_rewardEventItem");
    bindClick(*receive_, [this] {
      Ref<Context> flow = c();
      if (!module<arenaCtrl>().isStageReward()) return closePanel();
      // The sub-flow's name serves as a lock. While "claim" waits for the reply or for the panel
      // to close, further taps send no second request.
      if (flow && !flow->hasSub("claim")) flow->call(tabGetStageRank(), "claim");
    });
  }

  void onMessageListener() override {
    VornDAddMessages(this, {"MESSAGE_UI_ARENA_STAGE_RANK", "MESSAGE_UI_ARENA_RANK_CHANGE"},
                     [this](const Table&) { initView(); });
  }

  // Counts down to the end of the current stage. When the countdown finishes, s3 goes back to s1,
  // which redraws the view and works out the next end from the system time.
  Tab tabMain() override {
    return {{"s1",
             [this](Context& c) {
               initView();
               c.call(VornDTabCountDown(arenaRead::stageEnd(serviceFunctions::systemTime()), *left_,
                                        &leftText),
                      "s2");
             }},
            {"s3", [](Context& c) { c.thenStart("s1"); }}};
  }

 private:
  void initView() {
    const arenaCtrl& arena = module<arenaCtrl>();
    setChildText(node(), "Text_rank", i18n("Trial_new_text_19") + " " + arena.getRankHtmlStr());
    // Read once, so that the subtitle, the button's title and the amount agree within one refresh.
    const bool isReady = arena.isStageReward();
    setChildText(node(), "Text_subTitle",
                 i18n(isReady ? "Trial_new_text_21" : "Trial_new_text_22"));
    receive_->setTitle(i18n(isReady ? "common_text_1146" : "common_text_204"));
    // The amount of a reward that is ready depends on the rank when it was earned, not on the
    // current rank.
    const Value waiting = arena.getStageRankReward().byId(arenaRead::scoreId());
    const double amount =
        isReady ? waiting.num() : arenaRead::getRankReward(arena.getCurRank())[2].num();
    const std::string icon = "#" + publicRead::getIcon(arenaRead::scoreId());
    reward_->setText(i18n("Trial_new_text_20") + " " +
                     VornDWrapReplaceTag({{"param", icon},
                                          {"name", "图片2"},
                                          {"width", 40},
                                          {"height", 40},
                                          {"custom", "Sprite"},
                                          {"offsety", 11}}) +
                     thousandsText(amount));
    item_->initData({{"itemID", arenaRead::scoreId()}, {"num", amount}});
  }

  // Claims the reward, plays the animation and closes the panel.
  Tab tabGetStageRank() {
    return {
        {"s1", [](Context& c) { c.call(tabRequest(arenaCtrl::reqGetStageRank), "s2", {"reply"}); }},
        {"s3",
         [this](Context& c) {
           const Table reply = c.v["reply"].table();
           // On an error the flow ends here. The panel stays open with its button enabled, and as
           // "claim" no longer runs, the next tap can try again.
           if (!(reply["err"] == gErrDef::Err_None)) return;
           flyIn(reply, item_->node().toWorldFromAnchor({0, 0}));
           // If the reward no longer counts as waiting, a tap during the delay would close the
           // panel at once and cut the animation short.
           receive_->setTouchEnabled(false);
           c.call(g_t::delay(kClosesAfter), "s4");
         }},
        {"s5", [this](Context&) { closePanel(); }}};
  }

  Handle<rewardEventItem> item_;
  Child<Text> reward_{this, "Text_reward"};
  Child<Text> left_{this, "Text_leftTime"};
  Child<Button> receive_{this, "Button_receive"};
};

VIEW_CLASS(arenaStageRankRewardView, .height = 960);
VIEW_SAMPLE(arenaStageRankRewardView, [] { return Args{}; });
// The claim is sent before the arguments are returned, because this phase is about the view after
// a claim.
VIEW_PHASE(arenaStageRankRewardView, taken, [] {
  module<arenaCtrl>().reqGetStageRank();
  return Args{};
});
