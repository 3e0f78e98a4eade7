// A sale that lasts a few hours: goods of the item shop at lower prices, each in a limited number.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class limitTimeDiscountShopAPI : public PlayerModule {
 public:
  // The seconds left; nothing while there is no sale.
  std::optional<double> getActivityInfo() const;
  // ShopItems with an additional `cur`, the number left.
  Table getShopItemList() const;
  // Buys that many of a discounted item. Answered by MESSAGE_ITEM_DISCOUNT_BUY_BACK.
  static constexpr Order<void(ShopItemId shopItemID, double count)> buy{
      "limitTimeDiscountShopAPI.buy"};
};
