// Packs that were paid for, in money or in gems.
#pragma once

#include "app/state/base/request.h"

namespace orders {

// Hands out a pack, and gives what was in it, [{id, count}].
Table bring(const Value& rid, const Value& orderID = {});
// {orderID} lets the player pay. What costs no money comes at once: {rid, goods}.
Answer check(const Value& rid);

}  // namespace orders
