#include "app/scene/questLine.h"

#include <algorithm>
#include <initializer_list>
#include <map>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/lordDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/world/navigation.h"
#include "app/facade/world/prey.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildPlots.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/resDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

using questLine::Step;
using namespace gNewPLayerTaskType;

// The last minutes of a work cost nothing, and it may hold the only builder.
std::optional<Step> freeEnd() {
  for (const Value& value : playerCity().getBuildList().values()) {
    const Building building = value;
    const auto qtype = module<cityBuildMgr>().entityOf(building)->getQueueType();
    const bool isTornDown = building.state() == BUILD_STATE::DEMOLISHING;
    if (qtype && module<queueCtrl>().endsFree(*qtype))
      return Step{isTornDown ? i18n("common_text_1000", {{"name", i18n("common_text_038")},
                                                         {"msg", i18n("common_text_049")}})
                             : i18n("mainUI_quest_free",
                                    {{"build", buildDescribeRead::getName(building.bid())}}),
                  [qtype] {
                    if (module<queueCtrl>().endsFree(*qtype))  // it may have ended by itself since
                      tellLoss(module<queueCtrl>().speedUpQueueReq(*qtype, SPEEDUP_TYPE::FREE));
                  }};
  }
  return {};
}

// A newcomer doesn't know his dock yet, and what it brings next sets out only once this is fetched.
std::optional<Step> cargo() {
  const auto dock = playerCity().find(BUILDID::HARBOR, {});
  constexpr int kSettled = 3;  // castle level
  if (!dock || playerCity().getCastleLv() < kSettled || !module<timeRewardCtrl>().isReady())
    return {};
  return Step{i18n("mainUI_quest_cargo", {{"build", buildDescribeRead::getName(dock->bid())}}),
              [] { openPanel(gzym() ? "trainReceiveRewardView" : "timeRewardDetail"); }};
}

// What he has done anyway has filled it, with food and hours that his city can use.
std::optional<Step> chest() {
  if (!module<newDailyQuestCtrl>().getFullChestCount()) return {};
  return Step{i18n("mainUI_quest_chest"), [] { openPanel("questView"); }};
}

// ---- for a builder

// Who is hired may leave before the work would be done, and stay longer only for gold.
bool hasTimeFor(const Building& building) {
  const double seconds = buildLogic::getBuildTime(building.bid(), building.lv() + 1);
  return buildLogic::getIdleBuildQueue().errorFor(seconds) == gErrDef::Err_None;
}

cityBase::ProperBuild upgradeOf(const Building& building) {
  const bool isPossible = module<cityBuildMgr>().entityOf(building)->checkCanTrainOrUpgrade() &&
                          buildLogic::isCanUpgrade(building.bid(), building.iid()).isPossible &&
                          hasTimeFor(building);
  if (!isPossible) return {};
  return {building.bid(), building.dynamicId(), building.iid(), building.lv()};
}

// All else waits for the castle, and the castle now and then for another building. After its last
// level nothing does.
std::optional<Building> castleOrWhatItNeeds() {
  const auto castle = playerCity().find(BUILDID::CASTLE, {});
  if (!castle || buildLogic::buildLvIsFull(castle->bid(), castle->iid())) return {};
  const auto next = buildLogic::isCanUpgrade(BUILDID::CASTLE, {}, {}, true).data;
  const Table needed = next ? next->_retPreCond() : Table();
  for (const Value& other : needed.values())
    if (!other["isreach"].isTrue()) return playerCity().findMeant(other["bid"], {}, {});
  return castle;
}

// What the stores lack for it: [{resid, rescount, curcount}].
Table lackingFor(const Building& building) {
  Table lacking;
  const auto next = buildLogic::isCanUpgrade(building.bid(), building.iid(), {}, true).data;
  const Table costs = next ? next->_retCostRes() : Table();
  for (const Value& cost : costs.values())
    if (!cost["isreach"].isTrue()) lacking.push(cost);
  return lacking;
}

Table lackingForCastle() {
  const auto goal = castleOrWhatItNeeds();
  return goal ? lackingFor(*goal) : Table();
}

double missing(const Value& need) { return need["rescount"].num() - need["curcount"].num(); }

// The farms, sawmills or mines that make a resource.
std::vector<Building> millsFor(ResourceId resId) {
  std::vector<Building> mills;
  const auto bid = buildLogic::getBuildID(resId);
  for (const Building building : playerCity().getBuildList().values())
    if (bid && building.bid() == *bid) mills.push_back(building);
  return mills;
}

// One more of them, or a higher one. The other plots are left for what opens later.
cityBase::ProperBuild source(ResourceId resId) {
  constexpr int kEnough = 4;
  const auto bid = buildLogic::getBuildID(resId);
  if (!bid) return {};
  if (playerCity().getBuildCount(*bid) < kEnough && module<cityBuildMgr>().hasUnUsedSlots(*bid) &&
      buildLogic::isCanBuild(*bid).isPossible)
    return {.bid = *bid, .iid = buildPlots::nextIid(*bid)};
  cityBase::ProperBuild lowest;
  for (const Building& mill : millsFor(resId))
    if (const auto next = upgradeOf(mill); next.bid && (!lowest.bid || next.lv < lowest.lv))
      lowest = next;
  return lowest;
}

std::optional<Step> stepTo(const cityBase::ProperBuild& next) {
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

// A building that waits to be opened, or one of a kind that the city lacks.
std::optional<Step> open() {
  const cityBase& city = playerCity();
  for (const Value& value : city.getBuildList().values()) {
    const Building building = value;
    if (building.state() == BUILD_STATE::LOCK &&
        buildLogic::isCanUnLock(building.bid(), building.iid()).isPossible)
      return stepTo({building.bid(), building.dynamicId(), building.iid()});
  }
  for (const Value& kind : buildLogic::getCanBuildList(BUILD_TYPE::OUTER).values())
    if (const Value bid = kind["bid"]; kind["iscanbuild"].isTrue() && !city.getBuildCount(bid) &&
                                       module<cityBuildMgr>().hasUnUsedSlots(bid) &&
                                       buildLogic::isCanBuild(bid).isPossible)
      return stepTo({bid.integer()});
  return {};
}

// What the mills have made and nobody has collected yet.
double readyOf(const Value& resId) {
  double ready = 0;
  for (const Building& mill : millsFor(resId)) ready += playerCity().harvestOf(mill);
  return ready;
}

void collect(const Value& resId) {
  const auto bid = buildLogic::getBuildID(resId);
  if (bid) VornDSendMessage("MESSAGE_ZYM_CITY_GOTO", {{"bid", *bid}});
  for (const Building& mill : millsFor(resId))
    if (playerCity().harvestOf(mill) > 0) tellLoss(playerCity().harvestReq(mill));
}

double packed(const Value& resId) {
  double inBag = 0;
  for (const Value& id : backpackltCtrl::ids().values())
    if (const Value inside = backpackltCtrl::getResult(id)[1]; inside["id"] == resId)
      inBag += inside["count"].num() * module<backpackCtrl>().getItemCount(id);
  return inBag;
}

// What waits in the mills and in the bag brings the castle on at once.
std::optional<Step> fetch() {
  const Table lacking = lackingForCastle();
  for (const Value& need : lacking.values()) {
    const Value resId = need["resid"];
    const std::string text =
        i18n("common_text_get_resource", {{"name", resDesRead::getName(resId)}});
    if (readyOf(resId) >= missing(need)) return Step{text, [resId] { collect(resId); }};
    if (packed(resId) >= missing(need))
      return Step{text, [resId, lacking] { openPanel("resourceBuyView", {resId, lacking}); }};
  }
  return {};
}

// What the mills bring in a quarter of an hour.
double comingSoon(const Value& resId) {
  constexpr double kSoon = 0.25;  // hours
  double hourly = 0;
  for (const Building& mill : millsFor(resId))
    hourly += buildLogic::getResOutputHour(mill.bid(), mill.lv(), mill.iid()).total;
  return hourly * kSoon;
}

// A castle alone is weak: soldiers, research and the hospital follow it, some levels behind.
cityBase::ProperBuild leftBehind() {
  constexpr int kBehind = 7;
  for (int bid : {BUILDID::BARRACKS, BUILDID::COLLEGE, BUILDID::HOSTPITAL}) {
    const auto highest = playerCity().getBuildMaxLv(bid);
    if (highest.lv < 1 || highest.lv + kBehind >= playerCity().getCastleLv()) continue;
    if (const auto next = upgradeOf(*playerCity().find(bid, highest.iid)); next.bid) return next;
  }
  return {};
}

// What the castle waits for isn't spent on other buildings.
std::optional<Step> build() {
  if (auto step = stepTo(leftBehind())) return step;
  const auto goal = castleOrWhatItNeeds();
  if (!goal) return {};
  if (auto step = stepTo(upgradeOf(*goal))) return step;
  const Table lacking = lackingFor(*goal);
  for (const Value& need : lacking.values())
    // What doesn't come soon needs more mills.
    if (const Value resId = need["resid"]; readyOf(resId) + comingSoon(resId) < missing(need))
      if (auto step = stepTo(source(resId))) return step;
  return {};
}

// What brings the castle no further has time until all else is done.
std::optional<Step> improve() {
  if (!lackingForCastle().isEmpty()) return {};
  for (const Building building : playerCity().getBuildList().values())
    if (const auto next = upgradeOf(building); next.bid) return stepTo(next);
  return {};
}

// Some of it waits in the mills already: that comes before what more of them would cost.
std::optional<Step> gather() {
  const Table lacking = lackingForCastle();
  for (const Value& need : lacking.values())
    if (const Value resId = need["resid"];
        readyOf(resId) > 0 && readyOf(resId) >= comingSoon(resId))
      return Step{i18n("common_text_get_resource", {{"name", resDesRead::getName(resId)}}),
                  [resId] { collect(resId); }};
  return {};
}

// Its panel tells what is still missing.
std::optional<Step> wait() {
  const auto goal = castleOrWhatItNeeds();
  if (!goal) return {};
  return stepTo({goal->bid(), goal->dynamicId(), goal->iid(), goal->lv()});
}

// ---- for all others

// Of several one is enough: the hospitals heal together.
bool isIdle(int bid) {
  return std::ranges::any_of(playerCity().getBuildList().values(), [bid](const Building& building) {
    return building.bid() == bid && building.state() == BUILD_STATE::NORMAL &&
           module<cityBuildMgr>().entityOf(building)->checkCanTrainOrUpgrade();
  });
}

bool canBegin(const std::optional<Table>& technology) {
  if (!technology) return false;
  const TechnologyDetails next = module<technologyCtrl>().getTechnologyDetails(
      (*technology)["technologyID"], (*technology)["currentLevel"].integer());
  for (const Table& conditions : {next.build(), next.resources()})
    for (const Value& condition : conditions.values())
      if (!condition["isContentmented"].isTrue()) return false;
  return true;
}

std::optional<Step> research() {
  if (!isIdle(BUILDID::COLLEGE)) return {};
  const technologyCtrl::Recommended best = module<technologyCtrl>().getRecommendTechData();
  if (!canBegin(best.first) && !canBegin(best.second)) return {};
  return Step{i18n("common_text_417"),
              [] { mildGuideManager::starMildByNewPlayerQuestID(RESEARCH_TECHNOLOGY, {}); }};
}

// With a part of the stores: he has more to pay for.
int soldiersFor(int bid, int armyId) {
  constexpr double kShare = 1 / 3.0;
  double most = 1e6;
  for (const TrainResource& cost : armyLogic::isCanTrain(bid, armyId).cost._costRes())
    if (cost.rescount() > 0) most = std::min(most, cost.curcount() * kShare / cost.rescount());
  return int(most);
}

std::optional<Step> train() {
  constexpr int kFew = 20;
  for (int bid : {BUILDID::BARRACKS, BUILDID::STABLES, BUILDID::RANGE, BUILDID::CHARIOT_PLANT}) {
    const auto kinds = armyLogic::getCanTrainList(bid);
    const int count =
        isIdle(bid) && kinds.maxIndex ? soldiersFor(bid, kinds.list[kinds.maxIndex].armyid()) : 0;
    if (count >= kFew)
      return Step{i18n("common_text_3616"), [bid, count] {
                    mildGuideManager::starMildByNewPlayerQuestID(TRAIN_SOLDIERS,
                                                                 {{"bid", bid}, {"count", count}});
                  }};
  }
  return {};
}

std::optional<Step> heal() {
  const bool isHealing = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue).has_value();
  if (isHealing || !isIdle(BUILDID::HOSTPITAL) || !module<armyCtrl>().getTotalWoundedArmyCount())
    return {};
  return Step{i18n("mainUI_quest_heal"),
              [] { openHospital(playerCity().getBuildMaxLv(BUILDID::HOSTPITAL).lv); }};
}

std::optional<Step> hunt() {
  const bool isTired = module<lordInfoCtrl>().getBaseInfo().physical() < -HP_MONSTER;
  const int level = prey::highestLevel();
  // From a war map no way leads to them.
  if (isTired || !level || module<lordInfoCtrl>().isOnWarMap() ||
      module<kingdomMapCtrl>().getDispatchQueueCount())
    return {};
  return Step{i18n("task_name_503"),
              [level] { VornDGotoWorldMapPoint(prey::placeUpTo(level), true); }};
}

// What a rested lord recovers is lost, and a newcomer sees the world early.
std::optional<Step> huntRested() {
  const bool isRested = module<lordInfoCtrl>().getBaseInfo().physical() >= FULL_STAMINA;
  return isRested && playerCity().getCastleLv() > 1 ? hunt() : std::nullopt;
}

std::optional<Step> join() {
  if (module<allianceMgr>().hasJoinAlliance()) return {};
  return Step{i18n("common_text_167"), [] { openPanel("allianceJoinView"); }};
}

// It costs nothing, and they return it.
std::optional<Step> help() {
  if (!module<allianceMgr>().hasJoinAlliance() ||
      !module<allianceHelp>().getHelpList().otherhelplist().size())
    return {};
  return Step{i18n("task_name_506"), [] { openPanel("embassyView"); }};
}

using Ways = std::initializer_list<std::optional<Step> (*)()>;

std::optional<Step> firstOf(Ways ways) {
  for (auto* way : ways)
    if (auto step = way()) return step;
  return {};
}

// By their texts, when the player has last followed them.
struct Followed : PlayerModule {
  std::map<std::string, double> times;
};

// What he has looked at and left, he may not want now: then something else has its turn.
std::optional<Step> firstInTurn(Ways ways) {
  constexpr double kTurn = 300;
  const double now = serviceFunctions::systemTime();
  for (auto* way : ways) {
    auto step = way();
    // The phone's clock may have been set back.
    if (!step || std::abs(now - module<Followed>().times[step->text]) < kTurn) continue;
    step->go = [text = step->text, now, go = step->go] {
      module<Followed>().times[text] = now;
      go();
    };
    return step;
  }
  return {};
}

}  // namespace

std::optional<Step> questLine::next() {
  if (auto step = freeEnd()) return step;
  if (auto step = firstInTurn({&cargo})) return step;
  const bool hasBuilder = buildLogic::getIdleBuildQueue().seconds > 0;
  if (hasBuilder) {
    if (auto step = open()) return step;
    if (auto step = firstInTurn({&huntRested})) return step;
    if (auto step = firstOf({&fetch, &gather})) return step;
    if (!lackingForCastle().isEmpty())
      if (auto step = firstInTurn({&chest})) return step;
    if (auto step = build()) return step;
  }
  if (auto step = firstInTurn({&chest, &hunt, &heal, &train, &join, &research, &help})) return step;
  if (!hasBuilder) return firstOf({&open, &wait});
  if (auto step = improve()) return step;
  // Who has seen what the castle still lacks can hunt for it as long as he is fit.
  if (auto step = firstInTurn({&wait})) return step;
  return firstOf({&hunt, &wait});
}
