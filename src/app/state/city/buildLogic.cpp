#include "app/state/city/buildLogic.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildingBonus.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

namespace {

constexpr ConfigTable resources("resource");

constexpr int kLevelsPerWarLevel = 10;
constexpr int kMarchTechnologies[] = {24011, 24017, 24033};
constexpr int kFirstMarch = 1;
constexpr double kMarchBase = 2000, kMarchPerCastleLv = 1500;  // soldiers
constexpr double kMarchPerStar = 0.02;  // the share that each star of a hero adds

// The value in a column for the player's highest building of one kind.
double valueOf(int bid, std::string_view column) {
  return cityltCtrl::buildLvInfo(bid, playerCity().getBuildMaxLv(bid).lv, column).num();
}

// The research and the bonus that raise the output of a kind of building.
struct Producer {
  int bid, research;
  PlayerBonus bonus;
};
constexpr Producer kProducers[] = {
    {BUILDID::FARM, gTechnologyType::FOOD_PRODUCTIVITY, PlayerBonus::FoodOutput},
    {BUILDID::SAWMILL, gTechnologyType::WOOD_PRODUCTIVITY, PlayerBonus::WoodOutput},
    {BUILDID::IRON_MINE, gTechnologyType::IRON_PRODUCTIVITY, PlayerBonus::IronOutput},
    {BUILDID::STEEL, gTechnologyType::MITHRIL_PRODUCTIVITY, PlayerBonus::MithrilOutput},
    {BUILDID::CRYSTAL_MINE, gTechnologyType::CRYSTAL_PRODUCTIVITY_BOOST,
     PlayerBonus::CrystalOutput},
};
const Producer& producerOf(BuildingId bid) {
  for (const Producer& producer : kProducers)
    if (producer.bid == bid.num()) return producer;
  return kProducers[0];
}

int researchedMarches() {
  return int(std::ranges::count_if(kMarchTechnologies, [](int tid) {
    auto technology = module<technologyCtrl>().getTechnoDataByID(tid);
    return technology && technology->currentLevel() > 0;
  }));
}

}  // namespace

buildLogic::WarLevel buildLogic::isBuildWarLv(int level) {
  int above = std::clamp(level, 0, CASTLE_MAXLV_WAR) - CASTLE_MAXLV_NOWAR;
  if (above <= 0) return {};
  return {true, above / kLevelsPerWarLevel,
          double(above % kLevelsPerWarLevel) / kLevelsPerWarLevel};
}

int buildLogic::transformBuildLvToWarLv(int level) { return isBuildWarLv(level).warLv; }

buildLogic::MarchSize buildLogic::getExpArmyCount(const Table& heroIds) {
  double base = kMarchBase + playerCity().getCastleLv() * kMarchPerCastleLv, share = 0;
  for (const Value& id : heroIds.values())
    if (auto hero = module<heroCtrl>().getHero(id)) share += hero->star() * kMarchPerStar;
  share += bonusOf(PlayerBonus::MarchSize) +
           module<heroCtrl>().getSkillBonus(heroIds, gBuffEffect::MARCH_LIMIT_BOOST);
  return {wholeBelow(base * (1 + share)), base};
}

buildLogic::BuildingSum buildLogic::getEmbassyReinforcements() {
  return {wholeBelow(valueOf(BUILDID::EMBASSY, "reinforcements") *
                     (1 + bonusOf(PlayerBonus::Reinforcements)))};
}
buildLogic::BuildingSum buildLogic::getHallofwarCapacity() {
  return {
      wholeBelow(valueOf(BUILDID::HALL_OF_WAR, "rally") * (1 + bonusOf(PlayerBonus::RallySize)))};
}
buildLogic::BuildingSum buildLogic::getWallDefence() {
  return {
      wholeBelow(valueOf(BUILDID::WALLS, "defValue") * (1 + bonusOf(PlayerBonus::WallDefence)))};
}
// A turret's strength is its power and a fixed amount for each level: in small cities, the power
// alone would hardly harm the first soldiers.
buildLogic::BuildingSum buildLogic::getTurretAttack() {
  constexpr double kOfEachLevel = 500;
  BuildingSum all;
  for (const Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::TURRET)
      all.total +=
          cityltCtrl::buildLvInfo(building.bid(), building.lv(), BUILD_LVINFO::POWER).num() +
          kOfEachLevel * building.lv();
  return all;
}
buildLogic::BuildingSum buildLogic::getMarketRate() {
  return {valueOf(BUILDID::MARKET, "tax") / 100};
}
buildLogic::BuildingSum buildLogic::getMarketWeight() { return {valueOf(BUILDID::MARKET, "load")}; }

// The depot protects its full capacity of food and of wood, and less of rarer resources.
buildLogic::DepotRoom buildLogic::getDepotRoom(ResourceId resId) {
  const int lv = playerCity().getBuildMaxLv(BUILDID::DEPOT);
  const double room = cityltCtrl::buildLvInfo(BUILDID::DEPOT, lv, "capacity").num() *
                      resources.value(resId, "safeShare").num();
  return {wholeBelow(room * (1 + bonusOf(PlayerBonus::SafeStores))), wholeBelow(room)};
}

buildLogic::MarchCapacity buildLogic::getExpQueueCount() {
  int ofVip = vipLocalData::getMarchCount(module<vipCtrl>().getCurrentVipLv());
  MarchCapacity marches{.tech_add = std::min(researchedMarches(), SCIENCE_MARCH_ADD),
                        .vip_add = std::min(ofVip, VIP_MARCH_ADD)};
  marches.total = std::min(kFirstMarch + marches.tech_add + marches.vip_add, MAX_MARCH_TROOP);
  return marches;
}

std::optional<int> buildLogic::marchTechnology(int techAdd) {
  if (techAdd < 0 || techAdd >= int(std::size(kMarchTechnologies))) return {};
  return kMarchTechnologies[techAdd];
}

bool buildLogic::isAllDirtyUnlocked(const cityBase& city) {
  return std::ranges::none_of(city.getBuildList().values(), [](const Value& building) {
    return zym_cityltCtrl::getBuildTypeClient(building["bid"]) == ZYM_BUILD_TYPE::OBSTACLE;
  });
}

std::optional<int> buildLogic::getBuildID(ResourceId resId) {
  using namespace BUILDID;
  for (int bid : {FARM, SAWMILL, IRON_MINE, STEEL, CRYSTAL_MINE})
    if (cityltCtrl::buildLvInfo(bid, 1, "resId").num() == resId.num()) return bid;
  return {};
}

buildLogic::ResOutput& buildLogic::ResOutput::operator+=(const ResOutput& other) {
  for (double ResOutput::*part :
       {&ResOutput::baseoutput, &ResOutput::total, &ResOutput::totaladd, &ResOutput::vip_count,
        &ResOutput::tech_count, &ResOutput::skill_count, &ResOutput::build_count,
        &ResOutput::wargem_count, &ResOutput::equipcount})
    this->*part += other.*part;
  return *this;
}

buildLogic::ResOutput buildLogic::getResOutputHour(BuildingId bid, int lv, PlotId iid) {
  ResOutput made;
  const double base = cityltCtrl::buildLvInfo(bid, lv, "output").num();
  if (base <= 0) return made;
  const buffCtrl& buffs = module<buffCtrl>();
  const auto from = [&](int source) {
    return base * buffs.getBuffEffect(gBuffEffect::RESOURCE_OUTPUT_BOOST, source) / 1000;
  };
  made.baseoutput = base;
  made.vip_count = from(gBuffSource::VIP);
  made.skill_count = from(gBuffSource::SKILL);
  made.wargem_count = from(gBuffSource::WAR_GEM);
  made.equipcount = from(gBuffSource::EQUIPMENT);
  const Producer& producer = producerOf(bid);
  made.build_count = base * buildingBonus::getShare(producer.bonus);
  const technologyCtrl& research = module<technologyCtrl>();
  made.tech_count = made.equipcount +
                    base * (research.getTechnologyPower(producer.research) +
                            research.getTechnologyPower(gTechnologyType::RES_PRODUCTIVITY_BOOST));
  const std::optional<BuildCell> cell = playerCity().getBuildCell(bid, iid);
  if (cell && cell->info().boostUntil() > serviceFunctions::systemTime()) made.add_tool = 2;
  made.total = (base * (1 + bonusOf(producer.bonus)) + made.wargem_count) * made.add_tool;
  made.totaladd = made.total - base;
  return made;
}

double buildLogic::speedUpSeconds(ItemId itemId) {
  return backpackltCtrl::getSpeedUpType(itemId) ? backpackltCtrl::getResult(itemId)[1].num() : 0;
}

buildLogic::SpeedUpTool buildLogic::getBestSpeedUpTool(double seconds, const Table& items) {
  SpeedUpTool best;
  double bestSpan = 0;
  int place = 0;
  for (const Value& item : items.values()) {
    ++place;
    double span = speedUpSeconds(item["id"]);
    if (span <= 0) continue;
    bool fits = seconds <= 0 || span <= seconds, didFit = seconds <= 0 || bestSpan <= seconds;
    bool isBetter = !best.place || (fits != didFit ? fits : fits == (span > bestSpan));
    if (!isBetter) continue;
    bestSpan = span;
    double wanted = seconds > 0 ? std::max(1.0, std::floor(seconds / span)) : 1;
    best = {place, int(std::min(wanted, item["count"].num()))};
  }
  return best;
}

bool buildLogic::buildLvIsFull(BuildingId bid, PlotId iid) {
  auto building = playerCity().getBuildCell(bid, iid);
  return building &&
         building->info().lv() >= cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer();
}

bool buildLogic::isBuildingUnlock(BuildingId bid, PlotId iid) {
  auto building = playerCity().getBuildCell(bid, iid);
  return building && building->info().state() != BUILD_STATE::LOCK;
}
