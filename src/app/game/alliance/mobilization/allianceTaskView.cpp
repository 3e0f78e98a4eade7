/*
 * Shows the mobilization's board: the alliance's score and league, the tasks, and a log that can
 * take the tasks' place. What appears depends on the activity's status, stored by init(), and on
 * the player's own status, which is asked for when needed. updateView() hides the parts and then
 * shows those that fit. Messages later run init() again when a state changes, or just refresh the
 * score, the tasks or the log line. The tasks are copied from the controller to itemsData, from
 * which the paged list fills its cells.
 */
#include "app/game/alliance/mobilization/allianceTaskView.h"

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/alliance/mobilization/allianceTaskItem.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/scene/action.h"

using namespace gMobilizationActivityStatus;
using namespace gMobilizationAliStatus;

VIEW_CLASS(allianceTaskView);
VIEW_SAMPLE(allianceTaskView, [] { return Args{}; });
VIEW_PHASE(allianceTaskView, done, [] {
  ownTaskSample(gMobilizationTaskStatus::TASK_STATUS_COMPLETE);
  return Args{};
});
VIEW_PHASE(allianceTaskView, preparing, [] {
  module<playerMobilizationCtrl>().setState(ACTIVITY_PREPAREING);
  return Args{};
});
VIEW_PHASE(allianceTaskView, otherAlliance, [] {
  module<playerMobilizationCtrl>().setPlayerStatus(STATUS_NOT_ORIGIN_ALLIANCE);
  return Args{};
});
VIEW_PHASE(allianceTaskView, unorganized, [] {
  module<playerMobilizationCtrl>().setPlayerStatus(STATUS_ALLIANCE_UNORGANIZED);
  return Args{};
});

namespace {

constexpr double kMiddle = 320;
constexpr double kTipWidth = 570;
constexpr int kLeastMembers = 25;
constexpr double kSlide = 0.3;
constexpr int kSlideAction = 1;
constexpr double kCellWidth = 205, kCellHeight = 240;
constexpr int kColumns = 3;
constexpr double kBelowCells = 80;
constexpr double kLeft = 8, kRightToLeft = 10;  // the margin beside the first column
constexpr double kAboveEvents = 322;            // from the screen's top to the tasks
constexpr double kLogItem = 20;
constexpr Color kYellow{255, 226, 0}, kWhite{255, 255, 255};

playerMobilizationCtrl& mobilization() { return module<playerMobilizationCtrl>(); }

// The time is left empty if the activity has no preparation time.
std::string startText() {
  const auto start = mobilization().getActivityStatus().preparetime();
  return i18n("common_text_3556",
              {{"time", start ? VornDConvertTimeToDateForAr(start->getFinishTime()) : ""}});
}

}  // namespace

void allianceTaskView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("mail_text_417"));
  score_->setText(i18n("common_text_3150", {{"num", 0}}));

  bindClick(*add_, [this] { buyTimes(); });
  bindClick(node().at("btn_award"), [this] { onClick_btn_award(); });
  bindClick(*rank_, [] { openPanel("allianceTaskRankingsView"); });
  bindClick(node().at("btn_help_tip"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::ALLIANCE_MOBILIZATION);
  });
  bindClick(*join_, [] {
    VornDSendMessage("MESSAGE_CHAT_OPEN_UI_ALLIANCE", {{"info", "From AllianceTask"}});
  });
  bindClick(node().at("log_bg2"), [this] {
    showLogs();
    hideEvents();
  });
  bindClick(*league_, [] { openPanel("commonInstruction"); });

  // The task area takes what is left below the top block. It gets its height before the list is
  // created inside it, and showEvents() later uses the same height as its position.
  events_->setSize({events_->width(), node().at("Top_Info_Node").y() - kAboveEvents});
  tasks_ = createView<pagedList>(events_.get());
  // In right-to-left layouts the margin is between the first column and the right edge.
  const double left =
      VornDFIsRA() ? events_->width() - kColumns * kCellWidth - kRightToLeft : kLeft;
  tasks_->init(
      {.row = {kCellWidth, kCellHeight}, .columns = kColumns, .left = left, .foot = kBelowCells},
      [](int) { return createView<allianceTaskItem>().node(); },
      [this](int index, Node& row) { row.as<allianceTaskItem>().init(itemsData[index]); });
  logs_ = VornDGetExtendChildFromCCSByName(&node(), "CCS_allianceTaskLogScrollView_node",
                                           {.isFitted = true})
              .as<basePanel>();
  // This comes after the list and the log are created, because hideCommon() uses logs_ and
  // showNormal() fills tasks_.
  init();
  VornDCreateFireEffectNode(&node().at("frame_bl_lace"), &node().at("frame_br_lace"));
}

void allianceTaskView::onMessageListener() {
  // Registers a method that needs nothing from the message's content, since it reads the current
  // state from the controller.
  auto hear = [this](MessageName name, void (allianceTaskView::*react)()) {
    VornDAddMessage(this, name, [this, react](const Table&) { (this->*react)(); });
  };
  hear("MESSAGE_ALLIANCE_NEW_TASK_LOG", &allianceTaskView::updateOneLog);
  // A changed state or a newly joined alliance can change which parts are visible, so the whole
  // board is set up again.
  hear("MESSAGE_ALLIANCE_TASK_UPDATE_STATE", &allianceTaskView::init);
  hear("MESSAGE_ALLIANCE_JOIN_FRESH", &allianceTaskView::init);
  hear("MESSAGE_ALLIANCE_TASK_UPDATE_SCORE", &allianceTaskView::updateScore);
  hear("MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS", &allianceTaskView::sMsgUpdateEvents);
  // The player may have gained or lost the right to delete tasks.
  hear("MESSAGE_ALLIACNE_MEMBER_UPDATE", &allianceTaskView::sMsgUpdateEvents);
  // Reverses the tap on the log: the log closes and the tasks slide back in.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_HIDE_LOGS", [this](const Table&) {
    hideLogs();
    showEvents();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_ADD_TIME_BACK",
                  [this](const Table& m) { sMsgAddTimeBack(m["err"]); });
  // The answer just ends the waiting here. The tasks are read again when the message about updated
  // events arrives.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_DELETE_BACK",
                  [](const Table&) { VornDCloseLoading(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_ADD_SCORE_ANIM",
                  [this](const Table& m) { sMsgAddScore(m["score"].num()); });
  // Both messages mean that tasks are over, so all panels are closed, including those opened from
  // this board.
  for (MessageName end : {MessageName("MESSAGE_ALLIANCE_TASK_ENTER_CALCULATE"),
                          MessageName("MESSAGE_ALLIANCE_TASK_ACTIVITY_CLOSE")})
    VornDAddMessage(this, end, [](const Table&) { VornDRemoveAllPanelFromManager(); });
}

void allianceTaskView::init() {
  // The status is kept until the next init(). The countdown and the award button go by this copy,
  // so they agree with what the board shows.
  status = mobilization().getActivityStatus().status();
  updateView();
}

void allianceTaskView::updateView() {
  // Hiding first lets each branch name just the parts it needs, and removes what an earlier status
  // had shown. With a status that is neither preparing nor open, the parts stay hidden.
  hideCommon();
  if (status == ACTIVITY_PREPAREING) showPreparation();
  if (status == ACTIVITY_OPEN) showOpen();
  // The label's height depends on its text, so this follows the branches that set it.
  VornDGetAutoHeightLabel(*tip_, kTipWidth);
}

void allianceTaskView::hideCommon() {
  for (Node* part :
       std::initializer_list<Node*>{&*join_, &*events_, &logs_->node(), &*counts_, &*bottom_,
                                    &*tip_, &*badge_, &*rank_, &*log_, &*remaining_})
    part->setVisible(false);
  // Clears the progress as well, because the branches that don't call updateScore() would leave
  // old values on the bar.
  bar_->setPercent(0);
  percent_->setText("");
}

// ---- what the board shows, by the status of the activity and of the player

void allianceTaskView::showPreparation() {
  score_->setText(i18n("common_text_3150", {{"num", 0}}));
  league_->showFrame(mobilizationltCtrl::getMobilizationIconByLv(1));
  level_->setText("1");
  tip_->setVisible(true);
  tip_->setText(startText());
  remaining_->setVisible(true);
  beginTime();
}

// Says why the player can't take part. It is empty for a status without an explanation, the normal
// one included, and onClick_btn_award() then shows nothing.
std::string allianceTaskView::userTip() const {
  switch (mobilization().getUserMobiAliStatus()) {
    case STATUS_NOT_CASTLE_NOTENOUGH:
      return i18n("common_text_3587");
    case STATUS_ALLIANCE_UNORGANIZED:
      return i18n("common_text_3558", {{"num", kLeastMembers}});
    case STATUS_NOT_ORIGIN_ALLIANCE:
    case STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI:
      return i18n("common_text_3559", {{"abbr", originAllianceName()}});
    case STATUS_NOT_JOIN_WHEN_START:
      return i18n("common_text_3557");
    default:
      return "";
  }
}

void allianceTaskView::showOpen() {
  const int user = mobilization().getUserMobiAliStatus();
  if (user == STATUS_NORMAL) return showNormal();
  tip_->setVisible(true);
  tip_->setText(userTip());
  // Joining is offered just to players who have no alliance now. Someone who joined one after the
  // start sees the explanation alone.
  if (user == STATUS_NOT_JOIN_WHEN_START)
    join_->setVisible(!module<allianceMgr>().hasJoinAlliance());
  // The alliance may be active even if this player can't take part, so its score is still shown.
  showCurrentAlliance();
}

void allianceTaskView::showNormal() {
  showCurrentAlliance();
  beginTime();
  // The tasks are loaded before the area slides in, so it doesn't arrive with old cells.
  sMsgUpdateEvents();
  showEvents();
  updateOneLog();
}

void allianceTaskView::showCurrentAlliance() {
  const bool isActive = mobilization().getCurAliStatus() == gMobiCurAliStatus::CUR_ALI_ACTIVE;
  badge_->setVisible(isActive);
  rank_->setVisible(isActive);
  // updateScore() sets the points, the league and the bar together. For an inactive alliance just
  // the points are set to zero.
  if (isActive) return updateScore();
  score_->setText(i18n("common_text_3150", {{"num", 0}}));
}

// While the activity is open and the player's status is normal, this opens the rewards. During
// preparation it tells the starting time, and other players learn what keeps them out.
void allianceTaskView::onClick_btn_award() {
  if (status == ACTIVITY_PREPAREING) return void(VornDShowMsgTip(startText()));
  if (status != ACTIVITY_OPEN) return;
  if (mobilization().getUserMobiAliStatus() == STATUS_NORMAL)
    return void(openPanel("allianceTaskReward"));
  // The text can contain an alliance's name, so it is escaped before it is shown.
  if (const std::string tip = userTip(); !tip.empty()) VornDShowMsgTip(VornDHtmlEscape(tip));
}

// ---- countdowns

void allianceTaskView::beginTime() {
  // init() can run many times while the board is open, and each run would otherwise add another
  // timer.
  if (timeHandler) VornDManagerRemoveTimer(this, timeHandler);
  timeHandler = VorndCreateTimer(this, [this](double) { updateTime(); });
  // Fills the text at once instead of leaving it blank until the timer first fires.
  updateTime();
}

void allianceTaskView::updateTime() {
  // The times are read again on each tick, so a changed schedule shows without a restart of the
  // timer.
  const MobilizationStatus activity = mobilization().getActivityStatus();
  if (status == ACTIVITY_PREPAREING && activity.preparetime())
    remaining_->setText(taskTimeLeft(activity.preparetime()));
  if (status == ACTIVITY_OPEN)
    time_->setText(i18n("common_text_766", {{"time", taskTimeLeft(activity.calculatetime())}}));
}

// ---- how many more tasks the player may accept

void allianceTaskView::updateBuyTimes() {
  const Table personal = mobilization().getPersonalMissionData();
  // One more task can be bought once: the button is shown at 0 purchases and hidden from 1 on.
  add_->setVisible(personal["buymissiontimes"].num() < 1);
  accepts_->setText(i18n("common_text_3634", {{"num", acceptsLeft()}}));
}

void allianceTaskView::buyTimes() {
  VornDShowBuyBox(i18n("common_text_3561", {{"num", 1}}), mobilization().getBuyCost(),
                  i18n("common_text_204"), own([this](int answer) {
                    if (answer != MSGBOX_CALLBACK_YES) return;
                    // The cost and the gold are checked again after the answer, because either may
                    // have changed while the box was open. Without enough gold no request is sent.
                    if (!VornDEnoughGold(mobilization().getBuyCost())) return;
                    VornDCreatrNewLoading(this);
                    mobilization().reqAddTimes();
                  }));
}

void allianceTaskView::sMsgAddTimeBack(const Value& error) {
  // The waiting sign that buyTimes() opened is removed first, whatever the answer is.
  VornDCloseLoading(this);
  if (error == gErrDef::Err_None) return sMsgUpdateEvents();
  // The refusal is shown only if the player has enough gold for the cost. With too little gold,
  // nothing more is shown from here.
  if (VornDEnoughGold(mobilization().getBuyCost())) coreHooks().showRefusal(error.text());
}

// ---- the score

void allianceTaskView::updateScore() {
  const auto info = mobilization().getAllianceMobiInfo();
  // Without alliance data the score, league and bar keep what they showed before.
  if (!info) return;
  const double score = mobilization().getAllianceScore();
  const int league = (*info)["matchlev"].integer();
  score_->setText(i18n("common_text_3150", {{"num", thousandsText(score)}}));
  league_->showFrame(mobilizationltCtrl::getMobilizationIconByLv(league));
  const StageProgress progress = stageProgress(score, league);
  level_->setText(std::to_string(progress.stage));
  bar_->setPercent(progress.percent);
  percent_->setText(progress.text);
  // At the last stage the text turns yellow. White has to be set again otherwise, since the label
  // may still be yellow from an earlier update.
  percent_->setTextColor(progress.isLast ? kYellow : kWhite);
}

// Moves the points from the player's own task up to the bar.
void allianceTaskView::sMsgAddScore(double score) {
  constexpr double kAbove = 15, kLarge = 1.5, kSmall = 0.7, kFlight = 0.6, kPale = 102;
  constexpr double kEmptyX = 520, kWay = 380;  // where the points arrive, by how full the bar is
  // The flight starts from the first cell, so there is nothing to show before the tasks are
  // loaded.
  if (itemsData.empty()) return;
  // This is the middle of the first column: 205 / 2 + 8 = 110.5 from the left, or 112.5 from the
  // right edge in right-to-left layouts.
  const double cellX =
      VornDFIsRA() ? events_->width() - kCellWidth / 2 - kRightToLeft : kCellWidth / 2 + kLeft;
  // The start is 15 above the lower edge of the top row, taken in the list's inner area and turned
  // into world coordinates. It therefore follows the list if it has been scrolled.
  const Point from =
      events_->inner().toWorld({cellX, events_->innerSize().height - kCellHeight + kAbove});
  // The points arrive further left the fuller the bar is: at x 520 when it is empty, 330 at half
  // and 140 when full. The bar's height is converted through the world, because the label is added
  // to the screen and not to the bar's parent.
  const Point to{kEmptyX - kWay * bar_->percent() / 100,
                 node().toNode(bar_->parent()->toWorld(bar_->position())).y};
  Ref<Text> points = make<Text>(Value(score).text(), 24, "fonts/pve_fnt_title.fnt");
  points->setAnchor(0.5, 0.5);
  points->setAlign(Align::Center);
  points->setScale(kLarge);
  points->setPosition(node().toNode(from));
  node().addChild(points, 10);
  points->run(
      sequence({parallel({moveTo(kFlight, to), scaleTo(kFlight, kSmall), fadeTo(kFlight, kPale)}),
                removeSelf()}));
}

// ---- tasks and log

std::vector<TaskEntry> allianceTaskView::getEventDatas() const {
  // The player's own task is put first, ahead of the alliance's. sMsgAddScore() relies on this
  // when it starts from the first cell. The entry is made in every case, so the result has at
  // least one element.
  std::vector<TaskEntry> entries{taskEntry(
      mobilization().getPersonalMissionData()["curmission"].table(), gMobilizationTaskType::USER)};
  if (const auto info = mobilization().getAllianceMobiInfo())
    for (const Value& mission : (*info)["MissionData"].table().values())
      entries.push_back(taskEntry(mission.table(), gMobilizationTaskType::ALLIANCE));
  return entries;
}

void allianceTaskView::sMsgUpdateEvents() {
  updateBuyTimes();
  itemsData = getEventDatas();
  tasks_->show(int(itemsData.size()));
}

void allianceTaskView::showEvents() {
  for (Node* part : {&*counts_, &*bottom_, &*log_, static_cast<Node*>(&*events_)})
    part->setVisible(true);
  // At a y equal to its own height the area is in place, and at 0 it has moved down out of the
  // way.
  slideEvents(events_->height());
}

void allianceTaskView::hideEvents() {
  log_->setVisible(false);
  // The area is hidden only once the slide has ended, or it would vanish before moving.
  slideEvents(0, [this] { events_->setVisible(false); });
}

void allianceTaskView::slideEvents(double y, Fn<void()> then) {
  // Stopping the earlier slide also drops its last step. If the tasks are called back while they
  // are leaving, the old slide can't hide them afterwards.
  events_->stopActionsByTag(kSlideAction);
  events_->run(sequence({moveTo(kSlide, {kMiddle, y}), std::move(then)}).tagged(kSlideAction));
}

void allianceTaskView::showLogs() {
  bottom_->setVisible(false);
  logs_->node().setVisible(true);
  // The log is loaded each time it is opened, so it includes entries added since the last time.
  logs_->initData(Args());
}

// Restores just the log's side of the board. The tasks return through showEvents(), which the
// message handler calls next.
void allianceTaskView::hideLogs() {
  logs_->node().setVisible(false);
  bottom_->setVisible(true);
  log_->setVisible(true);
}

void allianceTaskView::updateOneLog() {
  // The line is created on first use and filled again afterwards, so new entries don't stack views
  // on top of each other.
  if (!logItem) {
    logItem = createView<allianceTaskLogItem>();
    logItem.node()->setName("logItem");
    logItem.node()->setAnchor(0, 0);
    logItem.node()->setPosition(kLogItem, 0);
    log_->addChild(logItem.node());
  }
  const Table log = mobilization().getOperateLog();
  // The line shows the first entry of the log. With an empty log it gets an empty table, which
  // replaces what it was given before.
  logItem->init(log.size() > 0 ? Table{{"logData", log[1]}} : Table());
}
