// What the stores sell: which product a pack is, who checks its purchase, where it may be sold.
// `rid` is the id of a pack, as a number or as text.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

Table& bullets();   // by pack: {pid, isActive, device, pIndex}
Table& products();  // by `pid`: {productIdentifier, pid, price, currency, price_amount}
// Reads both tables again. The store fills in the prices later.
void switchBullets();

// The pack's row in `bullets`, or else the server's entry for it. Nothing if neither exists.
Value getPaymentBullets(PackId rid);
Value productOf(PackId rid);  // the pack's row in `products`, or nothing
Value rid2Pid(PackId rid);    // the product's name in the store, or nothing
int rid2BuyType(PackId rid);  // gBuyType, 0 for none
// The pack that the store promotes under that id, or nothing.
Value getRidByPromotPid(const Value& id);

bool judgeGiftExclusive(PackId rid);  // whether this device may buy the pack
bool mainUiTopIconJudge(PackId rid);  // whether the main screen may show the pack
bool supportSubscription();
int getEnumChannel();  // the store of this build, gRechargeChannel
constexpr bool isPayemetAvailable() { return true; }

}  // namespace paymentManager
