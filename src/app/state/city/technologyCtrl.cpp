#include "app/state/city/technologyCtrl.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/endedWorks.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/workPrice.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

PLAYER_MODULE(technologyCtrl);

namespace {

constexpr BonusId kEffects[] = {
    {PlayerBonus::Building, gTechnologyType::CONSTRUCTION_SPEED},
    {PlayerBonus::Research, gTechnologyType::TECH_RESEARCH_SPEED_BOOST},
    {PlayerBonus::Training, gTechnologyType::SOLDIERS_TRAIN_SPEED},
    {PlayerBonus::TrapBuilding, gTechnologyType::CONSTRUCTION_SPEED_TRAP},
    {PlayerBonus::Healing, gTechnologyType::WOUNDED_REPLY},
    {PlayerBonus::Stamina, gTechnologyType::PHYSICAL_REPLY},
    {PlayerBonus::March, gTechnologyType::MARCH_SPEED},
    {PlayerBonus::MarchOnMonster, gTechnologyType::KILL_MARCH_SPEED},
    {PlayerBonus::Gathering, gTechnologyType::RES_COLLECTION_SPEED_BOOST},
    {PlayerBonus::GoldGathering, gTechnologyType::GOLD_COLLECTION},
    {PlayerBonus::FoodGathering, gTechnologyType::FOOD_COLLECTION},
    {PlayerBonus::WoodGathering, gTechnologyType::WOOD_COLLECTION},
    {PlayerBonus::IronGathering, gTechnologyType::IRON_COLLECTION},
    {PlayerBonus::MithrilGathering, gTechnologyType::MITHRIL_COLLECTION},
    {PlayerBonus::FoodOutput, gTechnologyType::FOOD_PRODUCTIVITY},
    {PlayerBonus::WoodOutput, gTechnologyType::WOOD_PRODUCTIVITY},
    {PlayerBonus::IronOutput, gTechnologyType::IRON_PRODUCTIVITY},
    {PlayerBonus::MithrilOutput, gTechnologyType::MITHRIL_PRODUCTIVITY},
    {PlayerBonus::CrystalOutput, gTechnologyType::CRYSTAL_PRODUCTIVITY_BOOST},
    {PlayerBonus::FoodOutput, gTechnologyType::RES_PRODUCTIVITY_BOOST},
    {PlayerBonus::WoodOutput, gTechnologyType::RES_PRODUCTIVITY_BOOST},
    {PlayerBonus::IronOutput, gTechnologyType::RES_PRODUCTIVITY_BOOST},
    {PlayerBonus::MithrilOutput, gTechnologyType::RES_PRODUCTIVITY_BOOST},
    {PlayerBonus::CrystalOutput, gTechnologyType::RES_PRODUCTIVITY_BOOST},
    {PlayerBonus::Load, gTechnologyType::FORCE_LOAD},
    {PlayerBonus::MarchSize, gTechnologyType::SINGLE_TROOP_STRENGTH},
    {PlayerBonus::MarchSize, gTechnologyType::EXPEDITION_TROOPS},
    {PlayerBonus::MarchSize, gTechnologyType::SOLDIER_COMPILE},
    {PlayerBonus::RallySize, gTechnologyType::WARHALL_CAPACITY_VALUE_BOOST},
    {PlayerBonus::Beds, gTechnologyType::WOUNDED_QUANTITY},
    {PlayerBonus::TrapRoom, gTechnologyType::TRAP_CAP},
    {PlayerBonus::SafeStores, gTechnologyType::WAREHOUSE_PROTECTION},
    {PlayerBonus::WallDefence, gTechnologyType::DEFENSE_ADD},
    {PlayerBonus::ArmyFood, gTechnologyType::FRCES_CONSUMPTION},
    {PlayerBonus::BuildingCosts, gTechnologyType::BUILD_COST_REDUCE},
};

double researched(int effect) { return module<technologyCtrl>().getTechnologyPower(effect); }

const FeatureEntry<BonusSource> ofResearch({[](PlayerBonus bonus) {
  double share = addedBy(kEffects, bonus, researched);
  if (bonus == PlayerBonus::MarchSize) {
    const int ground = module<lordInfoCtrl>().getPlayerBattleGround();
    if (ground == gPlayerBattleGround::PYRAMID)
      share += researched(gTechnologyType::PYRAMID_SINGLE_TROOP_STRENGTH);
    if (askModule("conquestWarCtrl", "isFought").isTrue())
      share += researched(gTechnologyType::CONQUEST_WAR_SINGLE_TROOP_STRENGTH);
  }
  return share;
}});

// The effects that lower the costs of a whole tree.
constexpr std::pair<std::string_view, int> kCheaperTrees[] = {
    {TECHNOLOGY_ATTR::resource, gTechnologyType::RESOURCE_TECH_COST_REDUCE},
    {TECHNOLOGY_ATTR::cityDevelop, gTechnologyType::CITY_DEVELOP_TECH_COST_REDUCE},
    {TECHNOLOGY_ATTR::military, gTechnologyType::MILITARY_TECH_COST_REDUCE},
    {TECHNOLOGY_ATTR::anchor, gTechnologyType::ANCHOR_TECH_COST_REDUCE},
    {TECHNOLOGY_ATTR::soldier, gTechnologyType::SOLDIER_TECH_COST_REDUCE},
    {TECHNOLOGY_ATTR::leader, gTechnologyType::LEADER_TECH_COST_REDUCE},
    {TECHNOLOGY_ATTR::special, gTechnologyType::SPECIAL_TECH_COST_REDUCE},
};

std::string effectText(TechnologyId tid, int level) {
  if (collegeDesRead::getType(tid) == TECHNOLOGY_ATTR::special)
    return kestAttributeltCtrl::getAttrEffectValueByIdStr(
        collegeDesRead::row(tid)["effect"].integer(), collegeDesRead::effectOfLevel(tid, level));
  double percent = collegeDesRead::effectOfLevel(tid, level) / 10;
  return i18n("tech_effect", {{"value", percent}});
}

Table levels() { return records("technology")["levels"].table(); }  // by id

// The college level needed to raise a technology from `level` to the next one; never more than the
// highest college level that can be built.
int neededCollegeLv(const Table& row, int level) {
  return std::min(row["collegeLv"].integer() + level,
                  cityltCtrl::buildAttr(BUILDID::COLLEGE, BUILD_ATTR::MAXLV).integer());
}

}  // namespace

// A damaged saved game may contain any level.
int technologyCtrl::level(TechnologyId tid) const {
  constexpr int kBeyondAll = 1000;
  return std::clamp(levels().byId(tid).integer(), 0, kBeyondAll);
}

Table technologyCtrl::getResearchCosts(TechnologyId tid, int level) {
  const Table costs = collegeDesRead::costOfLevel(tid, level);
  const std::string tree = collegeDesRead::getType(tid);
  for (const auto& [cheaper, effect] : kCheaperTrees)
    if (cheaper == tree) return reducedCosts(costs, researched(effect));
  return costs;
}

int technologyCtrl::getQueueType(TechnologyId tid) {
  return collegeDesRead::getType(tid) == TECHNOLOGY_ATTR::wartechnology
             ? gQueueTypeDef::war_tech_research
             : gQueueTypeDef::technology_upgrade_queue;
}

std::optional<Technology> technologyCtrl::getTechnoDataByID(TechnologyId tid,
                                                            const Value& category) const {
  if (!collegeDesRead::has(tid)) return {};
  return Table{{"technologyID", tid.integer()},
               {"currentLevel", level(tid)},
               {"maxLevel", collegeDesRead::row(tid)["maxLevel"]},
               {"isOpened", getTechnologyIsOpen(tid)}};
}

// A soldier can only be evolved if the player can already train it.
static Table neededBuildings(const Table& row, int level) {
  const auto needed = [](BuildingId bid, int lv) {
    return Table{{"bid", bid},
                 {"consumeLevel", lv},
                 {"isContentmented", playerCity().getBuildMaxLv(bid) >= lv}};
  };
  Table buildings = Table::list({needed(BUILDID::COLLEGE, neededCollegeLv(row, level))});
  if (const Value army = row["army"]; !army.isNothing())
    buildings.push(needed(armyltCtrl::armyAttr(army, ARMY_ATTR::BARRACK_ID),
                          armyltCtrl::armyAttr(army, ARMY_ATTR::BARRACK_LEVEL).integer()));
  return buildings;
}

TechnologyDetails technologyCtrl::getTechnologyDetails(TechnologyId tid, int level,
                                                       bool ofNext) const {
  Table row = collegeDesRead::row(tid);
  int next = level + 1;
  Table tech, badges, resources;
  for (const auto& [id, needed] : pairsOf(row["needTech"].table()))
    tech.push(Table{{"tid", id},
                    {"consumeLevel", needed},
                    {"isContentmented", this->level(id) >= needed.num()}});
  const Table costs = getResearchCosts(tid, next);
  const luckyDayActivityCtrl& luckyDay = module<luckyDayActivityCtrl>();
  constexpr int kEffect = gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH;
  for (const auto& [id, needed] : pairsOf(costs)) {
    const double owned = playerGoods::count(id);
    const double today = luckyDay.getResultCost(id, needed.num(), kEffect);
    Table& conditions = gBadgeItemID::isBadge(id.integer()) ? badges : resources;
    conditions.push(Table{{"rid", id},
                          {"consumeResource", needed},
                          {"currentResource", owned},
                          {"isContentmented", owned >= needed.num()},
                          {"isLuckyContentmented", owned >= today}});
  }
  const int qtype = getQueueType(tid);
  const double seconds = collegeDesRead::timeOfLevel(tid, next);
  auto studied = studyingTechnology(qtype).technology;
  Table upgrading = Table::list({tid, level});
  if (studied && studied->technologyID() == tid.num()) upgrading.push(next);
  Table details{{"build", neededBuildings(row, level)},
                {"tech", tech},
                {"wartool", badges},
                {"resources", resources},
                {"currentLevelEffect", effectText(tid, level)},
                {"nextLevelEffect", effectText(tid, next)},
                {"upgradeIngTechnology", upgrading},
                {"technologyTime", seconds}};
  // Only computed on request: trees ask for many technologies at each change, and show no price.
  if (ofNext)
    details.set("cost", playerGoods::goldForMissing(luckyDay.getResultCosts(costs, kEffect)) +
                            serviceFunctions::timeConvertToGold(
                                getPaidTime(getResearchTime(seconds, qtype))));
  return details;
}

bool technologyCtrl::getTechnologyIsOpen(TechnologyId tid, int level) const {
  Table row = collegeDesRead::row(tid);
  for (const Value& building : neededBuildings(row, 0).values())
    if (!building["isContentmented"].isTrue()) return false;
  for (const auto& [id, needed] : pairsOf(row["needTech"].table()))
    if (this->level(id) < needed.num()) return false;
  return true;
}

Table technologyCtrl::getTechnologyEffectList(const Table& technologies) const {
  Table effects;
  for (const Value& t : technologies.values()) {
    const Table row = collegeDesRead::row(t[1]);
    effects.push(Table{{"id", row["effect"]},
                       {"value", collegeDesRead::effectOfLevel(t[1], t[2].integer())}});
    for (const auto& [id, valuePerLevel] : pairsOf(row["alsoEffects"].table()))
      effects.push(Table{{"id", id}, {"value", valuePerLevel.num() * t[2].num()}});
  }
  return effects;
}

double technologyCtrl::getTechnologyPower(BuffId buffId) const {
  double perMille = 0;
  for (const Table::Entry& e : levels()) {
    const Table row = collegeDesRead::row(e.key);
    // Leaves out the skills of special soldiers, whose effect ids mean something else.
    if (row["effect"].num() == buffId.num() && row["tree"] != TECHNOLOGY_ATTR::special)
      perMille += collegeDesRead::effectOfLevel(e.key, e.value.integer());
  }
  return perMille / 1000;
}

double technologyCtrl::getFreeSpeedUpTime() const { return buildLogic::getFreeSpeedUpTime(); }

double technologyCtrl::getPaidTime(double seconds) const {
  return std::max(0.0, seconds - getFreeSpeedUpTime());
}

double technologyCtrl::getResearchTime(double seconds, int queueType) const {
  return hurriedTime(seconds, PlayerBonus::Research);
}

technologyCtrl::Studying technologyCtrl::studyingTechnology(int queueType) const {
  auto queue = module<queueCtrl>().queryQueue(queueType ? queueType
                                                        : gQueueTypeDef::technology_upgrade_queue);
  if (!queue) return {};
  Value tid = queue->data()["technologyID"];
  return {getTechnoDataByID(tid), collegeDesRead::getType(tid)};
}

// The two open technologies whose next level takes the least time. Those that need a higher college
// come last.
technologyCtrl::Recommended technologyCtrl::getRecommendTechData() const {
  Recommended found;
  using Rank = std::pair<bool, double>;
  Rank firstRank, secondRank;
  const int collegeLv = playerCity().getBuildMaxLv(BUILDID::COLLEGE);
  for (std::string_view tree :
       {TECHNOLOGY_ATTR::resource, TECHNOLOGY_ATTR::cityDevelop, TECHNOLOGY_ATTR::military}) {
    for (const Value& tid : collegeDesRead::getTree(tree).values()) {
      Technology technology = *getTechnoDataByID(tid);
      const int level = technology.currentLevel();
      if (!technology.isOpened() || level >= technology.maxLevel()) continue;
      const Rank rank{collegeLv < neededCollegeLv(collegeDesRead::row(tid), level),
                      collegeDesRead::timeOfLevel(tid, level + 1)};
      Table record{{"technologyID", technology.technologyID()},
                   {"technologyType", tree},
                   {"technologyTypeKeyStr", tree},
                   {"currentLevel", level},
                   {"technologyMaxLevel", technology.maxLevel()}};
      if (!found.first || rank < firstRank) {
        found.second = found.first;
        secondRank = firstRank;
        found.first = record;
        firstRank = rank;
      } else if (!found.second || rank < secondRank) {
        found.second = record;
        secondRank = rank;
      }
    }
  }
  return found;
}

Table technologyCtrl::getTechTypeName(const Value& technologyType) const {
  return {{"title", "tech_tree_" + technologyType.text()},
          {"bannerPng", "bg_tech_" + technologyType.text() + ".png"}};
}

// ---- requests

// Sends the order with the price in gold that the player is shown.
static Request studyAt(const technologyCtrl& college, int id, int operateMode) {
  const auto technology = college.getTechnoDataByID(id);
  const int next = technology ? technology->currentLevel() + 1 : 1;
  const Table costs = module<luckyDayActivityCtrl>().getResultCosts(
      technologyCtrl::getResearchCosts(id, next), gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  const double seconds = college.getPaidTime(college.getResearchTime(
      collegeDesRead::timeOfLevel(id, next), technologyCtrl::getQueueType(id)));
  const int ended = endedWorks(technologyCtrl::getQueueType(id), operateMode);
  return technologyCtrl::study(id, operateMode, ended, workPrice(costs, seconds, operateMode),
                               next);
}

Request technologyCtrl::research(int technologyID, int condition, const Value&) {
  const bool isShort = condition == UPGRADE_CONDITION::RESOURCES_NOT_ENOUGH;
  return studyAt(*this, technologyID, isShort ? OPERATE_MODE::GOLD_REPLACE : OPERATE_MODE::NORMAL);
}

Request technologyCtrl::instantResearch(int technologyID, const Value&) {
  return studyAt(*this, technologyID, OPERATE_MODE::IMMEDIATELY);
}

Request technologyCtrl::cancleTechnology(int queueType) {
  return module<queueCtrl>().cancelQueueReq(queueType);
}
