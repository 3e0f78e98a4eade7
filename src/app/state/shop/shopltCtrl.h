// The rules of the item shop.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct ShopItem : Record {
  RECORD(ShopItem)
  FIELD(int, shopItemID)
  FIELD(int, id)      // the item that is sold
  FIELD(int, itemId)  // the same
  FIELD(double, price)
  FIELD(double, discountPrice)
  FIELD(std::optional<double>, originalPrice)  // only of goods in the discount shop
  FIELD(double, Dbegintime)                    // the discount holds between these, server time
  FIELD(double, Dendtime)
  FIELD(double, endtime)    // of a limited sale
  FIELD(double, newTime)    // since when the item is sold; 0 is long ago
  FIELD(int, currencyType)  // gIDDef GOLD or SPAR
  FIELD(bool, hot)
  FIELD(int, top)
  FIELD(int, limit)     // kind of purchase limit, 0 is none
  FIELD(int, limitNum)  // how many a day
  FIELD(int, number)    // units in one purchase
  FIELD(int, curTag)
  FIELD(int, type)
  FIELD(std::string, list)  // "battle", "resource" or "other"; or that of the sale
};

namespace shopltCtrl {

// The goods of the sale of a few hours, which has a shop of its own.
inline constexpr std::string_view kDiscountList = "discount";

Table ids();
std::optional<ShopItem> getShopItem(ShopItemId shopItemId);
double getPrice(ShopItemId shopItemId);
int getShopItemCurrencyType(ShopItemId shopItemId);
int getResultID(ShopItemId shopItemId);
int getLimitShopItemType(ShopItemId shopItemId);
bool isShopItemValid(const ShopItem& item);  // still on sale
bool isReduced(const ShopItem& item);        // its discount holds now
double getCurrentPrice(const ShopItem& item);

}  // namespace shopltCtrl
