// The rules of the dress shop, which has an entry for each dress. A dress that was never sold has
// no entry. Functions that take an entry's id also accept nothing, and then return nothing.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace dressShopltCtrl {

Value getShopId(DressId dressId);    // the dress's entry in the shop, or nothing
Table getResult(ShopItemId shopId);  // [{id, count}]: the item that gives the dress
Value getitemId(DressId dressId);    // the item that gives a dress, or nothing
bool inSale(ShopItemId shopId);      // can be bought now
bool inDiscount(ShopItemId shopId);
Value getCurrentPrice(ShopItemId shopId);  // in gold
// The points that a castle's skin adds to the collection, or nothing.
std::optional<int> getCastlrDressPoint(DressId skinId);

}  // namespace dressShopltCtrl
