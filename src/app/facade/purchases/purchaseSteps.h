// The steps shared by the purchase flow and the stores' bridges: storing the order, and ending the
// purchase.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "app/constdef/ids.h"

namespace paymentManager {

inline bool isInRecharging = false;  // a purchase is under way

// `answered` is called with the reply, or with nothing if none arrives in time.
void askServer(const Tab& request, Fn<void(const Value& reply)> answered);
void forgetAnswers();  // a login begins: drops the answers to earlier requests
bool isGranted(const Value& reply);

// Stores the order of a pack that goes to the store, and returns the store's name for the product.
// If no store sells the pack, ends the purchase and returns "".
std::string beginOrder(PackId rid, const std::string& orderID);
// Ends the purchase after the store has failed or the player has left the store. `sku` is the
// product, or "" if the store doesn't name it.
void storeFailed(const std::string& sku);
// Covers the game until `endPurchase`, but at most for `timeOut` seconds. Otherwise a player who
// left the store could buy the same pack again.
void showWait(double timeOut);
void endPurchase();  // successful or not
// Tells the screens that offer the pack that the purchase has failed.
void tellFailure(PackId rid);
// Tells the player why paid goods are late, and offers to write to customer support.
void tellDelay(std::string_view reason);
// Tells the screens that the purchase has succeeded, and shows the goods, [{id, count}].
void showGoods(PackId rid, const Value& goods);

}  // namespace paymentManager
