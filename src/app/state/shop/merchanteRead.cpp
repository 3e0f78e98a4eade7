/*
 * Reads the merchant's goods from the `merchante` table and computes what a refresh costs. The
 * numbers and prices of refreshes are constants here, not part of the table.
 */
#include "app/state/shop/merchanteRead.h"

#include <algorithm>

#include "app/state/base/configTable.h"

namespace {

const ConfigTable goods("merchante");

constexpr int kFreeRefreshes = 3, kRefreshes = 20;
constexpr double kFirstPrice = 10, kPriceStep = 10, kHighestPrice = 100;

}  // namespace

Table merchanteRead::getItemsList(const Table& ids) {
  Table byType;
  for (const Value& id : ids.values()) {
    const int type = getItemsType(id);
    // A type's list is created with its first item, so a type without goods has no list in the
    // result.
    if (!byType[type].isTable()) byType.set(type, Table());
    byType[type].table().push(id);
  }
  return byType;
}

// Callers get a copy, so they can add to it without changing the configuration.
Table merchanteRead::getItemInfo(ShopItemId shopItemID) { return goods.row(shopItemID).copy(); }
int merchanteRead::getItemsType(ShopItemId shopItemID) {
  return goods.value(shopItemID, "type").integer();
}
std::string merchanteRead::getTypeName(int type) {
  return "merchante_type_" + std::to_string(type);
}

Table merchanteRead::getItemIds() {
  Table ids;
  for (const Table::Entry& e : goods.rows()) ids.push(parseNumber(e.key.text()));
  return ids;
}

int merchanteRead::getRefreshFreeTimes() { return kFreeRefreshes; }
int merchanteRead::getTotalRefreshTimes() { return kRefreshes; }
// Counts paid refreshes only. The price starts at 10 for 0 of them, is 40 after 3, and stays at
// 100 from 9 on.
double merchanteRead::getRefreshCost(int paidRefreshes) {
  return std::min(kHighestPrice, kFirstPrice + kPriceStep * paidRefreshes);
}
