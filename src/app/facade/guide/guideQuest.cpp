#include "app/facade/guide/guideQuest.h"

#include "app/common/language/i18n.h"
#include "app/constdef/city/questDef.h"
#include "app/constdef/errDef.h"
#include "app/facade/progress/playerVersions.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/facade/world/prey.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"

namespace {

constexpr int kHuntTask = 503;

}  // namespace

std::optional<Table> questCtrl::getPerformingGuideQuest() {
  const cityBase::ProperBuild next = playerCity().getProperBuildIdWhichCanUpgrade();
  const double seconds = next.bid > 0 ? buildLogic::getBuildTime(next.bid, next.lv + 1) : 0;
  if (next.bid > 0 && buildLogic::getIdleBuildQueue().errorFor(seconds) == gErrDef::Err_None)
    return Table{{"questID", gQuestType::UPGRADE_BUILDING}};
  if (prey::highestLevel() > 0) return Table{{"questID", gQuestType::ATTACK_THE_MONSTER}};
  return {};
}

int questltCtrl::getQuestType(TaskId questID) { return questID.integer(); }

std::string questltCtrl::getQuestName(TaskId questID) {
  if (getQuestType(questID) == gQuestType::ATTACK_THE_MONSTER)
    return taskDetailRead::getTaskName(kHuntTask);
  const cityBase::ProperBuild next = playerCity().getProperBuildIdWhichCanUpgrade();
  return i18n("mainUI_quest",
              {{"build", buildDescribeRead::getName(next.bid)}, {"lv", next.lv + 1}});
}

void questltCtrl::jumpToFinishedById(TaskId questID) {
  if (getQuestType(questID) == gQuestType::ATTACK_THE_MONSTER)
    return taskDetailRead::doTaskJump(kHuntTask);
  VornDJumpToRandomBuildingForBuilder();
}
