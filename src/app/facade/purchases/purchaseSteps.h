// The steps that the flow of a purchase and the stores' bridges share: the order that is kept, and
// how the purchase ends.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "app/constdef/ids.h"

namespace paymentManager {

inline bool isInRecharging = false;  // a purchase is under way

// `answered` hears the reply, or nothing when none comes in time.
void askServer(const Tab& request, Fn<void(const Value& reply)> answered);
void forgetAnswers();  // a login begins: what was asked before it is no longer answered
bool isGranted(const Value& reply);

// Keeps the order of a pack that goes to the store, and gives the store's name for it. None, and
// the purchase is over, when no store sells the pack.
std::string beginOrder(PackId rid, const std::string& orderID);
// The store has failed, or the player left it; `sku` tells of which product, if the store does.
void storeFailed(const std::string& sku);
// Covers the game until `endPurchase`: who left the store could buy the same again.
void showWait(double timeOut);
void endPurchase();  // whatever came of it
// The screens that offer the pack show what has become of it.
void tellFailure(PackId rid);
// Why what is paid for takes long to come; the box closes when it does.
void tellDelay(std::string_view reason);
// Tells the screens, and shows what has come, [{id, count}].
void showGoods(PackId rid, const Value& goods);

}  // namespace paymentManager
