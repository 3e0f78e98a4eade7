#include "app/state/city/buildMoreInfoRead.h"

#include <algorithm>

#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildingBonus.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"

namespace {

constexpr int kStepsOfWarLevel = 10;

const ConfigTable builds("build"), armies("army"), technologies("technology"),
    resources("resource");

// A value of a building's levels that players see. `kColumns` gives the order of the columns.
struct Column {
  std::string_view name;
  const char* title;     // null when the title depends on the building
  bool isShare = false;  // whether the value is a percentage
  bool isAdded = false;  // whether the value adds to others, and so has a plus sign
  std::string amount(double value) const {
    return isShare ? percentText(value) : thousandsText(value);
  }
  std::string text(double value) const {
    return isAdded ? leftToRight("+" + amount(value)) : amount(value);
  }
  std::string titleOf(BuildingId bid) const {
    // The capacity of a wishing well is what a wish brings.
    if (name == "capacity" && (bid == BUILDID::WISHING_WELL || bid == ZYM_BUILDID::WISH_FOUNTAIN))
      return i18n("buff_title_118");
    return i18n(title ? title : buildingBonus::getTitle(bid));
  }
};
constexpr Column kColumns[] = {
    {"output", "build_value_output"},
    {"capacity", "build_value_capacity"},
    {"defValue", "build_value_defence"},
    {"trapRoom", "train_trap_volume"},
    {.name = "trained", .title = "buff_title_119", .isAdded = true},
    {.name = "traps", .title = "build_value_traps", .isAdded = true},
    {"promoted", "build_value_promoted"},
    {.name = "forgeSpeed", .title = "buff_title_72", .isShare = true, .isAdded = true},
    {.name = buildingBonus::kColumn, .title = nullptr, .isShare = true, .isAdded = true},
    {.name = "revived", .title = "build_value_revived", .isAdded = true},
    {"reinforcements", "buff_title_63"},
    {"rally", "buff_title_62"},
    {"load", "march_weight"},
    {.name = "tax", .title = "bulidDyf_title_1122", .isShare = true},
    {BUILD_LVINFO::POWER, "build_value_power"},
};

// Whether the player can ask for an explanation of the value.
bool isExplained(BuildingId bid, const Column& column) {
  constexpr int kExplained[] = {BUILDID::HOSTPITAL, BUILDID::MILITARY_TENT, BUILDID::MARKET,
                                BUILDID::ELITE_PALACE};
  return column.name != BUILD_LVINFO::POWER && std::ranges::count(kExplained, bid.num()) > 0;
}

// The entry of the lowest level above the given one.
std::optional<buildMoreInfoRead::Unlocked> nextOf(const ConfigTable& table, int above,
                                                  Fn<int(const Value& row)> levelOf) {
  std::optional<buildMoreInfoRead::Unlocked> next;
  for (const Table::Entry& e : table.rows()) {
    const int level = levelOf(e.value);
    if (level > above && (!next || level < next->level)) next = {Value(e.key).integer(), level};
  }
  return next;
}

// How much of each resource the depot protects.
Table keptRows() {
  constexpr int kOfResource = 4;  // the `moreInfoType` of a row whose title is a resource's id
  Table rows;
  for (const Table::Entry& e : resources.rows()) {
    const buildLogic::DepotRoom room = buildLogic::getDepotRoom(e.key);
    if (room.base <= 0) continue;
    Table row{{"title", Value(e.key).integer()},
              {"value", thousandsText(room.base)},
              {"moreInfoType", kOfResource}};
    if (room.total > room.base) row.set("plusValue", room.total - room.base);
    rows.push(row);
  }
  return rows;
}

// How much the player's bonuses add to the value that a column gives for a building.
double moreThanTold(std::string_view column, double value, const Building& building) {
  if (column == "output")
    return wholeBelow(
        buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid()).totaladd);
  if (column == "capacity" && buildLogic::getOutBuildIsResBuild(building.bid())) {
    const buildLogic::ResOutput made =
        buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid());
    return wholeBelow(value * (made.total / made.baseoutput - 1));
  }
  struct More {
    int bid;
    std::string_view column;
    PlayerBonus bonus;
  };
  constexpr More kBonuses[] = {
      {BUILDID::WALLS, "defValue", PlayerBonus::WallDefence},
      {BUILDID::WALLS, "trapRoom", PlayerBonus::TrapRoom},
      {BUILDID::HOSTPITAL, "capacity", PlayerBonus::Beds},
      {BUILDID::MILITARY_TENT, "trained", PlayerBonus::Training},
      {BUILDID::BARRACKS, "trained", PlayerBonus::Training},
      {BUILDID::STABLES, "trained", PlayerBonus::Training},
      {BUILDID::RANGE, "trained", PlayerBonus::Training},
      {BUILDID::CHARIOT_PLANT, "trained", PlayerBonus::Training},
      {BUILDID::FORTRESS, "traps", PlayerBonus::TrapBuilding},
      {BUILDID::FORTRESS, "traps", PlayerBonus::TrapRoom},
      {BUILDID::EMBASSY, "reinforcements", PlayerBonus::Reinforcements},
      {BUILDID::HALL_OF_WAR, "rally", PlayerBonus::RallySize},
  };
  double share = 0;
  for (const More& more : kBonuses)
    if (building.bid() == more.bid && column == more.column) share += bonusOf(more.bonus);
  return wholeBelow(value * share);
}

Table textCell(const std::string& text) { return {{"text", text}, {"kind", "string"}}; }

}  // namespace

std::optional<buildMoreInfoRead::Unlocked> buildMoreInfoRead::getNextUnlockedInfo(BuildingId bid,
                                                                                  int level) {
  switch (bid.integer()) {
    case BUILDID::CASTLE:
      return nextOf(builds, level, [](const Value& row) {
        // Leaves out buildings that this edition doesn't have, such as the wishing well.
        const bool hasPlace = row["isbuild"].integer() || playerCity().getBuildCount(row["bid"]);
        return hasPlace ? row[BUILD_ATTR::OPENWL].integer() : 0;
      });
    case BUILDID::COLLEGE:
      return nextOf(technologies, level,
                    [](const Value& row) { return row["collegeLv"].integer(); });
    default: {
      auto next = nextOf(armies, level, [&](const Value& row) {
        return row["barrackID"].num() == bid.num() ? row["barrackLevel"].integer() : 0;
      });
      if (next) next->id = *cityltCtrl::getUnlockArmy(bid, next->level);
      return next;
    }
  }
}

Table buildMoreInfoRead::getUpgradeInfoData(BuildingId bid, PlotId iid) {
  Table entries;
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return entries;
  const int lv = cell->info().lv();
  for (const Column& column : kColumns) {
    const Value next = cityltCtrl::buildLvInfo(bid, lv + 1, column.name);
    if (!next.isNumber()) continue;
    const double now = cityltCtrl::buildLvInfo(bid, lv, column.name).num(), more = next.num() - now;
    if (more == 0) continue;
    entries.push(
        Table{{"title", column.titleOf(bid)},
              {"value", column.text(now)},
              {"plusValue", " " + leftToRight((more > 0 ? "+" : "") + column.amount(more))}});
  }
  return entries;
}

Table buildMoreInfoRead::getInfoData(BuildingId bid, PlotId iid) {
  Table rows;
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return rows;
  if (bid == BUILDID::DEPOT) return keptRows();
  for (const Column& column : kColumns) {
    const Value now = cityltCtrl::buildLvInfo(bid, cell->info().lv(), column.name);
    if (!now.isNumber()) continue;
    Table row{{"title", column.titleOf(bid)}, {"value", column.text(now.num())}};
    if (isExplained(bid, column)) row.set("infoDesType", 1);
    const double more = moreThanTold(column.name, now.num(), cell->info());
    if (more > 0) row.set("plusValue", more);
    rows.push(row);
  }
  return rows;
}

Table buildMoreInfoRead::getMoreInfoData(BuildingId bid) {
  Table rows, titles;
  titles.push(textCell(i18n("build_value_level")));
  for (const Column& column : kColumns)
    if (cityltCtrl::buildLvInfo(bid, 1, column.name).isNumber())
      titles.push(textCell(column.titleOf(bid)));
  rows.push(titles);
  const int last = cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer();
  // If a building has war levels, lists those instead of its ordinary ones.
  const bool isWar = last > CASTLE_MAXLV_NOWAR;
  const int before = isWar ? CASTLE_MAXLV_NOWAR : 0, step = isWar ? kStepsOfWarLevel : 1;
  for (int shown = 1, lv = before + step; lv <= last; ++shown, lv += step) {
    Table row;
    row.push(textCell(std::to_string(shown)));
    for (const Column& column : kColumns) {
      const Value value = cityltCtrl::buildLvInfo(bid, lv, column.name);
      if (value.isNumber()) row.push(textCell(column.text(value.num())));
    }
    rows.push(row);
  }
  return rows;
}
