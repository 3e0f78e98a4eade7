// Buying with money, from the tap on a price to the goods: what may stop a purchase before it
// begins, the server's answer, the store, and the receipt that brings the goods.
//
//   paymentManager::normalGiftBuyClassify(8101);
//
// The store keeps what it has sold until the server has confirmed it. So goods that were paid for
// come whatever happens in between: with the next answer, the next login or the next run.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

// ---- for screens

// Begins to buy a pack. `orderID` is that of an order which the server has opened already;
// `voucherId` an item that makes a gift for gems cheaper.
void normalGiftBuyClassify(const Value& rid, const std::string& orderID = {},
                           ItemId voucherId = {});
void ready2Pay(const Value& rid, const std::string& orderID = {}, ItemId voucherId = {});
// Whether a purchase may begin now; if not, the player is told.
bool checkRechargeEnvValid();
bool isFreeCommonGift(PackId rid);
void luckyCommonFun(PackId rid);  // takes a lucky gift
inline void openRechargeView(const Value&) {}

inline bool enableToPay = true;  // purchases are allowed at all

// ---- for the start and the login

void start();         // once a run: reads what is sold
void init();          // a login begins
void loadProducts();  // iOS: asks for the prices

// Hands a purchase that the server allows to the store.
void purchase(PackId rid, const std::string& orderID);
// Aptoide sells through an app of its own.
void checkSupportInstall();

// For developers, on the desktop. Receipts are counted, not shown.
void dumpPaymentManagerState(const std::string& label);

}  // namespace paymentManager
