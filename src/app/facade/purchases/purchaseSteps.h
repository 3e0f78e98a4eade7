// The steps that the flow of a purchase and the stores' bridges share: the order that is kept, what
// the store reports as sold, and the server's answer to it.
#pragma once

#include <vector>

#include "app/common/tabMachine/tab.h"

namespace paymentManager {

// What the store has sold and the server hasn't confirmed: records, or texts of them.
inline std::vector<Value> noFinishedList;             // wait for their turn, the oldest first
inline std::vector<Value> transationToReWhenRelogin;  // sent, but nothing has come of it yet

void forgetSales();     // a run begins
void forgetRequests();  // a login begins: what was asked before it is no longer answered
// `answered` hears the reply, or nothing when none comes in time.
void askServer(const Tab& request, Fn<void(const Value& reply)> answered);
bool isGranted(const Value& reply);

// Keeps the order of a pack that goes to the store, and gives the store's name for it. Nothing, and
// the purchase is over, when no store sells the pack.
Value beginOrder(const Value& rid, const Value& orderID);
// The store has failed, or the player left it; `sku` tells of which product, if the store does.
void storeFailed(const Value& sku);
void endPurchase();  // whatever came of it
// Tells the screens, and shows what has come, [{id, count}].
void showGoods(const Value& rid, const Value& goods);

// Lets a sale wait for its turn; one that is known already is under way.
void queueReport(const Value& report);
void sold(const Value& report);  // goes to the server at once, when the player is in the game
// Sends a sale to the server by `request`, and hands out what the answer brings. `order` is the one
// kept for it, or nothing.
void verifyReport(const Value& report, const Value& order, const Tab& request);

}  // namespace paymentManager
