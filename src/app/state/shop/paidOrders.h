// The server's record of purchases for money: what this player can buy, which orders were opened,
// and what they brought.
#pragma once

#include <string>
#include <string_view>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

// What the packs of a gBuyType give instead of the goods that the configuration lists.
struct PaidEffect {
  int buyType;
  // Gives the goods to the player and returns them, [{id, count}].
  Table (*bring)(PackId rid, const std::string& orderID);
};

class paidOrders : public PlayerModule {
 public:
  int bought(PackId rid) const;              // number of purchases; today's for a daily pack
  double lastBought() const;                 // time of the last payment; 0 for never
  std::string_view check(PackId rid) const;  // why the player can't buy the pack now (gErrDef)
  std::string open(PackId rid);              // opens an order and returns its id
};
