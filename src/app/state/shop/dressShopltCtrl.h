// The rules of the dress shop: an entry for each dress. Whatever isn't sold has no entry, and
// nothing in place of an entry's id gives no answer either.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace dressShopltCtrl {

Value getShopId(DressId dressId);    // of the entry, or nothing
Table getResult(ShopItemId shopId);  // [{id, count}]: the item that stands for the dress
Value getitemId(DressId dressId);    // the item that gives a dress, or nothing
bool inSale(ShopItemId shopId);      // can be bought now
bool inDiscount(ShopItemId shopId);
Value getCurrentPrice(ShopItemId shopId);  // in gold
// What a castle's skin adds to the collection, or nothing.
std::optional<int> getCastlrDressPoint(DressId skinId);

}  // namespace dressShopltCtrl
