// The springs of life, which revive troops that fell in the war between kingdoms.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/game/city/revival/lifeSprings.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/revival/lifeWaterCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/scene/action.h"

namespace {

// Lets the player spend items to revive fallen troops, a step at a time or all at once, while the
// springs are open. The counts live in lifeWaterCtrl, and refresh() redraws the offers from it
// whenever a related message arrives. A tap runs revive(), which checks the state, the fallen
// troops and the items in that order, sends the order and locks both buttons. The reply message
// leads to revived(), which unlocks them, updates the bar and opens the list of troops; a failed
// request is handled in the order's own callback.
constexpr int kReviveSound = 11;
constexpr double kManyTroops = 10000, kLowScreen = 960;
constexpr Color kDim{200, 200, 200}, kWhite{255, 255, 255}, kShort{190, 30, 0},
    kEnough{255, 238, 187};

// The nodes for one of the two ways to revive troops: a step at a time, or all at once.
struct Way {
  // Names of nodes in the layout. Both ways have the same set, which lets refresh(), showWay() and
  // enable() treat them alike.
  const char *button, *icon, *title, *count, *notice, *row;
};
constexpr Way kStep{"Button_add", "Image_icon",  "Text_waterTitle",
                    "Text_count", "Text_notice", "Node_add_center"};
constexpr Way kAll{"Button_addAll", "Image_iconAll",  "Text_waterAllTitle",
                   "Text_allCount", "Text_allNotice", "Node_addAll_center"};

// Keeps no copy of the counts: redraws and taps read them from the controller, so a message
// handler needs no more than a call to refresh().
class lifeSpringsView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3459"));
    setChildText(node(), kStep.title, i18n("common_text_3459"));
    setChildText(node(), kAll.title, i18n("common_text_3462"));
    setChildText(node(), "Text_des_2", i18n("revive_text_02", {{"help", aidLimit()}}));
    for (const char* reward : {"Button_reward", "Button_reward2"}) {
      setChildText(node().at(reward), "Text_btn_tip", i18n("common_text_1146"));
      // Both reward buttons act alike, since showReward() swaps the second one for the
      // waiting-reward nodes. The test here is the time left, not isOpen().
      bindClick(node().at(reward), [] {
        if (springs().getOpenLefttime() > 0)
          openPanel("lifeSpringsLogView");
        else
          VornDShowMsgTip(i18n("revival_text_02"));
      });
    }
    bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_tree");
    // Draws an empty bar out of 100. While the springs are closed it stays like this, because
    // refresh() updates the bar only when they are open.
    showProgress(100, 0, 0);
    // Hidden at first; showReward(), called from refresh() below, brings them back if a reward is
    // waiting.
    for (const char* part : {"Node_2", "Sprite_numBg"}) node().at(part).setVisible(false);
    node().at("ef_f").setVisible(!VornDFIsRA());
    node().at("ef_f_arb").setVisible(VornDFIsRA());
    bindClick(node().at(kStep.button), [this] { revive(false); });
    bindClick(node().at(kAll.button), [this] { revive(true); });
    bindClick(node().at("Button_request"), [] {
      if (isOpen())
        openPanel("lifeSpringsRequestHelpView");
      else
        VornDShowMsgTip(i18n("common_text_4468"));
    });
    bindClick(node().at("Button_dead"),
              [] { openPanel("lifeSpringsDeadArmyInfoView")->initData({}); });
    bindClick(node().at("Button_list"), [] {
      if (module<allianceMgr>().hasJoinAlliance())
        openPanel("lifeSpringsHelpListView");
      else
        VornDShowMsgTip(i18n("common_text_067"));
    });
    bindClick(node().at("Button_help"), [] {
      userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::RESURGENCE_SPRINGS);
    });
    VorndCreateTimer(this, [this](double) { showTime(); });
    // Fills in the time at once, so that the label doesn't wait for the timer's first tick.
    showTime();
    VornDCreatAnimation("lifeSpringsView", &node());
    fitLowScreen();
    refresh();
    takeTurns(node().at("Text_des"));
    // The 4 is half of the 1 + 3 + 1 + 3 = 8 that one round of takeTurns() lasts, so the second
    // line moves in while the first moves out.
    VornDCallOnNextFrame(
        node(), [this] { takeTurns(node().at("Text_des_2")); }, 4);
    // The guide is told about this view only while troops can actually be revived here.
    if (!isOpen()) return;
    VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE",
                     {{"guideModule", gGuideModule::NEW_REVIVE_TREE}});
    VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                     {{"step", gGuideModuleStepCfg_zym::NEW_REVIVE_TREE}});
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SPRINGS_RESURGENCE_ARMY",
                    [this](const Table& reply) { revived(reply); });
    // Refreshes the numbers: troops that were revived with the alliance's help no longer count as
    // fallen.
    VornDAddMessages(this,
                     {"MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE",
                      "MESSAGE_SERVER_KINGDOMWAR_KINGDOMWAR_STATECHANGED",
                      "MESSAGE_SERVER_SPRINGS_ITEM_ADD", "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                      "MESSAGE_SPRINGS_HELP_RELIVE_ARMY_BACK", "MESSAGE_SPRINGS_HELP_PLAYER_INFO"},
                     [this](const Table&) { refresh(); });
  }

 private:
  static lifeWaterCtrl& springs() { return module<lifeWaterCtrl>(); }
  static bool isOpen() { return springs().getResurrectionState() == gLifeWaterActivityState::OPEN; }

  void showTime() {
    const double left = springs().getOpenLefttime();
    setChildText(node(), "Text_time",
                 left > 0 ? i18n("common_text_607", {{"time", VornDConvertSecondToString(left)}})
                          : i18n("common_text_699"));
  }

  void fitLowScreen() {
    // Lower screens get fixed heights for four nodes; from 960 up the layout's own positions stay.
    // The values are absolute, so running this again would change nothing.
    if (node().height() >= kLowScreen) return;
    node().at("Button_help").setY(790);
    node().at("Node_5").setY(720);
    node().at("Node_2").setY(647);
    node().at("Button_reward2").setY(644);
  }

  // Moves a line of text into its window and out again, in turn with the other line.
  static void takeTurns(Node& line) {
    // Each round starts with a jump to -30, below the window, then a move to 24, a pause, and a
    // move out to 90. Without the jump, the second round would come back down from 90 instead of
    // rising from below.
    line.run(repeatForever(sequence({[&line] { line.setY(-30); }, moveTo(1, {270, 24}), delay(3),
                                     moveTo(1, {270, 90}), delay(3)})));
  }

  // ---- soldiers who can be revived

  void refresh() {
    // The local name hides the method of the same name, even in its own initializer, so the call
    // needs this->. The same goes for isOpen below.
    lifeWaterCtrl& springs = this->springs();
    setChildText(node(), "Text_water", thousandsText(springs.getCurItemCount()));
    const bool isOpen = this->isOpen();
    setChildText(node(), "Text_notice_ex", i18n("common_text_3460", {{"h", springs.openHours}}));
    node().at("Text_notice_ex").setVisible(!isOpen);
    // Puts both ways into their dim basic look first. showWay() runs later and lights up what is
    // on offer, so the order can't be swapped.
    for (const Way* way : {&kStep, &kAll}) {
      node().at(way->notice).setVisible(isOpen);
      node().at<Button>(way->button).setBright(isOpen);
      VornDSetNodeGray(&node().at(way->icon), !isOpen);
      node().at<Text>(way->title).setTextColor(kDim);
      Text& count = node().at<Text>(way->count);
      count.setTextColor(kDim);
      if (!isOpen) count.setText("???");
    }
    showReward();
    if (isOpen) {
      showStep();
      const lifeWaterCtrl::Quick all = springs.getQuickResurrectionInfo();
      showWay(
          kAll, all.needGood,
          i18n("common_text_2618", {{"count", thousandsText(std::floor(all.resurrectionCount))}}));
      // After the player has revived troops, the bar is left to revived(). Otherwise a message
      // such as a changed item count could move it before the reply is shown.
      if (!hasRevived_) showProgress();
    }
    // Done after all the texts are set, since their lengths affect how the rows are centred.
    for (const Way* way : {&kStep, &kAll})
      VornDToCenter(&node().at(way->row), 0, VornDFIsRA(), true);
  }

  void showReward() {
    // A reward waits when the springs are open, deathRewards() is above zero and it hasn't been
    // received yet.
    const bool isWaiting = isOpen() && deathRewards() > 0 && !springs().getIsReceive();
    for (const char* part : {"Sprite_numBg", "Node_2"}) node().at(part).setVisible(isWaiting);
    node().at("Button_reward2").setVisible(!isWaiting);
  }

  void showStep() {
    lifeWaterCtrl& springs = this->springs();
    const double most = springs.getResurrectionMaxCanLive();
    const double base = springs.getResurrectionArmyBaseCount();
    // A step can't exceed what is left of the limit, nor the troops still fallen. With 1200.5 +
    // 500 rounded down to 1700, a limit of 5000 with 4000 revived, and 3000 still fallen, the step
    // is 1000.
    const double count = std::min({std::floor(springs.getNextResurrectionArmyCount() + base),
                                   most - springs.getResurrectionArmyCount(),
                                   std::min(springs.getUnResurrectionArmyCount(), most)});
    // Only above 10000 troops does the text also name the base number and the rate; at exactly
    // 10000 the short form is used.
    showWay(
        kStep, springs.getNeedNum(),
        count > kManyTroops
            ? i18n("common_text_2501", {{"count", thousandsText(count)},
                                        {"base", thousandsText(base)},
                                        {"army", percentText(springs.getResurrectionRate() * 100)}})
            : i18n("common_text_2618", {{"count", thousandsText(std::floor(count))}}));
  }

  void showWay(const Way& way, double need, const std::string& notice) {
    // Spent means that the limit of troops that can be revived has been reached. Then the notice
    // is replaced and the button disabled, and the early return below skips the colours of a
    // usable offer.
    const bool isSpent =
        springs().getResurrectionMaxCanLive() <= springs().getResurrectionArmyCount();
    setChildText(node(), way.notice, isSpent ? i18n("common_text_2504") : notice);
    Text& count = node().at<Text>(way.count);
    // A price of zero is shown as a text instead of the number 0.
    count.setText(need > 0 ? thousandsText(need) : i18n("common_text_049"));
    if (isSpent) {
      VornDSetNodeGray(&node().at(way.icon), true);
      return node().at<Button>(way.button).setEnabled(false);
    }
    // Owning exactly the price is enough, which matches the check in revive().
    const bool isEnough = springs().getCurItemCount() >= need;
    count.setTextColor(isEnough ? kEnough : kShort);
    outlinePrice(count, isEnough);
    node().at<Text>(way.title).setTextColor(kWhite);
  }

  void showProgress() {
    const double most = springs().getResurrectionMaxCanLive();
    const double revived = springs().getResurrectionArmyCount();
    // Without a limit the division below would be by zero, so the bar is drawn empty out of 100.
    if (most <= 0) return showProgress(100, 0, 0);
    showProgress(most, revived, springs().getTotalArmy() > 0 ? 100 * revived / most : 0);
  }
  void showProgress(double most, double revived, double percent) {
    bar_->setProgressDate({most, revived});
    // Rounds down to one decimal, so that 100% never shows too early: 99.96 becomes 99.9.
    bar_->setProgressText(leftToRight(VornDAddPercentSign(std::floor(percent * 10) / 10)));
  }

  // ---- reviving

  void enable(bool isOn) {
    // Sets whether the buttons can be used, whereas refresh() itself sets their brightness; a
    // redraw therefore doesn't unlock buttons while an order is under way.
    for (const Way* way : {&kStep, &kAll}) node().at<Button>(way->button).setEnabled(isOn);
  }

  void revive(bool isAll) {
    lifeWaterCtrl& springs = this->springs();
    // The buttons are merely dimmed while the springs are closed, so the tap itself has to be
    // turned down, with the opening hours as the reason.
    if (!isOpen()) {
      VornDShowMsgTip(i18n("common_text_3460", {{"h", springs.openHours}}), "#btn_life_water.png");
      return;
    }
    if (springs.getDeadArmy().isEmpty())
      return void(VornDShowMsgBox(i18n("common_text_2504"), i18n("common_text_204")));
    const double need = isAll ? springs.getQuickResurrectionInfo().needGood : springs.getNeedNum();
    const double owned = springs.getCurItemCount();
    if (owned < need) {
      // Names the missing amount: with a price of 30 and 12 owned it says 18. Confirming opens the
      // offers to buy more.
      VornDShowMsgBox(i18n("life_spring_tip_1", {{"count", need - owned}}), i18n("common_text_054"),
                      {}, onYes([] {
                        VornDShowRechargeGiftViewV3(
                            gRechargeEntranceEnumV3::ROAD46,
                            {{"giftIdList", rechargeRead::getAutoSpringChargeIdListByType(
                                                gAutoSpringGiftType::KingWar)}});
                      }));
      return;
    }
    // Set before the order is sent, so that no refresh during the wait moves the bar.
    hasRevived_ = true;
    (isAll ? springs.reqQuickResurrection() : springs.reqResurrection())
        .then(own([this](const Answer& answer) {
          // Success needs nothing here, because the troops arrive by message in revived(). After a
          // failure the flag is cleared first, so that refresh() draws the bar again.
          if (answer.isDone()) return;
          hasRevived_ = false;
          enable(true);
          refresh();
        }));
    // Stops a second order while this one is open; revived() or the failure branch above unlocks
    // the buttons.
    enable(false);
    VornDShowLoading();
    VornDPlaySound(soundFileRead::getInnerControlSound(kReviveSound));
  }

  // Shows the troops that were revived. After a refusal, the player can use the buttons again.
  void revived(const Table& reply) {
    VornDCloseLoading();
    // Unlocking comes before refresh(), because showWay() may have to disable the buttons again
    // when the limit is reached.
    enable(true);
    refresh();
    const Value error = reply["err"];
    // Either no err at all or Err_None counts as success. A refusal ends here, with the bar
    // unchanged and no list opened.
    if (!error.isNothing() && !(error == gErrDef::Err_None)) return;
    // Needs its own call, since refresh() skips the bar once hasRevived_ is set.
    showProgress();
    if (bar_->getProgress() >= 100) enable(false);
    openPanel("resurgenceArmyInfoView", {reply["redata"]});
  }

  Handle<commonProgressBar> bar_;
  // The player has revived troops; from then on only answers update the progress.
  bool hasRevived_ = false;
};
VIEW_CLASS(lifeSpringsView);
VIEW_SAMPLE(lifeSpringsView, [] { return Args{}; });
// Moves the number that can still be revived from dead to wait: with a limit of 5000 and 3000
// revived, dead falls by 2000 and wait grows by 2000, so their sum stays the same.
VIEW_PHASE(lifeSpringsView, spent, [] {
  const lifeWaterCtrl& springs = module<lifeWaterCtrl>();
  const double left = springs.getResurrectionMaxCanLive() - springs.getResurrectionArmyCount();
  FallenArmy army = springs.getResurrectionHistory()[1];
  army.dead(army.dead() - left);
  army.wait(army.wait() + left);
  return Args{};
});
VIEW_PHASE(lifeSpringsView, closed, [] {
  module<lifeWaterCtrl>().setState(gLifeWaterActivityState::CLOSE);
  return Args{};
});

}  // namespace
