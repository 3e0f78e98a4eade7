// The sale of a few hours: goods of the item shop at lower prices, each in a limited number.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class limitTimeDiscountShopAPI : public PlayerModule {
 public:
  // The seconds left; nothing while there is no sale.
  std::optional<double> getActivityInfo() const;
  // ShopItems with `cur`, how many are left.
  Table getShopItemList() const;
  // Buys so many of a discounted item: MESSAGE_ITEM_DISCOUNT_BUY_BACK.
  Request buy(ShopItemId shopItemID, double count);
};
