// Uses and buys items that start or extend an effect, for lists of such items.
#pragma once

#include "app/facade/items/itemBuyScroll.h"

namespace cityBuffItems {

void use(const ItemBarControl& control);
// Buys an item and uses it immediately. Some items ask a question before they are paid for.
void buy(const ItemBarControl& control);
// Like `buy`, but first checks whether the player can pay. Items with a question of their own
// handle the purchase themselves.
void buyIfPaid(const ItemBarControl& control);

}  // namespace cityBuffItems
