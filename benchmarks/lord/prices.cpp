#include "lord/prices.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/activities/treviFountainCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/city/buildLogic.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/shopltCtrl.h"

namespace {

// What the thing does costs this where it is done at once, or 0.
double priceOfEffect(int id) {
  constexpr int kWishCoin = 500301;
  if (id == kWishCoin)
    for (const Table::Entry& well :
         module<treviFountainCtrl>().getTreviFountainData()["multipleResource"].table())
      return well.value["gold"].num();
  const Value result = backpackltCtrl::getResult(id);
  if (backpackltCtrl::getResultType(id) == gItemEffectDef::ADD_BUILD_QUEUE)
    return gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD * result[1].num() /
           gConstValue::OPEN_BUILD_CHARGE_QUEUE_TIME;
  if (const double seconds = buildLogic::speedUpSeconds(id))
    return serviceFunctions::timeConvertToGold(seconds);
  const Value held = result[1];
  const bool isResource = backpackltCtrl::getResultType(id) == gItemEffectDef::ITEM &&
                          held["id"].num() >= gIDDef::FOOD && held["id"].num() <= gIDDef::STEEL;
  return isResource ? serviceFunctions::resConvertToGold(held["id"], held["count"].num()) : 0;
}

}  // namespace

std::map<int, std::vector<double>> pricesForGold() {
  std::map<int, std::vector<double>> prices;
  for (const Value& id : shopltCtrl::ids().values()) {
    const ShopItem item = *shopltCtrl::getShopItem(id);
    const bool isSale = item.list() == shopltCtrl::kDiscountList;
    if (item.currencyType() == gIDDef::GOLD)
      prices[item.id()].push_back((isSale ? item.discountPrice() : item.price()) /
                                  std::max(1, item.number()));
  }
  static const ConfigTable treasures("dailyTreasure");
  for (const Table::Entry& place : treasures.rows())
    for (const Value& offer : place.value["offers"].table().values())
      prices[offer["item"].integer()].push_back(offer["offPrice"].num() / offer["num"].num());
  for (const Value& id : merchanteRead::getItemIds().values())
    if (const Table good = merchanteRead::getItemInfo(id); good["pricetype"] == gIDDef::GOLD)
      prices[good["itemId"].integer()].push_back(good["price"].num() / good["itemNum"].num());
  for (auto& [id, all] : prices)
    if (const double price = priceOfEffect(id)) all.push_back(price);
  std::erase_if(prices, [](const auto& entry) { return entry.second.size() < 2; });
  return prices;
}
