// The items that begin or extend an effect, used or bought from a list.
#pragma once

#include "app/facade/items/itemBuyScroll.h"

namespace cityBuffItems {

void use(const ItemBarControl& control);
// Buys one and uses it at once. The item may ask before it is paid.
void buy(const ItemBarControl& control);
// The same, but the price is looked at first, and an item that asks goes its own way.
void buyIfPaid(const ItemBarControl& control);

}  // namespace cityBuffItems
