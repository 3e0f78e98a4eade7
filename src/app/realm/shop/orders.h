// Packs that were paid for, in money or in gems.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/request.h"

namespace orders {

// Hands out a pack, and returns its contents, [{id, count}].
Table bring(PackId rid, const std::string& orderID = {});
// Returns {orderID}, with which the player pays. A pack that costs no money is handed out
// immediately, and the answer is {rid, goods}; so is any pack in the regional edition, which
// charges the player's balance. Pass `orderID` if the server may already know the order.
Answer check(PackId rid, const std::string& orderID = {});
// Returns the gift of the last day on which money was spent, once: {id, count, id, count, …}. The
// caller gives it to the player.
Table takeDayReward();

}  // namespace orders
