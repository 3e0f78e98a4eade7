#include "app/scene/questLine.h"

#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"

namespace {

using questLine::Step;
using namespace gNewPLayerTaskType;

// The last minutes of a work cost nothing, and it may hold the only builder.
std::optional<Step> freeEnd() {
  for (const Value& value : playerCity().getBuildList().values()) {
    const Building building = value;
    const auto qtype = module<cityBuildMgr>().entityOf(building)->getQueueType();
    if (qtype && module<queueCtrl>().endsFree(*qtype))
      return Step{
          i18n("mainUI_quest_free", {{"build", buildDescribeRead::getName(building.bid())}}),
          [qtype] { tellLoss(module<queueCtrl>().speedUpQueueReq(*qtype, SPEEDUP_TYPE::FREE)); }};
  }
  return {};
}

// ---- for a builder

// One more farm or sawmill, whichever is more wanted, when the stocks don't allow anything else.
// The other plots are left for what opens later.
cityBase::ProperBuild source() {
  constexpr int kEnough = 4;
  const cityBase& city = playerCity();
  const bool hasMoreFood = city.getResCount(gIDDef::FOOD) > city.getResCount(gIDDef::WOOD);
  const int bid = hasMoreFood ? BUILDID::SAWMILL : BUILDID::FARM;
  if (city.getBuildCount(bid) >= kEnough || !module<cityBuildMgr>().hasUnUsedSlots(bid) ||
      !buildLogic::isCanBuild(bid).isPossible)
    return {};
  return {.bid = bid, .iid = buildPlots::nextIid(bid)};
}

// At first what opens something new, a building that waits for it or one of a kind that the city
// lacks.
cityBase::ProperBuild nextBuild() {
  const cityBase& city = playerCity();
  for (const Value& value : city.getBuildList().values()) {
    const Building building = value;
    if (building.state() == BUILD_STATE::LOCK &&
        buildLogic::isCanUnLock(building.bid(), building.iid()).isPossible)
      return {building.bid(), building.dynamicId(), building.iid()};
  }
  for (const Value& kind : buildLogic::getCanBuildList(BUILD_TYPE::OUTER).values())
    if (const Value bid = kind["bid"]; kind["iscanbuild"].isTrue() && !city.getBuildCount(bid) &&
                                       module<cityBuildMgr>().hasUnUsedSlots(bid) &&
                                       buildLogic::isCanBuild(bid).isPossible)
      return {bid.integer()};
  const cityBase::ProperBuild upgrade = city.getProperBuildIdWhichCanUpgrade();
  return upgrade.bid ? upgrade : source();
}

std::optional<Step> build() {
  const cityBase::ProperBuild next = nextBuild();
  if (next.bid <= 0) return {};
  const bool isNew = next.lv == 0 && !playerCity().find(next.bid, next.iid);
  const char* text = isNew          ? "mainUI_quest_build"
                     : next.lv == 0 ? "mainUI_quest_unlock"
                                    : "mainUI_quest";
  return Step{i18n(text, {{"build", buildDescribeRead::getName(next.bid)}, {"lv", next.lv + 1}}),
              [next, isNew] {
                mildGuideManager::starMildByNewPlayerQuestID(BUILD_UPGRADE,
                                                             {{"bid", next.bid},
                                                              {"iid", next.iid},
                                                              {"dynamicId", next.dynamicId},
                                                              {"lv", next.lv + 1},
                                                              {"isNew", isNew}});
              }};
}

// ---- for all others

bool isIdle(int bid) {
  const Ref<buildingEntity> building = module<cityBuildMgr>().getBuildByBid(bid);
  return building && building->getBuildState() == BUILD_STATE::NORMAL &&
         building->checkCanTrainOrUpgrade();
}

std::optional<Step> research() {
  if (!isIdle(BUILDID::COLLEGE) || !module<technologyCtrl>().getRecommendTechData().first)
    return {};
  return Step{i18n("common_text_417"),
              [] { mildGuideManager::starMildByNewPlayerQuestID(RESEARCH_TECHNOLOGY, {}); }};
}

std::optional<Step> train() {
  for (int bid : {BUILDID::BARRACKS, BUILDID::STABLES, BUILDID::RANGE, BUILDID::CHARIOT_PLANT})
    if (isIdle(bid))
      return Step{i18n("common_text_3616"), [bid] {
                    mildGuideManager::starMildByNewPlayerQuestID(TRAIN_SOLDIERS, {{"bid", bid}});
                  }};
  return {};
}

std::optional<Step> join() {
  if (module<allianceMgr>().hasJoinAlliance()) return {};
  return Step{i18n("common_text_167"), [] { openPanel("allianceJoinView"); }};
}

}  // namespace

std::optional<Step> questLine::next() {
  if (auto step = freeEnd()) return step;
  const bool hasBuilder = buildLogic::getIdleBuildQueue().seconds > 0;
  if (auto step = hasBuilder ? build() : std::nullopt) return step;
  for (auto* others : {&research, &train, &join})
    if (auto step = others()) return step;
  return build();
}
