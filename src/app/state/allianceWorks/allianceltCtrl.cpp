/*
 * Works out what technologies cost, yield and need, and what the shop's goods cost, from the rows
 * of two config tables. Donation amounts come from the constants below instead: scienceLvInfo
 * scales them by tier, and getDonateCost converts its result into other resources. Star progress
 * is a fraction of the whole level's points. Nothing is stored between calls.
 */
#include "app/state/allianceWorks/allianceltCtrl.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable sciences("allianceScience");
const ConfigTable shop("allianceShop");

// How many more levels of technologies a group requires than the group before it.
constexpr int kLevelsOfGroup = 25;

// Higher tiers cost more and give more. With luck, a donation counts double or fivefold.
struct Tier {
  // The column names by which scienceLvInfo finds the tier and the kind of amount.
  std::string_view use, honor, points;
  double factor;
};
constexpr Tier kTiers[] = {
    {gAScienceLv::JUNIOR_USE, gAScienceLv::JUNIOR_HONOR, gAScienceLv::JUNIOR_SCI_POINT, 1},
    {gAScienceLv::MIDDLE_USE, gAScienceLv::MIDDLE_HONOR, gAScienceLv::MIDDLE_SCI_POINT, 2},
    {gAScienceLv::SENIOR_USE, gAScienceLv::SENIOR_HONOR, gAScienceLv::SENIOR_SCI_POINT, 4},
};
// The amounts of the lowest tier; of these, only the use also grows with the level.
constexpr double kUse = 2000, kHonor = 15, kPoints = 10;

}  // namespace

Value allianceltCtrl::scienceAttr(ScienceId id, std::string_view attribute) {
  return sciences.value(id, attribute);
}

// At level 3, a donation of the middle tier uses 2000 * 2 * 4 = 16000. An unknown technology or
// column gives an empty table.
Table allianceltCtrl::scienceLvInfo(ScienceId id, int lv, std::string_view column) {
  if (!sciences.has(id)) return {};
  for (const Tier& tier : kTiers) {
    if (column == tier.use) return Table::list({kUse * tier.factor * (lv + 1)});
    if (column == tier.honor) return Table::list({kHonor * tier.factor});
    if (column == tier.points) {
      double points = kPoints * tier.factor;
      // The middle tier gives 20 points, or 40 or 100 with luck.
      return Table::list({points, points * 2, points * 5});
    }
  }
  return {};
}

double allianceltCtrl::getDonateCost(ScienceId id, int lv, int tier, ResourceId resId) {
  // Clamping first keeps the place inside kTiers, whatever tier is passed.
  int place = std::clamp(tier, gAScienceDonateType::Junior, gAScienceDonateType::Senior) - 1;
  double food = scienceLvInfo(id, lv, kTiers[place].use)[1].num();
  // The other prices follow from the food price and are rounded up: 2000 food correspond to 334
  // iron or 80 mithril.
  if (resId.num() == gIDDef::IRON) return std::ceil(food / 6);
  if (resId.num() == gIDDef::MITHRIL) return std::ceil(food / 25);
  return food;
}

std::optional<double> allianceltCtrl::getSciStarLvUpTotalPoint(ScienceId id, int lv) {
  Table row = sciences.row(id);
  // `lv` is the level already reached, so at `maxLv` there is no next level to need points.
  if (row.isEmpty() || lv >= row["maxLv"].integer()) return {};
  return row["point"].num() * (lv + 1);
}

double allianceltCtrl::getSciStarLvAlreadyPoint(ScienceId id, int lv, int star) {
  // At least one star, so that the division below can't be by zero.
  double stars = std::max(1.0, scienceAttr(id, gAScienceInfo::MAXSTAR).num());
  return getSciStarLvUpTotalPoint(id, lv).value_or(0) * star / stars;
}

allianceltCtrl::Effect allianceltCtrl::getScienceValue(ScienceId id, int lv) {
  constexpr int kShare = 1;  // a `valueKind` whose values are per mille
  Table row = sciences.row(id);
  // A row without a `valueKind` counts as a share: a value of 5 at level 3 then gives 0.015.
  const int kind = row["valueKind"].integer(kShare);
  return {kind, row["value"].num() * lv / (kind == kShare ? 1000 : 1)};
}

std::string allianceltCtrl::getPower(ScienceId id, int lv) {
  Table row = sciences.row(id);
  char power[32];
  // Kind 3, value kind 1 and value 5 at level 4 give "030120".
  std::snprintf(power, sizeof power, "%02d%02d%d", row["kind"].integer(),
                row["valueKind"].integer(), row["value"].integer() * lv);
  return power;
}

double allianceltCtrl::getResearchTime(ScienceId id, int lv) {
  return sciences.value(id, "researchTime").num() * (lv + 1);
}

Table allianceltCtrl::getScienceIds(int group) {
  Table ids;
  for (const Table::Entry& e : sciences.rows())
    if (e.value["group"].num() == group) ids.push(parseNumber(e.key.text()));
  return ids;
}

// Takes the highest group number as the count, which holds only while groups are numbered from 1
// without gaps.
int allianceltCtrl::getGroupCount() {
  int count = 0;
  for (const Table::Entry& e : sciences.rows()) count = std::max(count, e.value["group"].integer());
  return count;
}

// Group 1 is open from the start; group 3 opens at 50 levels.
int allianceltCtrl::getGroupOpenLv(int group) { return (group - 1) * kLevelsOfGroup; }

Table allianceltCtrl::getAllianceItemList() {
  Table items;
  for (const Table::Entry& e : shop.rows())
    items.push(Table{{"itemID", parseNumber(e.key.text())}});
  return items;
}

double allianceltCtrl::getPrice(ItemId itemID, int currencyId) {
  // Any currency other than the alliance score gets the price in honour.
  return shop.value(itemID, currencyId == gIDDef::ALLIANCE_SCORE ? "score" : "honour").num();
}
