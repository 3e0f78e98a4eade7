// The rules of the dress shop: an entry for each dress. Whatever isn't sold has no entry, and
// nothing in place of an entry's id gives no answer either.
#pragma once

#include <optional>

#include "engine/base/value.h"

namespace dressShopltCtrl {

Value getShopId(const Value& dressId);  // of the entry, or nothing
Table getResult(const Value& shopId);   // [{id, count}]: the item that stands for the dress
Value getitemId(const Value& dressId);  // the item that gives a dress, or nothing
bool inSale(const Value& shopId);       // can be bought now
bool inDiscount(const Value& shopId);
Value getCurrentPrice(const Value& shopId);  // in gold
// What a castle's skin adds to the collection, or nothing.
std::optional<int> getCastlrDressPoint(const Value& skinId);

}  // namespace dressShopltCtrl
