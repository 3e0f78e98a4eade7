/*
 * Presents the sale held in the `discountShop` record. Its single end time serves both the
 * countdown and every item in the list.
 */
#include "app/state/shop/limitTimeDiscountShopAPI.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/shopCtrl.h"

PLAYER_MODULE(limitTimeDiscountShopAPI);
MODULE_OPERATION(limitTimeDiscountShopAPI, getActivityInfo);
MODULE_OPERATION(limitTimeDiscountShopAPI, buy);

static double endTime() { return records("discountShop")["endTime"].num(); }

std::optional<double> limitTimeDiscountShopAPI::getActivityInfo() const {
  const double left = endTime() - serviceFunctions::systemTime();
  return left > 0 ? std::optional(left) : std::nullopt;
}

// The list doesn't depend on the time left; `getActivityInfo` tells whether the sale is still on.
Table limitTimeDiscountShopAPI::getShopItemList() const {
  Table goods;
  for (const Value& id : records("discountShop")["goods"].table().values()) {
    // Each id in `goods` must be one that the item shop knows, because the result is used without
    // a check.
    ShopItem good = *shopltCtrl::getShopItem(id);
    good.Dendtime(endTime());
    const auto limit = module<shopCtrl>().getLimitDataByID(id);
    // An item without limit data is shown with 1 left.
    good.table.set("cur", limit ? (*limit)["cur"] : Value(1));
    goods.push(good);
  }
  return goods;
}
