#include "app/facade/guide/guideQuest.h"

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/questDef.h"
#include "app/constdef/errDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/facade/world/prey.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

constexpr int kHuntTask = 503;

// The building for the quest: a locked one that can be unlocked, otherwise one of a kind that the
// city lacks, otherwise the castle, or the walls if the castle's next level needs better ones.
cityBase::ProperBuild nextBuilding() {
  const cityBase& city = playerCity();
  for (const Building building : city.getBuildList().values())
    if (building.state() == BUILD_STATE::LOCK &&
        buildLogic::isCanUnLock(building.bid(), building.iid()))
      return {building.bid(), building.dynamicId(), building.iid()};
  for (const Value& kind : buildLogic::getCanBuildList(BUILD_TYPE::OUTER).values())
    if (const Value bid = kind["bid"]; !city.getBuildCount(bid) && buildLogic::isCanBuild(bid) &&
                                       module<cityBuildMgr>().hasUnUsedSlots(bid))
      return {bid.integer()};
  const bool hasWalls = buildLogic::arePrecondsReached(BUILDID::CASTLE, city.getCastleLv() + 1);
  const auto next = city.find(hasWalls ? BUILDID::CASTLE : BUILDID::WALLS, {});
  if (!next || buildLogic::buildLvIsFull(next->bid(), next->iid())) return {};
  return {next->bid(), next->dynamicId(), next->iid(), next->lv()};
}

}  // namespace

std::optional<Table> questCtrl::getPerformingGuideQuest() {
  if (module<lordInfoCtrl>().isOnWarMap()) return {};
  const cityBase::ProperBuild next = nextBuilding();
  const double seconds = buildLogic::getBuildTime(next.bid, next.lv + 1);
  const bool hasBuilder =
      next.bid && buildLogic::getIdleBuildQueue().errorFor(seconds) == gErrDef::Err_None;
  const bool canPay = !next.lv || buildLogic::isCanUpgrade(next.bid, next.iid);
  if (!(hasBuilder && canPay) && prey::highestLevel() > 0)
    return Table{{"questID", gQuestType::ATTACK_THE_MONSTER}};
  if (!hasBuilder) return {};
  return Table{{"questID", next.lv ? gQuestType::UPGRADE_BUILDING : gQuestType::BUILD_BUILDING}};
}

int questltCtrl::getQuestType(TaskId questID) { return questID.integer(); }

std::string questltCtrl::getQuestName(TaskId questID) {
  if (getQuestType(questID) == gQuestType::ATTACK_THE_MONSTER)
    return taskDetailRead::getTaskName(kHuntTask);
  const cityBase::ProperBuild next = nextBuilding();
  return i18n("mainUI_quest",
              {{"build", buildDescribeRead::getName(next.bid)}, {"lv", next.lv + 1}});
}

void questltCtrl::jumpToFinishedById(TaskId questID) {
  if (getQuestType(questID) == gQuestType::ATTACK_THE_MONSTER)
    return taskDetailRead::doTaskJump(kHuntTask);
  const cityBase::ProperBuild next = nextBuilding();
  mildGuideManager::starMildByNewPlayerQuestID(
      gNewPLayerTaskType::BUILD_UPGRADE,
      {{"bid", next.bid}, {"iid", next.iid}, {"dynamicId", next.dynamicId}});
}
