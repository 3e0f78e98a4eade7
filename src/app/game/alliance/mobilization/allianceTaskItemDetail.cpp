// One task of the mobilization, which the player can accept, give up or hand in.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

using namespace gMobilizationTaskStatus;

// Shows the player's own task or an offer, as the entry's type decides, and redraws itself through
// init when the tasks change. It closes when its task is gone, when the answer to its own request
// arrives, or when the countdown of an own task runs out.
class allianceTaskItemDetail : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& entry) override { init(entry[0]); }
  void init(const Value& entry);

 private:
  void showOwn(const MobilizationTask& mission);
  void showOffer(const MobilizationTask& mission);
  void showTask(const MobilizationTask& mission);
  void beginTime();
  void endTime();
  void updateTime();
  void onClick_btn_giveup();

  MobilizationTask mission() const { return itemData.mission(); }
  bool isOwn() const { return itemData.taskType() == gMobilizationTaskType::USER; }

  TaskEntry itemData;
  // The kind that showTask drew last. The update message compares it with the kind the entry
  // reports now, to notice that another task has taken the place of the offer.
  int shownKind = 0;
  TimerId timeHandler = 0;
  Child<Button> accept_{this, "btn_accept"}, giveUp_{this, "btn_giveup"},
      commit_{this, "btn_commit"};
  Child<Text> time_{this, "text_time"}, hint_{this, "text_tip"}, state_{this, "text_complete_tip"};
};

VIEW_CLASS(allianceTaskItemDetail);
VIEW_OPERATION(allianceTaskItemDetail, init);

namespace {

constexpr double kGap = 5, kHintWidth = 550;

// Lists in a Table count from 1, so this is the alliance's first task.
Args firstOffer() {
  const Table alliance = *module<playerMobilizationCtrl>().getAllianceMobiInfo();
  return {taskEntry(alliance["MissionData"][1].table(), gMobilizationTaskType::ALLIANCE)};
}

}  // namespace

VIEW_SAMPLE(allianceTaskItemDetail, [] { return Args{ownTaskSample(TASK_STATUS_DOING)}; });
VIEW_PHASE(allianceTaskItemDetail, complete,
           [] { return Args{ownTaskSample(TASK_STATUS_COMPLETE)}; });
VIEW_PHASE(allianceTaskItemDetail, late, [] { return Args{ownTaskSample(TASK_STATUS_TIME_OUT)}; });
VIEW_PHASE(allianceTaskItemDetail, busy, &firstOffer);
VIEW_PHASE(allianceTaskItemDetail, offer, [] {
  // The result is dropped: the call is made for its effect on the player's own task, which
  // showOffer reads to decide whether the player is busy.
  ownTaskSample(TASK_STATUS_TASK_NIL);
  return firstOffer();
});

void allianceTaskItemDetail::ctor(const Args&) {
  // All buttons start hidden. showOwn later sets giving up and handing in, showOffer sets
  // accepting, and a status that showOwn does not know leaves them all hidden.
  for (Button* button : {&*accept_, &*giveUp_, &*commit_}) button->setVisible(false);
  hint_->setVisible(false);
  bindClick(*accept_, [this] {
    showTaskLoading(*accept_);
    module<playerMobilizationCtrl>().reqMissionAccept(mission().index());
  });
  bindClick(*giveUp_, [this] { onClick_btn_giveup(); });
  bindClick(*commit_, [this] {
    showTaskLoading(*commit_);
    module<playerMobilizationCtrl>().reqMissionComplete(mission().tasktypeid());
  });
}

void allianceTaskItemDetail::onMessageListener() {
  // Ignores the answer for a task that was shown before.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_ACCEPT_BACK", [this](const Table& m) {
    if (!isOwn() && m["clientData"].integer() == mission().index()) closePanel();
  });
  // The task may be completed or time out while it is shown.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_UPDATE_EVENTS", [this](const Table&) {
    // An own task is gone when the controller has none. An offer is gone when its kind has
    // changed, say from 7 to 9, or when it has been marked as deleted.
    const bool isGone = isOwn() ? !module<playerMobilizationCtrl>().hasTask()
                                : mission().tasktypeid() != shownKind || mission().deltime() > 0;
    // Drawing the same entry again is what swaps the buttons when a running task becomes complete.
    isGone ? closePanel() : init(itemData);
  });
  // These answers are matched by task kind, because that is what the abort and complete requests
  // send. The accept request sends the index, so its answer is matched by index.
  VornDAddMessages(this, {"MESSAGE_ALLIANCE_TASK_ABORT_BACK", "MESSAGE_ALLIANCE_TASK_COMMIT_BACK"},
                   [this](const Table& m) {
                     if (isOwn() && m["clientData"].integer() == mission().tasktypeid())
                       closePanel();
                   });
}

void allianceTaskItemDetail::init(const Value& entry) {
  itemData = entry.table();
  isOwn() ? showOwn(mission()) : showOffer(mission());
}

void allianceTaskItemDetail::showTask(const MobilizationTask& mission) {
  // Stored on each drawing, so the next update message compares with what the player sees now.
  const int kind = shownKind = mission.tasktypeid();
  const auto name = mobilizationltCtrl::getTaskName(kind);
  // A kind without a name gives an empty title, while a kind without an icon, below, keeps the
  // picture that was there.
  showTitle(*this, name ? i18n(*name) : "");
  setChildText(node(), "text_small_title", taskDescription(kind));
  setChildText(node(), "text_f_score", taskScoreText(mission.point()));
  if (auto icon = mobilizationltCtrl::getTaskIcon(kind)) node().at("Image_icon").showFrame(*icon);
}

void allianceTaskItemDetail::showOwn(const MobilizationTask& mission) {
  const int status = mission.taskstatus();
  if (status != TASK_STATUS_DOING && status != TASK_STATUS_COMPLETE &&
      status != TASK_STATUS_TIME_OUT)
    return;
  showTask(mission);
  const bool isLate = status == TASK_STATUS_TIME_OUT, isDone = status == TASK_STATUS_COMPLETE;
  // A late task can still be given up, like a running one; a complete one can only be handed in.
  giveUp_->setVisible(!isDone);
  commit_->setVisible(isDone);
  time_->setVisible(!isLate);
  node().at("text_complete_title").setVisible(!isLate);
  state_->setVisible(isLate);
  state_->setText(i18n("common_text_3627"));
  if (isLate) return;
  // Has to precede the centring, because it writes the time, and the width of that text counts in
  // the row.
  beginTime();
  VornDToCenter(&node().at("node_text_info"), kGap, VornDFIsRA(), false, true);
}

void allianceTaskItemDetail::showOffer(const MobilizationTask& mission) {
  showTask(mission);
  state_->setVisible(false);
  // An offer shows how long the task would last, which does not run down. A countdown left from an
  // own task would overwrite it and could close the panel.
  endTime();
  time_->setText(VornDConvertSecondToString(mission.lasttime()));
  VornDToCenter(&node().at("node_text_info"), kGap, VornDFIsRA(), false, true);
  const Value own = module<playerMobilizationCtrl>().getPersonalMissionData()["curmission"];
  // Without a table for the current mission the player counts as having no task.
  const int status = own.isTable() ? MobilizationTask(own).taskstatus() : TASK_STATUS_TASK_NIL;
  // A complete or late task also keeps the player busy, until it has been handed in or given up.
  const bool isBusy = status == TASK_STATUS_DOING || status == TASK_STATUS_COMPLETE ||
                      status == TASK_STATUS_TIME_OUT;
  const bool hasAccepts = acceptsLeft() > 0;
  accept_->setVisible(hasAccepts && !isBusy);
  hint_->setVisible(!hasAccepts || isBusy);
  // The lack of accepts takes precedence. With 0 left the hint is 3588, even if the player has a
  // task; with 2 left and a task running it is 3589; with 2 left and no task the hint stays hidden
  // and the accept button shows.
  hint_->setText(i18n(hasAccepts ? "common_text_3589" : "common_text_3588"));
  VornDGetAutoHeightLabel(*hint_, kHintWidth);
}

void allianceTaskItemDetail::onClick_btn_giveup() {
  VornDShowMsgBox(i18n("common_text_3591", {{"num", 1}}), i18n("common_text_204"),
                  i18n("common_text_185"), onYes(own([this] {
                    // The task may have been completed while the question was open.
                    if (!giveUp_->isVisible()) return;
                    showTaskLoading(*giveUp_);
                    module<playerMobilizationCtrl>().reqMissionAbort(mission().tasktypeid());
                  })));
}

// ---- the countdown

void allianceTaskItemDetail::beginTime() {
  time_->setText(taskTimeLeft(mission().endtime()));
  // showOwn comes here again after an update message, and without this step each update would
  // leave one more timer running.
  endTime();
  timeHandler = VorndCreateTimer(this, [this](double) { updateTime(); });
}

void allianceTaskItemDetail::endTime() {
  if (timeHandler) VornDManagerRemoveTimer(this, std::exchange(timeHandler, 0));
}

void allianceTaskItemDetail::updateTime() {
  const std::string left = taskTimeLeft(mission().endtime());
  // Compares the finished text, so it depends on taskTimeLeft writing exactly this when no time
  // remains. A change of that format would keep the panel open.
  if (left == "00:00:00") return closePanel();
  time_->setText(left);
}
