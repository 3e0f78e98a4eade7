// The player's own task of the mobilization, with its progress and what can be done with it.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

using namespace gMobilizationTaskStatus;

// Redraws itself from the status of the entry in initData, which may be called again for each new
// state. Taps and the timer read the stored entry instead of keeping copies, so they follow the
// latest one. A request only puts a loading mark on its button; the mark goes when the next
// initData with a known status arrives.
class myAllianceTegral : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& entry) override;

 private:
  void showTask(const MobilizationTask& mission);
  void say(const std::string& text, Color color);
  void updateIcon(int tasktypeid);
  void onClick_btn();
  void onClick_btn_giveup();
  void onClick_btn_commit();
  void beginTime();
  void endTime();
  void updateTime();

  TaskEntry itemData;
  // 0 means that no timer is running.
  TimerId timeHandler = 0;
  Child<Button> giveUp_{this, "btnGive"}, commit_{this, "btnGet"};
  Child<Node> face_{this, "btn"}, cover_{this, "Panel_1"}, clock_{this, "spriteTimeIcon"};
  Child<Text> score_{this, "textTarge"}, info_{this, "textInfo"}, time_{this, "textTime"},
      progress_{this, "textProgress"};
  Child<LoadingBar> bar_{this, "berProgress"};
};

VIEW_CLASS(myAllianceTegral, .isPart = true);

namespace {

constexpr Color kRed{255, 122, 92}, kPlain{243, 227, 192};

}  // namespace

VIEW_SAMPLE(myAllianceTegral, [] { return Args{ownTaskSample(TASK_STATUS_DOING)}; });
VIEW_PHASE(myAllianceTegral, complete, [] { return Args{ownTaskSample(TASK_STATUS_COMPLETE)}; });
VIEW_PHASE(myAllianceTegral, late, [] { return Args{ownTaskSample(TASK_STATUS_TIME_OUT)}; });
VIEW_PHASE(myAllianceTegral, none, [] { return Args{ownTaskSample(TASK_STATUS_TASK_NIL)}; });

void myAllianceTegral::ctor(const Args&) {
  cover_->setVisible(false);
  bindCellTap(*face_, [this] { onClick_btn(); });
  bindClick(*giveUp_, [this] { onClick_btn_giveup(); });
  bindClick(*commit_, [this] { onClick_btn_commit(); });
}

void myAllianceTegral::initData(const Args& entry) {
  itemData = entry[0].table();
  const MobilizationTask mission = itemData.mission();
  const int status = mission.taskstatus();
  const bool isNone = status == TASK_STATUS_TASK_NIL, isLate = status == TASK_STATUS_TIME_OUT,
             isDone = status == TASK_STATUS_COMPLETE;
  // An unknown status leaves before anything on the screen changes, so the last known state stays
  // visible.
  if (!isNone && !isLate && !isDone && status != TASK_STATUS_DOING) return;
  // Resets what an earlier task has left behind.
  endTime();
  VornDCloseLoading(giveUp_.get());
  VornDCloseLoading(commit_.get());
  // A late task lies under the cover and its face takes no taps, but the button to give it up
  // stays visible.
  face_->setTouchEnabled(!isLate);

  commit_->setVisible(isDone);
  giveUp_->setVisible(!isNone && !isDone);
  cover_->setVisible(isLate);
  clock_->setVisible(!isNone);
  score_->setVisible(!isNone);
  // A late task keeps its score and icon but loses its time, progress and bar, as only the message
  // matters then.
  for (Node* ofTask : std::initializer_list<Node*>{&*time_, &*progress_, &*bar_})
    ofTask->setVisible(!isNone && !isLate);
  // No countdown starts without a task or for a late one. Since endTime has already run, the timer
  // of an earlier task can't go on either.
  if (isNone) return say(i18n("common_text_3625"), kRed);
  // Comes before the check for a late task, because that state shows the score and the icon too.
  showTask(mission);
  if (isLate) return say(i18n("common_text_3627"), kRed);
  // A complete task differs from a running one only in its text here: its countdown goes on as
  // well.
  say(isDone ? i18n("common_text_3636") : taskDescription(mission.tasktypeid()), kPlain);
  beginTime();
}

void myAllianceTegral::showTask(const MobilizationTask& mission) {
  score_->setText(taskScoreText(mission.point()));
  updateIcon(mission.tasktypeid());
  const double done = mission.curnum(), target = mission.conditionnum();
  progress_->setText(taskProgress(mission));
  // A target of 0 gives an empty bar instead of a division by zero.
  bar_->setPercent(target > 0 ? done / target * 100 : 0);
}

void myAllianceTegral::say(const std::string& text, Color color) {
  info_->setText(text);
  info_->setTextColor(color);
}

void myAllianceTegral::updateIcon(int tasktypeid) {
  // A type without an icon keeps the picture that was there before.
  if (auto icon = mobilizationltCtrl::getTaskIcon(tasktypeid))
    node().at("imgIcon").showFrame(*icon);
}

// ---- taps

void myAllianceTegral::onClick_btn() { openTaskDetail(itemData); }

void myAllianceTegral::onClick_btn_giveup() {
  VornDShowMsgBox(
      i18n("common_text_3591", {{"num", 1}}), i18n("common_text_204"), i18n("common_text_185"),
      onYes(own([this] {
        // The type is read when the player confirms, not when the box opens, so it belongs to the
        // entry held at that time.
        module<playerMobilizationCtrl>().reqMissionAbort(itemData.mission().tasktypeid());
        showTaskLoading(*giveUp_);
      })));
}

void myAllianceTegral::onClick_btn_commit() {
  module<playerMobilizationCtrl>().reqMissionComplete(itemData.mission().tasktypeid());
  showTaskLoading(*commit_);
}

// ---- the countdown

void myAllianceTegral::beginTime() {
  // Ends a running timer first, since overwriting its id would leave it ticking with no way to
  // remove it.
  endTime();
  timeHandler = VorndCreateTimer(this, [this](double) { updateTime(); });
  // Shows the time at once instead of waiting for the first tick.
  updateTime();
}

void myAllianceTegral::endTime() {
  // Sets the id to 0 as it removes the timer, so a second call does nothing.
  if (timeHandler) VornDManagerRemoveTimer(this, std::exchange(timeHandler, 0));
}

void myAllianceTegral::updateTime() { time_->setText(taskTimeLeft(itemData.mission().endtime())); }
