#include "app/state/shop/dailyLimitShopItemMgr.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"

// {time, count} by shopItemID.
static Table bought() { return records("shop")["bought"].table(); }

double dailyLimitShopItemMgr::getBuyCount(const Value& shopItemID) const {
  Table record = bought().byId(shopItemID).table();
  bool isToday = serviceFunctions::isSameDayByServerTimeZone(record["time"].num());
  return isToday ? record["count"].num() : 0;
}

void dailyLimitShopItemMgr::addBuyCount(const Value& shopItemID, double count) {
  bought().setById(shopItemID, Table{{"time", serviceFunctions::systemTime()},
                                     {"count", getBuyCount(shopItemID) + count}});
}

double dailyLimitShopItemMgr::getResetTime() const {
  return serviceFunctions::getTomorrowZeroHourUTC();
}
