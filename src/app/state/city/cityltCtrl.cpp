#include "app/state/city/cityltCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/base/configTable.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

namespace {

const ConfigTable builds("build");
const ConfigTable armies("army");
const ConfigTable events("cityEvent");
const ConfigTable areas("cityArea");
const ConfigTable freeTimeSources("freeTimeSource");
const ConfigTable resources("resource");

constexpr double kLeastForBoost = 40, kMostForBoost = 60;  // gold
constexpr int kHighWarLevels = 40;  // building levels above this need advanced badges

// `first` is the value of the first level, `growth` the factor from each level to the next.
double grown(double first, double growth, int lv) {
  double value = first * std::pow(growth, lv - 1);
  double step = std::pow(10, std::max(0.0, std::floor(std::log10(std::max(value, 1.0))) - 2));
  return std::round(value / step) * step;  // rounded to three digits, which are easier to read
}

// What the level `lv` costs. Leaves out resources that a castle of the same level can't have yet.
// Some costs have a growth factor of their own.
Table grownCosts(const Table& row, double growth, int lv) {
  const Table others = row["costGrowth"].table();
  Table costs;
  for (const auto& [id, count] : pairsOf(row["costRes"].table())) {
    if (lv <= resources.value(id, "unlockLv").num()) continue;
    costs.push(id);
    costs.push(grown(count.num(), others.byId(id).num(growth), lv));
  }
  return costs;
}

// Returns which levels of other buildings the level `lv` needs: for the castle, walls of the level
// before; for others, a castle of the same level, or of the level that opens the building. Each
// castle level allows ten more levels of a building with war levels.
Table conditions(const Table& row, int bid, int lv) {
  constexpr int kFirstOfWar = 12, kLevelsOfWar = 10;
  if (bid == BUILDID::CASTLE) {
    if (lv < 3) return {};
    return Table::list({BUILDID::WALLS, lv - 1});
  }
  const bool hasWarLevels = row[BUILD_ATTR::MAXLV].integer() > CASTLE_MAXLV_NOWAR;
  int castleLv = hasWarLevels ? kFirstOfWar + lv / kLevelsOfWar : lv;
  if (lv == 1 || hasWarLevels) castleLv = std::max(castleLv, row[BUILD_ATTR::OPENWL].integer());
  return Table::list({BUILDID::CASTLE, std::min(castleLv, CASTLE_MAXLV_NOWAR)});
}

}  // namespace

Value cityltCtrl::buildAttr(BuildingId bid, std::string_view attribute) {
  return builds.value(bid, attribute);
}

Value cityltCtrl::buildLvInfo(BuildingId bidValue, int lv, std::string_view column) {
  Table row = builds.row(bidValue);
  if (lv < 1 || lv > row[BUILD_ATTR::MAXLV].integer()) return {};
  int bid = bidValue.integer();
  double growth = row["growth"].num(1.4);
  if (column == BUILD_LVINFO::BID) return bid;
  if (column == BUILD_LVINFO::BLV) return lv;
  if (column == BUILD_LVINFO::BTYPE) return row[BUILD_ATTR::BTYPE];
  if (column == BUILD_LVINFO::PRECOND) return conditions(row, bid, lv);
  if (column == BUILD_LVINFO::COSTRES) {
    Table costs = grownCosts(row, growth, lv);
    if (lv > CASTLE_MAXLV_NOWAR && !row["warBadges"].isNothing()) {
      costs.push(gBadgeItemID::COMMON_BADGE_ID);
      costs.push(row["warBadges"]);
      if (lv > kHighWarLevels) {
        costs.push(gBadgeItemID::ADVANCED_BADGE_ID);
        costs.push(row["advancedBadges"]);
      }
    }
    return costs;
  }
  // One item can pay for a boost of any level, so the price in gold must not vary much with the
  // level.
  if (column == "addOutputCostGold")
    return std::clamp(row[column].num() * lv, kLeastForBoost, kMostForBoost);
  Table levels = row["levels"].table();
  Value first = levels[column];
  if (column == "resId") return first;
  if (const Value steady = row["steady"][column]; steady.isTable())
    return std::max(steady["first"].num() + steady["step"].num() * (lv - 1), steady["least"].num());
  return first.isNumber() ? Value(grown(first.num(), growth, lv)) : first;
}

Value cityltCtrl::getOpenGoundInfo(int areaId, std::string_view column) {
  return areas.value(areaId, column);
}

Table cityltCtrl::getFreeTimeSourceData() {
  const int vipLv = module<vipCtrl>().getCurrentVipLv();
  int next = vipLv + 1;  // the next VIP level that adds free time
  while (next < VIP_MAX_LV && vipLocalData::getFreeTime(next) <= vipLocalData::getFreeTime(vipLv))
    ++next;
  Table sources;
  for (const Table::Entry& e : freeTimeSources.rows()) {
    Table source = e.value.table().copy();
    if (!source.has("originIcon")) source.set("originIcon", vipLocalData::getVipChatSprite(next));
    sources.push(source);
  }
  return sources;
}

bool cityltCtrl::isOpenWL(BuildingId bid) { return buildAttr(bid, BUILD_ATTR::OPENWL).num() > 0; }

// If the level unlocks several troops, returns the best one.
std::optional<int> cityltCtrl::getUnlockArmy(BuildingId bid, int lv) {
  std::optional<int> best;
  for (const Table::Entry& e : armies.rows()) {
    Table army = e.value.table();
    if (army[ARMY_ATTR::BARRACK_ID].num() == bid.num() &&
        army[ARMY_ATTR::BARRACK_LEVEL].num() == lv)
      best = std::max(best.value_or(0), army[ARMY_ATTR::ARMY_ID].integer());
  }
  return best;
}

int zym_cityltCtrl::getBuildTypeClient(BuildingId bid) {
  return builds.value(bid, "clientType").integer();
}

Table zym_cityltCtrl::getEventData(const Value& eventId) { return events.row(eventId); }
