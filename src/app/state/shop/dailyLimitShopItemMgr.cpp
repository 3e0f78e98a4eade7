/*
 * Reads a good's purchases from the `shop` record and tells when the daily count starts again.
 */
#include "app/state/shop/dailyLimitShopItemMgr.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"

double dailyLimitShopItemMgr::getBuyCount(ShopItemId shopItemID) const {
  Table record = records("shop")["bought"].table().byId(shopItemID).table();
  // The stored count isn't cleared here at midnight. Its time decides: 5 bought yesterday read as
  // 0 today.
  bool isToday = serviceFunctions::isSameDayByServerTimeZone(record["time"].num());
  return isToday ? record["count"].num() : 0;
}

double dailyLimitShopItemMgr::getResetTime() const {
  return serviceFunctions::getTomorrowZeroHourUTC();
}
