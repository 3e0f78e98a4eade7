// The rules of the item shop.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct ShopItem : Record {
  RECORD(ShopItem)
  FIELD(int, shopItemID)
  FIELD(int, id)      // the item that is sold
  FIELD(int, itemId)  // the same as `id`
  FIELD(double, price)
  FIELD(double, discountPrice)
  FIELD(std::optional<double>, originalPrice)  // only set for goods in the discount shop
  FIELD(double, Dbegintime)                    // the discount applies between these server times
  FIELD(double, Dendtime)
  FIELD(double, endtime)    // server time at which a limited sale ends
  FIELD(double, newTime)    // when the item was added to the shop; 0 for long ago
  FIELD(int, currencyType)  // gIDDef GOLD or SPAR
  FIELD(bool, hot)
  FIELD(int, top)
  FIELD(int, limit)     // kind of purchase limit; 0 for none
  FIELD(int, limitNum)  // how many a day
  FIELD(int, number)    // units in one purchase
  FIELD(int, curTag)
  FIELD(int, type)
  FIELD(std::string, list)  // "battle", "resource", "other" or `kDiscountList`
};

namespace shopltCtrl {

// The list of the goods that are on sale for a few hours, in a shop of their own.
inline constexpr std::string_view kDiscountList = "discount";

Table ids();
std::optional<ShopItem> getShopItem(ShopItemId shopItemId);
double getPrice(ShopItemId shopItemId);
int getShopItemCurrencyType(ShopItemId shopItemId);
int getResultID(ShopItemId shopItemId);
int getLimitShopItemType(ShopItemId shopItemId);
bool isShopItemValid(const ShopItem& item);  // still on sale
bool isReduced(const ShopItem& item);        // whether its discount applies now
double getCurrentPrice(const ShopItem& item);

}  // namespace shopltCtrl
