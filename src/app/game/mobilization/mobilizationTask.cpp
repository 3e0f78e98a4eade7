/*
 * Small helpers that turn the state of the alliance mobilization into texts and numbers for its
 * task views. They keep nothing themselves and read the controllers or tables on each call, so a
 * result is as fresh as the call.
 */
#include "app/game/mobilization/mobilizationTask.h"

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/mobilizationltCtrl.h"

TaskEntry taskEntry(const MobilizationTask& mission, int taskType) {
  return Table{{"mission", mission}, {"taskType", taskType}};
}

void openTaskDetail(const TaskEntry& entry) { openPanel("allianceTaskItemDetail", {entry}); }

// The free and the bought tries less the total already counted: 10 and 2 with a total of 7 leave
// 5. The result isn't held at 0.
int acceptsLeft() {
  const Table personal = module<playerMobilizationCtrl>().getPersonalMissionData();
  return personal["missiontimes"].integer() + personal["buymissiontimes"].integer() -
         personal["totalmissiontimes"].integer();
}

std::string taskScoreText(double point) {
  return i18n("common_integral_1") + " +" + Value(point).text();
}

std::string taskDescription(int tasktypeid) {
  const Value amount = mobilizationltCtrl::getTaskDesNum(tasktypeid)["num"];
  return i18n(mobilizationltCtrl::getTaskDes(tasktypeid), {{"num", thousandsText(amount)}});
}

// A missing countdown is shown as zero seconds.
std::string taskTimeLeft(const std::optional<Countdown>& time) {
  return VornDConvertSecondToString(time ? time->getRemainTime() : 0);
}

std::string originAllianceName() {
  const Table alliance =
      module<playerMobilizationCtrl>().getPersonalMissionData()["allianceinfo"].table();
  return mailFunctions::getWrappedName(alliance["abbr"], alliance["name"]);
}

StageProgress stageProgress(double score, int league) {
  const auto stage = mobilizationltCtrl::getCurrentStageMax(score, league);
  // The last stage has no next goal, so it returns a full bar and "MAX" before a share is
  // computed. A missing stage number counts as stage 1 in both cases.
  if (stage.isLast) return {stage.stage.value_or(1), 100, "MAX", true};
  const auto share = mobilizationltCtrl::getCurrentStagePercent(score, league);
  return {stage.stage.value_or(1), share.percent,
          i18n("common_text_155", {{"member", share.score}, {"total", share.span}})};
}
