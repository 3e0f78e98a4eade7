// Packs that were paid for, in money or in spar.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/request.h"

namespace orders {

// Hands out a pack, and returns its contents, [{id, count}].
Table bring(PackId rid, const std::string& orderID = {});
// Returns {orderID}, with which the player pays. A pack that costs no money is handed out
// immediately, as is any pack in the Vietnamese version, which charges the player's balance. The
// answer is then {rid, goods}. Pass `orderID` if the server may already know the order.
Answer check(PackId rid, const std::string& orderID = {});
// Returns the gift of the last day on which money was spent, once: {id, count, id, count, …}. The
// caller gives it to the player.
Table takeDayReward();

}  // namespace orders
