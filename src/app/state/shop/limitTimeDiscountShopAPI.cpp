#include "app/state/shop/limitTimeDiscountShopAPI.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/shopCtrl.h"

PLAYER_MODULE(limitTimeDiscountShopAPI);
MODULE_OPERATION(limitTimeDiscountShopAPI, getActivityInfo);
MODULE_OPERATION(limitTimeDiscountShopAPI, buy);

limitTimeDiscountShopAPI::limitTimeDiscountShopAPI() : sale_(realm("discountShop")) {}

std::optional<double> limitTimeDiscountShopAPI::getActivityInfo() const {
  const double left = sale_["endTime"].num() - serviceFunctions::systemTime();
  return left > 0 ? std::optional(left) : std::nullopt;
}

Table limitTimeDiscountShopAPI::getShopItemList() const {
  Table goods;
  for (const Value& id : shopltCtrl::ids().values()) {
    ShopItem good = *shopltCtrl::getShopItem(id);
    if (good.list() != shopltCtrl::kDiscountList) continue;
    good.Dendtime(sale_["endTime"].num());
    const auto limit = module<shopCtrl>().getLimitDataByID(id);
    good.table.set("cur", limit ? (*limit)["cur"] : Value(1));
    goods.push(good);
  }
  return goods;
}

Request limitTimeDiscountShopAPI::buy(const Value& shopItemID, double count) {
  return putOff("limitTimeDiscountShopAPI.buy", std::tie(shopItemID, count),
                [this](const Value& shopItemID, double count) {
                  const auto good = shopltCtrl::getShopItem(shopItemID);
                  if (!good || good->list() != shopltCtrl::kDiscountList || count < 1)
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  if (!getActivityInfo()) return refuse(gErrDef::Err_BUY_GOOD_FAILED);
                  const auto limit = module<shopCtrl>().getLimitDataByID(shopItemID);
                  if (limit && (*limit)["cur"].num() < count)
                    return refuse(gErrDef::Err_LIMIT_USE_TIMES);
                  if (!playerGoods::pay(good->currencyType(), good->discountPrice() * count))
                    return refuse(gErrDef::Err_GOLD_NOT_REACH);
                  module<dailyLimitShopItemMgr>().addBuyCount(shopItemID, count);
                  playerGoods::gain(good->id(), good->number() * count);
                  answer("MESSAGE_ITEM_DISCOUNT_BUY_BACK", {{"shopItemID", shopItemID}});
                });
}
