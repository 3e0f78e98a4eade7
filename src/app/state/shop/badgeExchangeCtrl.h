// War badges, which buildings above the ordinary levels cost: buying them for gold.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

class badgeExchangeCtrl : public PlayerModule {
 public:
  // How many of a gBadgeExchangeType may be bought, and what is left of that.
  int getMostLimit(int kind) const { return row(kind)["limit"].integer(); }
  int getLeftCanBuyNum(int kind) const {
    return getMostLimit(kind) - row(kind)["bought"].integer();
  }
  // The gold for so many of a badge, an item id.
  double getCostGoldByCount(double count, ItemId badgeId) const;
  int getOpenLv() const;  // of the castle

  static int kindOf(ItemId badgeId);

 private:
  Value row(int kind) const;
};
