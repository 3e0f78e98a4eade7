/*
 * Packs a task with its type into the entry that the screens share, decides whether its detail
 * panel may open, and turns task and score data into texts. The functions keep no state: they read
 * the player's data from playerMobilizationCtrl and the fixed tables from mobilizationltCtrl at
 * each call, so a screen must call again after a change.
 */
#include "app/game/alliance/mobilization/mobilizationTask.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/mobilizationltCtrl.h"

using namespace gMobilizationTaskStatus;

TaskEntry taskEntry(const MobilizationTask& mission, int taskType) {
  return Table{{"mission", mission}, {"taskType", taskType}};
}

TaskEntry ownTaskSample(int status) {
  MobilizationTask task =
      module<playerMobilizationCtrl>().getPersonalMissionData()["curmission"].table();
  // Raises the progress to the target, so that the sample's bar agrees with its status.
  if (status == TASK_STATUS_COMPLETE) task.curnum(task.conditionnum());
  task.taskstatus(status);
  return taskEntry(task, gMobilizationTaskType::USER);
}

void openTaskDetail(const TaskEntry& entry) {
  const MobilizationTask mission = entry.mission();
  const bool isOwn = entry.taskType() == gMobilizationTaskType::USER;
  // The two kinds of task are refused for different reasons: the player's own when there is none,
  // one of the alliance's while its deltime is above 0. Otherwise the panel gets the whole entry,
  // including the type.
  if (isOwn && mission.taskstatus() == TASK_STATUS_TASK_NIL)
    return void(VornDShowMsgTip(i18n("common_text_3635")));
  if (!isOwn && mission.deltime() > 0) return void(VornDShowMsgTip(i18n("common_text_3564")));
  openPanel("allianceTaskItemDetail", {entry});
}

void showTaskLoading(Button& button) {
  constexpr double kImageHeight = 35;
  const Handle<commonLoading> mark = VornDShowLoading(&button);
  // Each image is scaled by its own height, so one of 70 gets 0.5 and all end up 35 high.
  for (const Ref<Node>& image : mark->node().children())
    image->setScale(kImageHeight / image->height());
}

int acceptsLeft() {
  // The times granted and the times bought, less those used: 5 + 1 - 4 leaves 2. The result is not
  // held at 0.
  const Table personal = module<playerMobilizationCtrl>().getPersonalMissionData();
  return personal["missiontimes"].integer() + personal["buymissiontimes"].integer() -
         personal["totalmissiontimes"].integer();
}

std::string taskScoreText(double point) {
  return i18n("common_integral_1") + " " + leftToRight("+" + Value(point).text());
}

std::string taskDescription(int tasktypeid) {
  const Value amount = mobilizationltCtrl::getTaskDesNum(tasktypeid)["num"];
  return i18n(mobilizationltCtrl::getTaskDes(tasktypeid), {{"num", thousandsText(amount)}});
}

std::string taskProgress(const MobilizationTask& mission) {
  return i18n("common_text_155", {{"member", thousandsText(mission.curnum())},
                                  {"total", thousandsText(mission.conditionnum())}});
}

std::string taskTimeLeft(const std::optional<Countdown>& time) {
  // A task without a countdown reads as 0 seconds.
  return VornDConvertSecondToString(time ? time->getRemainTime() : 0);
}

std::string originAllianceName() {
  const Table alliance = module<playerMobilizationCtrl>().getOriginAlliance();
  return mailFunctions::getWrappedName(alliance["abbr"], alliance["name"]);
}

StageProgress stageProgress(double score, int league) {
  const auto stage = mobilizationltCtrl::getCurrentStageMax(score, league);
  // The last stage returns before its share is asked for, with a full bar and "MAX" in place of
  // numbers. In both cases an unknown stage becomes 1.
  if (stage.isLast) return {stage.stage.value_or(1), 100, "MAX", true};
  const auto share = mobilizationltCtrl::getCurrentStagePercent(score, league);
  return {stage.stage.value_or(1), share.percent,
          i18n("common_text_155",
               {{"member", thousandsText(share.score)}, {"total", thousandsText(share.span)}})};
}
