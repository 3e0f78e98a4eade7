#include "app/game/events/dailyQuests/guideQuest.h"

#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/questDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/city/cityBase.h"

std::optional<Table> questCtrl::getPerformingGuideQuest() {
  const int bid = playerCity().getProperBuildIdWhichCanUpgrade().bid;
  return bid > 0 ? std::optional(Table{{"questID", bid}}) : std::nullopt;
}

int questltCtrl::getQuestType(TaskId questID) {
  return questID.num() > 0 ? gQuestType::UPGRADE_BUILDING : gQuestType::NONE;
}

void questltCtrl::jumpToFinishedById(TaskId questID) {
  const cityBase::ProperBuild next = playerCity().getProperBuildIdWhichCanUpgrade();
  if (next.bid != questID.num()) return;
  mildGuideManager::starMildByNewPlayerQuestID(
      gNewPLayerTaskType::BUILD_UPGRADE,
      {{"bid", next.bid}, {"iid", next.iid}, {"dynamicId", next.dynamicId}, {"lv", next.lv + 1}});
}
