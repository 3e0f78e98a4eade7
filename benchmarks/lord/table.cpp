/*
 * Turns each simulated life into lines of text and joins the lines of several lives into one
 * table. A Diary is told of every visit: leaves notes until when each kind of work goes on, and
 * the next arrives counts the time since then as idle. endDay keeps count of chests and ranks, and
 * endLife adds the totals. All of them write through note, whose lines printTable reads back and
 * matches by part and row, so it must run after the lives have been written out.
 */
#include "lord/table.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "lord/prices.h"

namespace {

constexpr double kHour = 3600, kDay = 24 * kHour;
constexpr int kTold[] = {0, 1, 3, 7, 14, 21, 30, 45, 60};  // the days whose values are printed

struct Resource {
  int id;
  const char* name;
};
constexpr Resource kResources[] = {{gIDDef::FOOD, "food"},       {gIDDef::WOOD, "wood"},
                                   {gIDDef::IRON, "iron"},       {gIDDef::MITHRIL, "mithril"},
                                   {gIDDef::CRYSTAL, "crystal"}, {gIDDef::STEEL, "steel"}};

// Shortens a number, for example to "2.4M".
std::string shortly(double number) {
  // Up to four digits stay in front of the sign: 2400000 becomes "2400K" and 12400000 becomes
  // "12.4M". The limit is 9999.5 because that would already be rounded to five digits.
  char text[32];
  const char* signs[] = {"", "K", "M", "G", "T"};
  int sign = 0;
  while (std::abs(number) >= 9999.5 && sign < 4) number /= 1000, ++sign;
  // Below 100, only whole numbers that weren't divided go without a decimal: 12 gives "12", but
  // 12000 gives "12.0K".
  const bool isWhole = std::abs(number) >= 100 || (sign == 0 && number == std::floor(number));
  std::snprintf(text, sizeof text, isWhole ? "%.0f%s" : "%.1f%s", number, signs[sign]);
  return text;
}

// Tries the names of items before those of resources, and falls back on the bare id.
std::string nameOf(int id) {
  for (const char* kind : {"item_name_", "res_name_"})
    if (const std::string key = kind + std::to_string(id); i18n.has(key)) return i18n(key);
  return std::to_string(id);
}

// Counts only lords with strictly more power, so equals share the better rank: with powers of 90,
// 70 and 70, both lords with 70 are second.
int rankOf() {
  const realmWorld& world = module<realmWorld>();
  const double own = world.own().uinfo().totalFc();
  int rank = 1;
  for (const Member& lord : world.lords()) rank += lord.uinfo().totalFc() > own;
  return rank;
}

// What all buildings together yield of a resource in an hour.
double harvestOf(int resource) {
  double sum = 0;
  for (const Value& value : playerCity().getBuildList().values()) {
    const Building building = value;
    if (cityltCtrl::buildLvInfo(building.bid(), building.lv(), "resId").num() == resource)
      sum += buildLogic::getResOutputHour(building.bid(), building.lv(), building.iid()).total;
  }
  return sum;
}

// The city must have a farm, since the result of the search is dereferenced at once.
Building bestFarm() {
  return *playerCity().find(BUILDID::FARM, playerCity().getBuildMaxLv(BUILDID::FARM).iid);
}

// What the best farm yields when it is harvested after `seconds`.
double harvestAfter(double seconds, bool isBoosted) {
  // Works on a copy, so that the changed times don't reach the farm in the city. Both times are
  // moved back and the kept amount is cleared, so that the yield comes from exactly these seconds.
  // A boost until now covers the whole stretch.
  Building farm = bestFarm().table.copy();
  const double now = serviceFunctions::systemTime();
  farm.harvestTime(now - seconds);
  farm.keptAt(now - seconds);
  farm.kept(0);
  farm.boostUntil(isBoosted ? now : 0);
  return playerCity().harvestOf(farm);
}

// By how many per cent `more` exceeds `plain`.
std::string shareOf(double more, double plain) {
  // 150 against 100 gives "50%", and 80 against 100 gives "-20%". `plain` must not be 0.
  return std::to_string(int(std::round((more / plain - 1) * 100))) + "%";
}

// The latest end among the queues, or 0 if none is in use. With ends at 100 and 250 the work goes
// on until 250, even though one queue is free earlier.
double endOf(const Work& work) {
  double end = 0;
  for (int qtype : work.queues)
    if (const auto queue = module<queueCtrl>().queryQueue(qtype))
      end = std::max(end, queue->finishTime());
  return end;
}

}  // namespace

// No text may contain a tab or a line break or be empty, or printTable will split the line wrongly
// or skip it.
void Diary::note(const std::string& part, const std::string& row, const std::string& cell) {
  std::fprintf(file_, "%s\t%s\t%s\n", part.c_str(), row.c_str(), cell.c_str());
}

void Diary::arrives(const Lord&) {
  const double now = serviceFunctions::systemTime();
  // If work ended at 10:00 and the lord comes at 12:00, two hours are added. Work that is still
  // going on has its end ahead and adds nothing, and neither does time during a visit.
  for (const auto& [work, idle] : idle_)
    if (idle.since > 0 && idle.since < now)
      idleHours_[work + (idle.want.empty() ? ": nobody there" : ": no " + idle.want)] +=
          (now - idle.since) / kHour;
}

void Diary::leaves(const Lord& lord) {
  for (const Work& work : works()) {
    const double end = endOf(work);
    const auto want = lord.wants.find(work.name);
    // Work in progress becomes idle at its end, when only the lord's absence is to blame, so
    // nothing is noted as missing. Work that stands still is idle from now on, for want of what
    // the lord lacked.
    idle_[work.name] = {end > 0 ? end : serviceFunctions::systemTime(),
                        end > 0 || want == lord.wants.end() ? "" : want->second};
  }
}

void Diary::noteStores(const std::string& part) {
  for (const Resource& resource : kResources) {
    const double count = playerCity().getResCount(resource.id);
    const double harvest = harvestOf(resource.id), price = priceOf(resource.id);
    // The stock, the hours of harvest it equals, and how many times it covers the price: 12000
    // with 500 an hour and a price of 4000 gives "12.0K 24h 3x". A dash replaces a division by
    // zero.
    note(part, resource.name,
         shortly(count) + " " + (harvest > 0 ? shortly(std::round(count / harvest)) + "h" : "-") +
             " " + (price > 0 ? shortly(std::round(count / price * 10) / 10) + "x" : "-"));
  }
}

void Diary::endDay(int day, const Lord&) {
  const newDailyQuestCtrl& quests = module<newDailyQuestCtrl>();
  for (int chest = 1; day > 0 && chest <= meritRead::chestCount(); ++chest)
    chests_ += quests.isDaiylChestClaimed(chest);
  const int rank = rankOf();
  // A new best rank starts the search for the worst one afresh: ranks 5, 3, 7 and 4 end with best
  // 3 and worst 7. A best rank of 0 means that none is known yet.
  if (!bestRank_ || rank < bestRank_) bestRank_ = worstSince_ = rank;
  worstSince_ = std::max(worstSince_, rank);
  // Returns only after the counting above, which needs every day and not just the printed ones.
  if (!std::ranges::count(kTold, day)) return;
  const std::string part = "day " + std::to_string(day);
  note(part, "castle, VIP, lord's level",
       std::to_string(playerCity().getCastleLv()) + ", " +
           std::to_string(module<vipCtrl>().getCurrentVipLv()) + ", " +
           std::to_string(module<lordInfoCtrl>().getBaseInfo().leve()));
  note(part, "power and rank",
       shortly(module<realmWorld>().own().uinfo().totalFc()) + " #" + std::to_string(rank));
  note(part, "gold", shortly(playerGoods::count(gIDDef::GOLD)));
  if (const auto alliance = module<realmWorld>().alliance(module<realmWorld>().own().minfo().aid()))
    note(part, "alliance's members and score",
         std::to_string(alliance->getMemberCount()) + ", " +
             shortly(playerGoods::count(gIDDef::ALLIANCE_SCORE)));
  note(part, "rank in the arena", std::to_string(module<arenaCtrl>().getCurRank()));
  note(part, "what his army eats an hour", shortly(module<armyCtrl>().getTotalArmyCostFood()));
  noteStores(part);
}

// Of the things that are sold for gold, lists only those whose prices differ widely.
void Diary::notePrices() {
  constexpr double kMuch = 1.5;
  for (const auto& [id, prices] : pricesForGold()) {
    const auto [least, most] = std::ranges::minmax(prices);
    // Prices of 10 and 14 are passed over, while 10 and 16 are listed.
    if (most > least * kMuch)
      note("gold for the same", nameOf(id), shortly(least) + " to " + shortly(most));
  }
  for (const auto& [currency, prices] : pricesForOthers()) {
    const auto [least, most] = std::ranges::minmax(prices);
    char text[32];
    // Three significant digits, since these ratios can be far below 1, where shortly would print
    // "0.0".
    std::snprintf(text, sizeof text, "%.3g to %.3g", least, most);
    note("what gold's worth costs", currency, text);
  }
}

void Diary::endLife(int days, const Lord& lord) {
  note("in the end", "best rank, worst since",
       std::to_string(bestRank_) + ", " + std::to_string(worstSince_));
  const Building farm = bestFarm();
  const auto made = buildLogic::getResOutputHour(BUILDID::FARM, farm.lv(), farm.iid());
  // What the farm would yield without bonuses, limited by its capacity: 100 an hour for 23 hours
  // is 2300, but only 2000 if no more fits.
  const double plain =
      std::min(made.baseoutput * lord.away / kHour,
               cityltCtrl::buildLvInfo(BUILDID::FARM, farm.lv(), "capacity").num());
  // Compares what the bonuses add to an actual harvest with what they add to the hourly output.
  // Where the capacity is reached, the first share falls behind. The factor add_tool is taken out
  // of the second.
  note("in the end", "a farm's bonuses bring",
       shareOf(harvestAfter(lord.away, false), plain) + " of " +
           shareOf(made.total / made.add_tool, made.baseoutput));
  note("in the end", "boosting it brings",
       shareOf(harvestAfter(lord.away, true), harvestAfter(lord.away, false)));
  if (lord.isFounder)
    note("in the end", "days until the palace stands",
         lord.palaceTime > 0 ? shortly(std::ceil(lord.palaceTime / kDay)) : "never");
  // Averaged over all days: 90 idle hours in 60 days are 1.5 a day.
  for (const auto& [work, hours] : idleHours_)
    note("idle hours a day", work, shortly(std::round(hours / days * 10) / 10));
  for (const auto& [id, times] : lord.lacks)
    note("how often it was short", nameOf(id), std::to_string(times));
  note("goals", "chests of the day",
       std::to_string(chests_) + " of " + std::to_string(days * meritRead::chestCount()));
  for (const auto& [goal, count] : lord.goals)
    note("goals", goal, std::to_string(count.reached) + " of " + std::to_string(count.tried));
  notePrices();
  for (const auto& [refusal, times] : lord.refusals)
    note("refused", refusal, std::to_string(times));
  for (const Value& id : backpackltCtrl::ids().values())
    if (const double count = module<backpackCtrl>().getItemCount(id); count > 0)
      note("left in the bag", nameOf(id.integer()), shortly(count));
}

void printTable(const std::vector<Column>& lives) {
  struct Row {
    std::string part, name;
    std::vector<std::string> cells;
  };
  std::vector<std::string> parts;  // in the order of their first lines
  std::vector<Row> rows;
  for (std::size_t column = 0; column < lives.size(); ++column) {
    // The writer left the position at the end of the file.
    std::rewind(lives[column].diary);
    char line[500], part[200], name[200], cell[200];
    while (std::fgets(line, sizeof line, lives[column].diary)) {
      // The widths leave room for the final zero in each buffer. A line without all three fields
      // is skipped.
      if (std::sscanf(line, "%199[^\t]\t%199[^\t]\t%199[^\n]", part, name, cell) != 3) continue;
      if (!std::ranges::count(parts, part)) parts.push_back(part);
      auto row = std::ranges::find_if(
          rows, [&](const Row& r) { return r.part == part && r.name == name; });
      // Starts with a dash for every life, which remains where a life has no such row. If a life
      // has the same row twice, the later cell wins.
      if (row == rows.end())
        row = rows.insert(rows.end(), {part, name, std::vector<std::string>(lives.size(), "-")});
      row->cells[column] = cell;
    }
  }
  for (const std::string& part : parts) {
    std::printf("\n%-32s", part.c_str());
    for (const Column& life : lives) std::printf("%20s", life.title.c_str());
    std::printf("\n");
    // Rows are stored in the order of their first appearance in any life, so those of one part may
    // lie apart and are picked out here.
    for (const Row& row : rows) {
      if (row.part != part) continue;
      std::printf("  %-30.30s", row.name.c_str());
      for (const std::string& cell : row.cells) std::printf("%20s", cell.c_str());
      std::printf("\n");
    }
  }
}
