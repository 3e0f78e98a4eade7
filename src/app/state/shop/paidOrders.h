// The server's book of purchases for money: what is on sale for this player, which orders were
// opened, and what they brought.
#pragma once

#include <string>
#include <string_view>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

// What a kind of product (gBuyType) brings in place of the goods of its row.
struct PaidEffect {
  int buyType;
  // Gives what came, [{id, count}].
  Table (*bring)(PackId rid, const std::string& orderID);
};

class paidOrders : public PlayerModule {
 public:
  int bought(PackId rid) const;              // how often
  Table broughtBy(PackId rid) const;         // the last time, [{id, count}]
  double lastBought() const;                 // when money was paid last; 0 for never
  std::string_view check(PackId rid) const;  // why it can't be bought now (gErrDef)
  std::string open(PackId rid);              // an order for what may be bought: its id
};
