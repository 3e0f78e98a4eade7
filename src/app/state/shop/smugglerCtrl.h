// The travelling merchant. The goods change with each visit, and when the player asks for others.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class smugglerCtrl : public PlayerModule {
 public:
  bool isShenmiStoreOpen() const;
  // Server time at which the merchant leaves or comes back.
  double getNextRefreshTime() const;
  Table getShopItemArray() const;  // ids
  bool isBuyCurItem(ShopItemId shopItemID) const;
  // How often the player has changed the goods on this visit.
  int getTotalRefreshNum() const { return getFreeRefreshNum() + getPayRefreshNum(); }
  int getFreeRefreshNum() const;
  int getPayRefreshNum() const;

  // MESSAGE_STORES_ALLREFRESH
  static constexpr Order<void()> reqRefreshItem{"smugglerCtrl.reqRefreshItem"};
  // MESSAGE_STORES_PURCHASE {shopItemID}
  static constexpr Order<void(ShopItemId shopItemID)> reqBuyItem{"smugglerCtrl.reqBuyItem"};
};
