// The goods that the travelling merchant may offer, and the price for refreshing them.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace merchanteRead {

inline constexpr int kTypes = 4;

Table getItemsList(const Table& goods);  // ids of the goods, in a list for each type, 1 to 4
// {itemId, itemNum, price, pricetype, res_discount, color_discount}; empty for an unknown id.
Table getItemInfo(ShopItemId shopItemID);
int getItemsType(ShopItemId shopItemID);
std::string getTypeName(int type);  // text key
Table getItemIds();                 // everything that the merchant may offer

int getRefreshFreeTimes();
int getTotalRefreshTimes();
double getRefreshCost(int paidRefreshes);  // gold for the next refresh

}  // namespace merchanteRead
