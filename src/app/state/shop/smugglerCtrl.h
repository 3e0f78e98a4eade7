// The travelling merchant: his goods, which change with each visit and when the player asks for
// others.
#pragma once

#include "app/state/base/playerModule.h"
#include "engine/base/scheduler.h"

class smugglerCtrl : public PlayerModule {
 public:
  smugglerCtrl();
  ~smugglerCtrl() override;

  bool isShenmiStoreOpen() const { return state_["isOpen"].isTrue(); }
  // When he leaves, or comes back.
  double getNextRefreshTime() const { return state_["nextTime"].num(); }
  Table getShopItemArray() const { return state_["goods"].table(); }  // ids
  bool isBuyCurItem(const Value& shopItemID) const;
  // Changes of the goods on this visit.
  int getTotalRefreshNum() const { return getFreeRefreshNum() + getPayRefreshNum(); }
  int getFreeRefreshNum() const { return state_["free"].integer(); }
  int getPayRefreshNum() const { return state_["paid"].integer(); }

  Request reqRefreshItem();                     // MESSAGE_STORES_ALLREFRESH
  Request reqBuyItem(const Value& shopItemID);  // MESSAGE_STORES_PURCHASE {shopItemID}

  // He comes with new goods, or leaves, for the usual time; MESSAGE_STORES_ALLREFRESH.
  void setOpen(bool isOpen);

 private:
  void bringGoods();

  Table state_;
  TimerId timer_ = 0;
};
