// The older way to revive fallen troops: a step at a time, or all that can be revived. The result
// is shown after a while, or immediately when the player taps again.
#include <algorithm>
#include <cmath>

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
#include "app/common/rules/chance.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/revival/resurrectionCtrl.h"
#include "engine/scene/action.h"

namespace {

// Revives fallen troops for items and holds the result back until a short wait is over. revive()
// sends the order and starts a timer of WAIT_TIME; answered() collects the troops in revived_. The
// result is then shown by a tap on stop_, by waited() when the time is up, or straight from
// answered() if the answer came late. showResult() updates the numbers and the bar, opens the list
// and finally unlocks the buttons. isRun_ blocks new orders meanwhile, isPending_ holds the bar
// still, and giveUp() clears both after a refusal.
constexpr int kReviveItem = 301301, kReviveSound = 11;
constexpr double WAIT_TIME = 3;
constexpr double kToResult = 0.4, kToList = 0.2, kToButtons = 1;
constexpr double kStarSeconds = 5, kStarStep = 50;
constexpr int kStarSteps = 5;
constexpr Color kShort{190, 30, 0}, kEnough{255, 238, 187};
// The tree shrinks by as much as the screen falls short of 1136. At 1006 that is 130, and 762 -
// 130 = 632 is the least height.
constexpr double kDesignHeight = 1136, kTreeHeight = 762, kLeastTree = 632;

class resurgenceTreeView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2499"));
    setChildText(node(), "Text_waterTitle", i18n("server_war_title_03"));
    setChildText(node(), "Text_waterAllTitle", i18n("server_war_title_04"));
    bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_tree");
    bar_->setProgressDate({100, 0});
    bar_->setProgressText(leftToRight(VornDAddPercentSign(0)));
    glow_ = VornDCreatAnimation("lifeSpringsViewEffectJindu").node;
    node().at("Node_bar").addChild(glow_);
    stop_->setVisible(false);
    // Touches also reach what lies underneath, so the tap that ends the wait can hit other buttons
    // too. Button_help therefore checks isRun_ itself.
    stop_->setSwallowsTouches(false);
    bindClick(*stop_, [this] {
      if (isRun_) showResult();
    });
    bindClick(node().at("Button_help"), [this] {
      if (!isRun_) userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::RESURGENCE_TREE);
    });
    bindClick(node().at("Button_dead"), [] { openPanel("resurgenceDeadArmyInfoView"); });
    bindClick(*add_, [this] { revive(false); });
    bindClick(*addAll_, [this] { revive(true); });
    fitTree();
    refresh();
    VorndCreateTimer(this, [this](double) { showTime(); });
    showTime();
    VornDCreatAnimation("lifeSpringsView", &node());
    node().at("Top_Node2").addChild(VornDCreatAnimation("lifeSpringsViewEffectBtn").node);
    VornDCreateTimerEx(
        this, [this](double) { showStar(); }, kStarSeconds);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_RESURGENCE_ARMY",
                    [this](const Table& reply) { answered(reply); });
    VornDAddMessage(this, "MESSAGE_RESURGENCE_TREE_STATE_CHANGE",
                    [this](const Table&) { refresh(); });
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table&) {
      // During a run the new item count is held back; showResult() refreshes it together with the
      // rest.
      if (!isRun_) refresh();
    });
  }

 private:
  static resurrectionCtrl& revival() { return module<resurrectionCtrl>(); }
  static double itemCount() { return module<backpackCtrl>().getItemCount(kReviveItem); }

  void enable(bool isOn) {
    for (Button* button : {&*add_, &*addAll_}) button->setEnabled(isOn);
  }

  // Moves the tree relative to where it stands, so this may run only once per view.
  void fitTree() {
    Node& tree = node().at("Node_tree");
    const double height = node().height();
    if (height >= kDesignHeight) {
      // Taller screens lift the tree by the extra height, up to 35: 1150 gives 14, and 1300 gives
      // 35.
      tree.setY(tree.y() + std::min(height - kDesignHeight, 35.0));
    } else if (height >= 1006) {
      // At a height of 1080, 56 are missing, and the scale is 706 / 762, about 0.93.
      tree.setScale((kTreeHeight - (kDesignHeight - height)) / kTreeHeight);
    } else {
      // The same scale, about 0.83, that the branch above reaches at 1006, so there is no jump
      // between them. Below 916 the tree also moves down by what is missing, and a placed advert
      // lowers it by another 100.
      tree.setScale(kLeastTree / kTreeHeight);
      if (height < 916) tree.setY(tree.y() - (916 - height));
      if (isADShow.type == ScreenAdvert::Placed) tree.setY(tree.y() - 100);
    }
  }

  void showTime() {
    const double left = revival().getOpenLefttime();
    setChildText(node(), "Text_time",
                 left > 0 ? i18n("common_text_607", {{"time", VornDConvertSecondToString(left)}})
                          : i18n("common_text_699"));
  }

  void showStar() {
    Node& sky = node().at("Top_Node_star");
    // Takes away the previous star, so that they don't pile up with each tick.
    sky.removeAllChildren();
    Node* star = sky.add(VornDCreatAnimation("lifeSpringsViewEffectStar", nullptr, false).node);
    // Picks one of a few heights 50 apart; a draw of 3 puts the star at 150.
    star->setY(kStarStep * VornDGetRandNum(1, 1, kStarSteps)[0]);
  }

  // ---- soldiers who can be revived

  void refresh() {
    showOffers();
    for (const char* row : {"Node_add_center", "Node_addAll_center"})
      VornDToCenter(&node().at(row), 4, VornDFIsRA(), true);
  }

  void showOffers() {
    resurrectionCtrl& revival = this->revival();
    // Kept for revive(), so a tap is judged by the state that was last drawn.
    state_ = revival.getResurrectionState();
    setChildText(node(), "Text_water", thousandsText(itemCount()));
    const double most = revival.getResurrectionMaxCanLive();
    const double revived = revival.getResurrectionArmyCount();
    // Applies only while open; when closed, the icons keep their colours and the notices give the
    // opening hours instead.
    const bool isSpent = state_ == gResurrectionActivityState::OPEN && most <= revived;
    for (const char* icon : {"Image_icon", "Image_iconAll"})
      VornDSetNodeGray(&node().at(icon), isSpent);
    // Leaves before the costs and curPro_ are worked out, so the bar keeps its last value.
    if (state_ != gResurrectionActivityState::OPEN) {
      for (const char* notice : {"Text_notice", "Text_allNotice"})
        setChildText(node(), notice, i18n("common_text_2503", {{"h", revival.openHours}}));
      for (const char* cost : {"Text_count", "Text_allCount"}) setChildText(node(), cost, "???");
      return;
    }
    for (Button* button : {&*add_, &*addAll_}) button->setBright(true);
    const resurrectionCtrl::Quick all = revival.getQuickResurrectionInfo();
    if (isSpent) {
      for (const char* notice : {"Text_notice", "Text_allNotice"})
        setChildText(node(), notice, i18n("common_text_2504"));
      // Nothing in this method enables the buttons again. That is left to giveUp() and
      // showResult(), so a redraw in the middle of a run can't unlock them.
      enable(false);
    } else {
      const double base = revival.getResurrectionArmyBaseCount();
      const double next = std::floor(revival.getNextResurrectionArmyCount() + base);
      // Fewer troops may be left than a step revives.
      const double left = std::floor(revival.getStepCount());
      // With a step of 1700 but only 900 left, the short text names 900. If 1700 or more are left,
      // the long text names the step with its base and rate.
      setChildText(node(), "Text_notice",
                   left < next
                       ? i18n("common_text_2618", {{"count", thousandsText(left)}})
                       : i18n("common_text_2501",
                              {{"count", thousandsText(next)},
                               {"base", thousandsText(base)},
                               {"army", percentText(revival.getResurrectionRate() * 100)}}));
      setChildText(
          node(), "Text_allNotice",
          i18n("common_text_2618", {{"count", thousandsText(std::floor(all.resurrectionCount))}}));
    }
    showCost("Text_count", revival.getResurrectionNeedItem()[1]["count"].num());
    showCost("Text_allCount", all.needGood);
    // With 1250 revived out of 5000 this is 25; without an army or a limit it is 0, which also
    // avoids dividing by zero.
    curPro_ = revival.getTotalArmy() > 0 && most > 0 ? 100 * revived / most : 0;
    // During a run only the drawing is held back. curPro_ is already up to date when showResult()
    // draws it.
    if (!isPending_) showProgress();
  }

  void showCost(const char* name, double cost) {
    Text& label = node().at<Text>(name);
    label.setText(thousandsText(cost));
    // Having exactly the cost counts as enough, as in revive().
    label.setTextColor(itemCount() < cost ? kShort : kEnough);
    outlinePrice(label, itemCount() >= cost);
  }

  void showProgress() {
    bar_->setProgressDate(
        {revival().getResurrectionMaxCanLive(), revival().getResurrectionArmyCount()});
    // Cut to one decimal, not rounded up, so 99.96 reads 99.9.
    bar_->setProgressText(leftToRight(VornDAddPercentSign(std::floor(curPro_ * 10) / 10)));
    // Measured from the bar's middle: 0% gives -316, 50% gives 0 and 100% gives 316. side mirrors
    // the position for right-to-left layouts.
    const double side = VornDFIsRA() ? -1 : 1, edge = 6.32 * curPro_ - 316;
    Node& fill = node().at("Sprite_FLIP_BarBg");
    fill.setAnchor(1, 0.5);  // anchored at the bar's end, because the picture is mirrored in Arabic
    fill.setX(side * edge);
    fill.setSize(6.27 * curPro_, fill.height());
    // Sits 5 inside the end of the fill, at 311 for a full bar.
    glow_->setX(side * (edge - 5));
  }

  // ---- reviving

  void revive(bool isAll) {
    if (isRun_) return;
    if (state_ != gResurrectionActivityState::OPEN) {
      VornDShowMsgTip(i18n("common_text_2503", {{"h", revival().openHours}}),
                      "#btn_rechareactivity_27.png");
      return;
    }
    if (revival().getDeadArmy().isEmpty())
      return void(VornDShowMsgBox(i18n("common_text_2504"), i18n("common_text_204")));
    // Taken from the same two sources as the prices on the buttons, so the check agrees with what
    // is shown.
    const double cost = isAll ? revival().getQuickResurrectionInfo().needGood
                              : revival().getResurrectionNeedItem()[1]["count"].num();
    if (itemCount() < cost) {
      VornDShowMsgBox(
          i18n("common_text_2512"), i18n("common_text_477"), {}, onYes([] {
            VornDShowRechargeGiftViewV3(
                gRechargeEntranceEnumV3::ROAD47,
                {{"giftIdList", Table::list({70523, 70524, 70525, 70526, 70527, 70528})}});
          }));
      return;
    }
    // Both are set before the order goes out, so that messages arriving meanwhile neither move the
    // bar nor allow a second order.
    isRun_ = isPending_ = true;
    // The last run may have ended early, by a tap or a refusal, with its timer still going. That
    // timer would cut the new wait short.
    if (wait_) VornDManagerRemoveTimer(this, wait_);
    wait_ = VornDCreateDelayTimer(
        this, [this] { waited(); }, WAIT_TIME);
    enable(false);
    VornDPlaySound(soundFileRead::getInnerControlSound(kReviveSound));
    // The animation of the previous order is removed before a new one is added.
    if (click_) click_->removeFromParent();
    click_ = VornDCreatAnimation("lifeSpringsViewEffectDianji", nullptr, false).node;
    node().at("Top_Node2").addChild(click_, 1);
    const Request order = isAll ? revival().reqQuickResurrection() : revival().reqResurrection();
    order.then(own([this](const Answer& answer) {
      // Success needs no step here, because the troops come with MESSAGE_RESURGENCE_ARMY to
      // answered().
      if (!answer.isDone()) giveUp();
    }));
  }

  void waited() {
    // The timer has fired, so revive() must not try to remove it.
    wait_ = 0;
    // Nothing is left to do if the order was given up or the player has already tapped to see the
    // result.
    if (!isRun_ || showing_) return;
    // Without an answer yet, only isRun_ is cleared. The buttons stay locked and the bar stays
    // still, and answered() will then show the result as soon as it arrives.
    revived_.isEmpty() ? void(isRun_ = false) : showResult();
  }

  // After a refused or lost order the player can try again.
  void giveUp() {
    isRun_ = isPending_ = false;
    // Comes before refresh(), which may need to disable the buttons again when the limit is
    // reached.
    enable(true);
    refresh();
  }

  void answered(const Table& reply) {
    const Value error = reply["err"];
    if (!error.isNothing() && !(error == gErrDef::Err_None)) return giveUp();
    // Added to what is already there, so that answers arriving before the list opens end up in one
    // list.
    for (const Value& army : reply["redata"].table().values()) revived_.push(army);
    // While the wait is still on, the answer merely makes the stop area tappable. If the wait is
    // over, or a result is already being shown, showResult() starts or restarts.
    isRun_ && !showing_ ? stop_->setVisible(true) : showResult();
  }

  // Shows the progress, and then opens the list of revived troops. If another answer arrives before
  // the list has opened, starts again with both.
  void showResult() {
    stop_->setVisible(false);
    // waited() may have cleared this; it is set again so that no order starts before the list has
    // opened.
    isRun_ = true;
    // Cancels a sequence already under way, which would otherwise open a list of its own.
    node().stopAction(showing_);
    // The numbers change after 0.4, the list opens at 0.6, and the buttons return at 1.6, unless
    // the bar is full by then.
    showing_ =
        node().run(sequence({delay(kToResult),
                             [this] {
                               // refresh() works out curPro_ but leaves the bar alone while
                               // isPending_ is set, hence the separate showProgress() before the
                               // flag is cleared.
                               refresh();
                               showProgress();
                               isPending_ = false;
                             },
                             delay(kToList),
                             [this] {
                               showing_ = 0;
                               openPanel("resurgenceArmyInfoView", {revived_});
                               // Emptied after the list has been given the troops, or the next
                               // result would show them again.
                               revived_ = {};
                               isRun_ = false;
                             },
                             delay(kToButtons), [this] { enable(bar_->getProgress() < 100); }}));
  }

  Child<Button> add_{this, "Button_add"}, addAll_{this, "Button_addAll"};
  Child<Node> stop_{this, "Top_Size_Button_stop"};
  Handle<commonProgressBar> bar_;
  Ref<Node> glow_, click_;
  // Starts closed, so an order is refused until the first refresh() has read the real state.
  int state_ = gResurrectionActivityState::CLOSE;
  bool isRun_ = false;      // an answer is awaited, or hasn't been shown yet
  bool isPending_ = false;  // the progress isn't updated until the answer is shown
  double curPro_ = 0;
  // 0 means that no wait is running.
  TimerId wait_ = 0;
  int showing_ = 0;  // the action that shows an answer, until the list opens
  // Troops from answers that the list hasn't shown yet; waited() takes an empty table to mean that
  // no answer has come.
  Table revived_;
};
VIEW_CLASS(resurgenceTreeView);
VIEW_SAMPLE(resurgenceTreeView, [] { return Args{}; });
VIEW_PHASE(resurgenceTreeView, closed, [] {
  module<resurrectionCtrl>().setState(gResurrectionActivityState::CLOSE);
  return Args{};
});

}  // namespace
