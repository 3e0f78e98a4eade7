/*
 * Finds an amount in the module that keeps it, and builds both payment checks on that lookup. They
 * count an id that the lookup doesn't know as 0, so a positive cost in it can't be paid.
 */
#include "app/facade/costs/ownedAmounts.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/cityResources.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"

std::optional<double> VornDGetResCount(ThingId id) {
  // Items are sorted out first, so the switch deals only with ids that aren't items.
  if (backpackltCtrl::isItem(ItemId(id))) return module<backpackCtrl>().getItemCount(ItemId(id));
  const LordBase lord = module<lordInfoCtrl>().getBaseInfo();
  switch (id.integer()) {
    case gIDDef::FOOD:
    case gIDDef::WOOD:
    case gIDDef::IRON:
    case gIDDef::MITHRIL:
    case gIDDef::STEEL:
      return gGetResCount(ResourceId(id));
    case gIDDef::GOLD:
      return lord.gold();
    case gIDDef::LORD_TICKET:
      return lord.ticket();
    case gIDDef::SPAR:
      return lord.spar();
    case gIDDef::STAMINA:
      return lord.physical();
    case gIDDef::EXP:
      return lord.exp();
    case gIDDef::VIP_POINT:
      return module<vipCtrl>().getCurrentVipPoint();
    case gIDDef::ALLIANCE_SCORE:
      return module<allianceMgr>().getAllianceProperty("bonus").num();
  }
  // A fake item has an amount, which is 0, while an unknown id has none.
  return serviceFunctions::getIDType(id) == gIDType::FAKE_ITEM ? std::optional(0.0) : std::nullopt;
}

ItemsCheck gEnoughItems(const Table& items) {
  for (const Value& item : items.values())
    if (VornDGetResCount(item["id"]).value_or(0) < item["count"].num())
      return {false, Table::list({item})};
  return {};
}

// The scarcest entry decides: 25 owned at 10 each allows 2 times, 9 owned at 3 each allows 3, so
// the result is 2. Counts of 0 or less are skipped, which also avoids dividing by zero. If no
// entry remains, the result is 0, not unlimited.
int gCostTimes(const Table& cost) {
  std::optional<double> least;
  for (const Value& item : cost.values()) {
    const double count = item["count"].num();
    if (count <= 0) continue;
    const double times = std::floor(VornDGetResCount(item["id"]).value_or(0) / count);
    least = std::min(least.value_or(times), times);
  }
  return int(std::max(least.value_or(0), 0.0));
}
