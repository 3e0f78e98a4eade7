// The item shop, and its sale with new goods every day.

#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/limitTimeDiscountShopAPI.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/system/digest.h"

namespace {

// Sells `count` items at that price. Returns why that isn't possible, or Err_None.
std::string_view sell(const ShopItem& item, double count, double price) {
  if (!shopCtrl::isOfUse(item.id())) return "second_builder_owned";
  const auto limit = module<shopCtrl>().getLimitDataByID(item.shopItemID());
  if (limit && (*limit)["cur"].num() < count) return gErrDef::Err_LIMIT_USE_TIMES;
  if (!playerGoods::pay(item.currencyType(), price * count)) return gErrDef::Err_GOLD_NOT_REACH;
  const double today = module<dailyLimitShopItemMgr>().getBuyCount(item.shopItemID());
  records("shop")["bought"].table().setById(
      item.shopItemID(), Table{{"time", serviceFunctions::systemTime()}, {"count", today + count}});
  playerGoods::gain(item.id(), item.number() * count);
  tellDeed(PlayerDeed::Buy, count);
  return gErrDef::Err_None;
}

void tellBought(const ShopItem& item, double count) {
  push("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
       {{"items", Table::list({Table{{"id", item.id()}, {"num", item.number() * count}}})},
        {"actTpye", cityBuildConstDef::itemActType::actBag}});
}

const Rule buy(shopCtrl::buyItem,
               [](ShopItemId shopItemID, double count, bool useAtOnce, bool isDiscount) -> Answer {
                 auto item = shopltCtrl::getShopItem(shopItemID);
                 if (!item || count < 1) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                 item->table.merge(records("shop")["offers"].table().byId(shopItemID).table());
                 if (!shopltCtrl::isShopItemValid(*item)) {
                   push("MESSAGE_ITEM_LIMITITEM_TIMEOUT_BACK");
                   return refusal(kHasChanged);
                 }
                 // The player never pays more than the price they were shown.
                 if (isDiscount && !shopltCtrl::isReduced(*item)) {
                   push("MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK");
                   return refusal(kHasChanged);
                 }
                 const std::string_view error =
                     sell(*item, count, isDiscount ? item->discountPrice() : item->price());
                 if (error != gErrDef::Err_None) return refusal(error);
                 if (!useAtOnce) {
                   tellBought(*item, count);
                   return {"MESSAGE_MALL_BUY_SUCCESS", {{"shopItemID", shopItemID}}};
                 }
                 module<backpackCtrl>().reqUseItem(item->id(), item->number() * count);
                 return {"MESSAGE_MALL_SUCCESS", {{"shopItemID", shopItemID}}};
               });

// Marks the new items of these types as seen.
const Rule lookAt(shopCtrl::lookAt, [](const Table& types) -> Answer {
  for (const Value& type : types.values())
    records("shop")["readTimes"].table().setById(type, serviceFunctions::systemTime());
  return {"MESSAGE_BAG_RED_POINT_CHANGE"};
});

bool isOnSale(ShopItemId shopItemID) {
  return bool(VornDisInList(shopItemID, records("discountShop")["goods"]));
}

// Chooses the next goods for the sale, without those that are on sale now.
Table otherGoods() {
  constexpr int kOnSale = 5;
  std::vector<Value> others;
  for (const Value& id : shopltCtrl::ids().values())
    if (const ShopItem good = *shopltCtrl::getShopItem(id);
        good.list() == shopltCtrl::kDiscountList && !isOnSale(id) && shopCtrl::isOfUse(good.id()))
      others.push_back(id);
  Table chosen;
  while (chosen.size() < kOnSale && !others.empty()) {
    const auto picked = others.begin() + Random::whole(0, (long long)others.size() - 1);
    chosen.push(*picked);
    others.erase(picked);
  }
  return chosen;
}

const FeatureEntry<Clockwork> sale({[](double before, double now) {
  if (!serviceFunctions::isSameDayByServerTimeZone(before, now))
    records("discountShop")
        .merge(
            {{"goods", otherGoods()}, {"endTime", serviceFunctions::getTomorrowZeroHourUTC(now)}});
}});

const Rule buyOnSale(limitTimeDiscountShopAPI::buy,
                     [](ShopItemId shopItemID, double count) -> Answer {
                       const auto good = shopltCtrl::getShopItem(shopItemID);
                       if (!good || count < 1) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                       if (!isOnSale(shopItemID) ||
                           !module<limitTimeDiscountShopAPI>().getActivityInfo())
                         return refusal(kHasChanged);
                       const std::string_view error = sell(*good, count, good->discountPrice());
                       if (error != gErrDef::Err_None) return refusal(error);
                       tellBought(*good, count);
                       return {"MESSAGE_ITEM_DISCOUNT_BUY_BACK", {{"shopItemID", shopItemID}}};
                     });

}  // namespace
