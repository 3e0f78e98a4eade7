// What the stores sell: which product a pack is, who checks its purchase, where it may be sold.
// `rid` is the id of a pack, a number or its text.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

Table& bullets();   // by pack: {pid, isActive, device, pIndex}
Table& products();  // by `pid`: {productIdentifier, pid, price, currency, price_amount}
// Reads both anew. The store fills in the prices later.
void switchBullets();

// A pack's row, or what the server sells besides; nothing when neither knows it.
Value getPaymentBullets(PackId rid);
Value productOf(PackId rid);  // its row in `products`, or nothing
Value rid2Pid(PackId rid);    // the name under which the store sells it, or nothing
int rid2BuyType(PackId rid);  // gBuyType, 0 for none
// The pack that the store promotes under that id, or nothing.
Value getRidByPromotPid(const Value& id);

bool judgeGiftExclusive(PackId rid);  // whether this device may buy it
bool mainUiTopIconJudge(PackId rid);  // whether it may stand on the main screen
bool supportSubscription();
int getEnumChannel();  // the store of this build, gRechargeChannel
constexpr bool isPayemetAvailable() { return true; }

}  // namespace paymentManager
