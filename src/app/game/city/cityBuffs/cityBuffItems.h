// Uses and buys items that start or extend an effect, for lists of such items.
#pragma once

#include "app/facade/items/itemBuyScroll.h"

namespace cityBuffItems {

void use(const ItemBarControl& control);
// Buys an item and uses it immediately. Some items ask a question before they are paid for.
void buy(const ItemBarControl& control);
// Like `buy`, but checks whether the player can pay before an item asks its question. The item's
// own dialog then handles the purchase.
void buyIfPaid(const ItemBarControl& control);

}  // namespace cityBuffItems
