/*
 * Runs the screen with one quest page and two rankings behind three tabs. The quest page is
 * created once and then shown or hidden, while a ranking is created at each tap on its tab and
 * removed when another tab is chosen. nodeRank refers to the open ranking and is empty while the
 * quests show. initData can run at any time to bring locks, red point and time up to date, and it
 * returns to the quests if the rankings have become locked.
 */
#include "app/game/alliance/mobilization/allianceTaskMainView.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/redPoints.h"
#include "app/game/alliance/mobilization/allianceRankView.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/playerMobilizationCtrl.h"

VIEW_CLASS(allianceTaskMainView);
VIEW_SAMPLE(allianceTaskMainView, [] { return Args{}; });
VIEW_PHASE(allianceTaskMainView, preparing, [] {
  module<playerMobilizationCtrl>().setState(gMobilizationActivityStatus::ACTIVITY_PREPAREING);
  return Args{};
});
VIEW_PHASE(allianceTaskMainView, settlement, [] {
  module<playerMobilizationCtrl>().setState(gMobilizationActivityStatus::ACTIVITY_CALCULATE);
  return Args{};
});
VIEW_PHASE(allianceTaskMainView, joinedLate, [] {
  module<playerMobilizationCtrl>().setPlayerStatus(
      gMobilizationAliStatus::STATUS_NOT_JOIN_WHEN_START);
  return Args{};
});

namespace {

constexpr Color kChosen{42, 26, 0}, kOther{182, 162, 153}, kLocked{140, 140, 140};

// Whether the rankings are locked: for everybody during the preparation, and after it for players
// who take part for another alliance or for none.
bool isRankingLocked() {
  using namespace gMobilizationAliStatus;
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  if (mobilization.getActivityStatus().status() ==
          gMobilizationActivityStatus::ACTIVITY_PREPAREING ||
      !module<allianceMgr>().hasJoinAlliance())
    return true;
  switch (mobilization.getUserMobiAliStatus()) {
    case STATUS_ALLIANCE_UNORGANIZED:
    case STATUS_NOT_ORIGIN_ALLIANCE:
    case STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI:
    case STATUS_NOT_JOIN_WHEN_START:
      return true;
    default:
      return false;
  }
}

}  // namespace

void allianceTaskMainView::ctor(const Args&) {
  // Runs before anything else is set up, so an edition that overrides it can prepare the layout
  // that the following lines work on.
  initUI();
  showTitle(*this, i18n("activity_name_9001004"));
  // The tag carries the type of ranking, which onRankEvent hands to the new view. One handler can
  // thus serve both tabs.
  playerRank_->setTag(gMobilizationRankType::PLAYER);
  allianceRank_->setTag(gMobilizationRankType::ALLIANCE);
  for (Button* tab : {playerRank_.get(), allianceRank_.get()})
    bindClick(*tab, [this, tab] { onRankEvent(*tab); });
  bindClick(*quest_, [this] { btnQuestCallback(); });
  bindClick(node().at("btn_help_tip"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::ALLIANCE_MOBILIZATION);
  });
  nodeQuest = VornDCreatePanel("allianceTaskQuest");
  nodeQuest->node().setAnchor(0, 0);
  nodeQuest->node().setPosition(0, 0);
  content_->addChild(nodeQuest.node());
  node().every(1, [this](double) { updateTime(); });
  // Comes last because it may show nodeQuest, which has to exist by then.
  initData(Args());
}

void allianceTaskMainView::onMessageListener() {
  VornDAddMessages(
      this,
      {"MESSAGE_ALLIANCE_TASK_UPDATE_UPDATAEVENT", "MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH"},
      [this](const Table&) { setNodeRed(); });
  // Joining an alliance or a change of the event can lock or unlock the rankings, so everything is
  // worked out again.
  VornDAddMessages(
      this, {"MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH", "MESSAGE_ALLIANCE_JOIN_FRESH"},
      [this](const Table&) { initData(Args()); });
}

void allianceTaskMainView::initData(const Args&) {
  const bool isLocked = isRankingLocked();
  for (const char* lock : {"rankLock", "rankAllianceLock"}) node().at(lock).setVisible(isLocked);
  // Has to precede the loop below. It closes an open ranking and clears nodeRank, so the loop
  // skips no tab, and it hides the img_sel pictures that the loop then uses to show the lock.
  if (isLocked) {
    nodeQuest->node().setVisible(true);
    refreshBtnState(*quest_);
  }
  for (Button* tab : {playerRank_.get(), allianceRank_.get()}) {
    // refreshBtnState disables the chosen tab, and here a tab that is not bright is taken for the
    // one of the open ranking. Going on would give it the colour and picture of a tab not chosen.
    if (nodeRank && !tab->isBright()) continue;  // the tab of the open ranking stays as it is
    tab->setTouchEnabled(!isLocked);
    tab->at("img_sel").showFrame(isLocked ? "zym_lianmengzongdongyuan_btn_qh_2.png"
                                          : "zym_common_btn_qh_2.png");
    // The picture that normally marks the chosen tab doubles as the lock's background, hence it is
    // visible on a locked tab and hidden on an open one.
    tab->at("img_sel").setVisible(isLocked);
    tab->at<Text>("text_tab").setTextColor(isLocked ? kLocked : kOther);
  }
  offsetLockLabel(!isLocked);
  setNodeRed();
  updateTime();
}

void allianceTaskMainView::updateTime() {
  const auto end = module<playerMobilizationCtrl>().getActivityStatus().calculatetime();
  // Without an end time the text shows a remainder of 0.
  setChildText(node(), "text_time", VornDConvertSecondToString(end ? end->getRemainTime() : 0));
}

void allianceTaskMainView::setNodeRed() {
  const auto [isThere, count] = module<playerMobilizationCtrl>().getReceiveStatusAndNum();
  VornDShowRedPoint(node().at("Node_red_reward"), isThere ? count : 0);
}

// ---- the tabs

void allianceTaskMainView::btnQuestCallback() {
  nodeQuest->node().setVisible(true);
  refreshBtnState(*quest_);
}

void allianceTaskMainView::onRankEvent(Button& tab) {
  // Asked again at the tap, because the tab's touch state dates from the last initData. Without an
  // alliance the player gets a tip and the present tab stays.
  if (!module<allianceMgr>().hasJoinAlliance())
    return void(VornDShowMsgTip(i18n("common_text_3692")));
  // Must run before the new ranking is stored in nodeRank, because it removes whatever ranking
  // nodeRank refers to.
  refreshBtnState(tab);
  auto ranking = createView<allianceRankView>();
  ranking->setCurType(tab.tag());
  ranking->node().setAnchor(0, 0);
  ranking->node().setPosition(0, 0);
  content_->addChild(ranking.node());
  nodeRank = ranking;
  nodeQuest->node().setVisible(false);
}

// Marks the chosen tab, and removes the ranking that was open.
void allianceTaskMainView::refreshBtnState(const Button& chosen) {
  if (nodeRank) nodeRank->node().removeFromParent();
  // Cleared along with the removal, so that initData and the next change of tab do not take the
  // removed view for an open one.
  nodeRank = {};
  for (Button* tab : {quest_.get(), playerRank_.get(), allianceRank_.get()}) {
    const bool isChosen = tab == &chosen;
    // Disabling the chosen tab prevents a second tap from building the same ranking again.
    tab->setEnabled(!isChosen);
    tab->at("img_sel").setVisible(isChosen);
    tab->at<Text>("text_tab").setTextColor(isChosen ? kChosen : kOther);
  }
}
