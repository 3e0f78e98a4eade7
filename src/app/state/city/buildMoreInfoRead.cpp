#include "app/state/city/buildMoreInfoRead.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"

namespace {

constexpr int kStepsOfWarLevel = 10;

const ConfigTable builds("build"), armies("army"), technologies("technology"),
    resources("resource");

// The columns that mean something to a player, in the order in which he reads them.
struct Column {
  const char *name, *title;
};
constexpr Column kColumns[] = {
    {"output", "build_value_output"},
    {"capacity", "build_value_capacity"},
    {"defValue", "build_value_defence"},
    {BUILD_LVINFO::POWER.data(), "build_value_power"},
};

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

// What the depot keeps of each resource.
Table keptRows() {
  constexpr int kOfResource = 4;  // of moreInfoType: the title is its id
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

// What the player's bonuses add to a value of that building.
double moreThanTold(std::string_view column, double value, const Building& building) {
  if (column == "output")
    return std::floor(
        buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid()).totaladd);
  constexpr std::pair<int, PlayerBonus> kBonuses[] = {{BUILDID::WALLS, PlayerBonus::WallDefence},
                                                      {BUILDID::HOSTPITAL, PlayerBonus::Beds}};
  if (column == "capacity" || column == "defValue")
    for (const auto& [bid, bonus] : kBonuses)
      if (building.bid() == bid) return wholeBelow(value * bonusOf(bonus));
  return 0;
}

Table textCell(const std::string& text) { return {{"text", text}, {"kind", "string"}}; }

}  // namespace

std::optional<buildMoreInfoRead::Unlocked> buildMoreInfoRead::getNextUnlockedInfo(const Value& bid,
                                                                                  int level) {
  switch (bid.integer()) {
    case BUILDID::CASTLE:
      return nextOf(builds, level,
                    [](const Value& row) { return row[BUILD_ATTR::OPENWL].integer(); });
    case BUILDID::COLLEGE:
      return nextOf(technologies, level,
                    [](const Value& row) { return row["collegeLv"].integer(); });
    default:
      return nextOf(armies, level, [&](const Value& row) {
        return row["barrackID"].num() == bid.num() ? row["barrackLevel"].integer() : 0;
      });
  }
}

Table buildMoreInfoRead::getUpgradeInfoData(const Value& bid, const Value& iid) {
  Table entries;
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return entries;
  const int lv = cell->info().lv();
  for (const Column& column : kColumns) {
    const Value next = cityltCtrl::buildLvInfo(bid, lv + 1, column.name);
    if (!next.isNumber()) continue;
    const double now = cityltCtrl::buildLvInfo(bid, lv, column.name).num();
    entries.push(Table{{"title", i18n(column.title)},
                       {"value", thousandsText(now)},
                       {"plusValue", "+" + thousandsText(next.num() - now)}});
  }
  return entries;
}

Table buildMoreInfoRead::getInfoData(const Value& bid, const Value& iid) {
  Table rows;
  auto cell = playerCity().getBuildCell(bid, iid);
  if (!cell) return rows;
  if (bid == BUILDID::DEPOT) return keptRows();
  for (const Column& column : kColumns) {
    const Value now = cityltCtrl::buildLvInfo(bid, cell->info().lv(), column.name);
    if (!now.isNumber()) continue;
    Table row{{"title", i18n(column.title)}, {"value", thousandsText(now)}};
    const double more = moreThanTold(column.name, now.num(), cell->info());
    if (more > 0) row.set("plusValue", more);
    rows.push(row);
  }
  return rows;
}

Table buildMoreInfoRead::getMoreInfoData(const Value& bid) {
  Table rows, titles;
  titles.push(textCell(i18n("build_value_level")));
  for (const Column& column : kColumns)
    if (cityltCtrl::buildLvInfo(bid, 1, column.name).isNumber())
      titles.push(textCell(i18n(column.title)));
  rows.push(titles);
  const int last = cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer();
  // A building that rises to war levels is told by those.
  const bool isWar = last > CASTLE_MAXLV_NOWAR;
  const int before = isWar ? CASTLE_MAXLV_NOWAR : 0, step = isWar ? kStepsOfWarLevel : 1;
  for (int shown = 1, lv = before + step; lv <= last; ++shown, lv += step) {
    Table row;
    row.push(textCell(std::to_string(shown)));
    for (const Column& column : kColumns) {
      const Value value = cityltCtrl::buildLvInfo(bid, lv, column.name);
      if (value.isNumber()) row.push(textCell(thousandsText(value)));
    }
    rows.push(row);
  }
  return rows;
}
