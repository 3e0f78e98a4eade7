// Buying war badges for gold. Buildings above the ordinary levels cost such badges.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class badgeExchangeCtrl : public PlayerModule {
 public:
  // How many of a gBadgeExchangeType may be bought, and how many of these are left.
  int getMostLimit(int kind) const { return row(kind)["limit"].integer(); }
  int getLeftCanBuyNum(int kind) const {
    return getMostLimit(kind) - row(kind)["bought"].integer();
  }
  // The price in gold of that many badges. `badgeId` is an item id.
  double getCostGoldByCount(double count, ItemId badgeId) const;
  int getOpenLv() const;  // the castle level from which players can buy badges

  static int kindOf(ItemId badgeId);

 private:
  Value row(int kind) const;
};
