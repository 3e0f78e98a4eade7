// The travelling merchant: his goods, which change with each visit and when the player asks for
// others.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class smugglerCtrl : public PlayerModule {
 public:
  bool isShenmiStoreOpen() const;
  // When he leaves, or comes back.
  double getNextRefreshTime() const;
  Table getShopItemArray() const;  // ids
  bool isBuyCurItem(ShopItemId shopItemID) const;
  // Changes of the goods on this visit.
  int getTotalRefreshNum() const { return getFreeRefreshNum() + getPayRefreshNum(); }
  int getFreeRefreshNum() const;
  int getPayRefreshNum() const;

  Request reqRefreshItem();                   // MESSAGE_STORES_ALLREFRESH
  Request reqBuyItem(ShopItemId shopItemID);  // MESSAGE_STORES_PURCHASE {shopItemID}
};
