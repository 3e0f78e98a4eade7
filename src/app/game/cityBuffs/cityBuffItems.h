// The items that begin or extend an effect, used or bought from a list.
#pragma once

#include "app/facade/items/itemBuyScroll.h"

namespace cityBuffItems {

void use(const ItemBarControl& control);
// Buys one and uses it at once. With `asksFirst` the item may ask before it is paid.
void buy(const ItemBarControl& control, bool asksFirst);

}  // namespace cityBuffItems
