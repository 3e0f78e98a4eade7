// Packs that were paid for, in money or in gems.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/request.h"

namespace orders {

// Hands out a pack, and gives what was in it, [{id, count}].
Table bring(PackId rid, const std::string& orderID = {});
// {orderID} lets the player pay. What costs no money comes at once, {rid, goods}; so does what the
// regional edition takes from his balance, for an order that the server may know already.
Answer check(PackId rid, const std::string& orderID = {});
// The gift of the last day on which money was spent, once: {id, count, id, count, …}. Whoever takes
// it gives it.
Table takeDayReward();

}  // namespace orders
