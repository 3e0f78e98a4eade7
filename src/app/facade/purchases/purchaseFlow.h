// Buying with money, from the tap on a price to the goods: what may stop a purchase before it
// begins, the server's answer, the store, and the receipt that brings the goods.
//
//   paymentManager::normalGiftBuyClassify(8101);
//
// The store keeps each sale until the server has confirmed it. Goods that were paid for therefore
// arrive whatever happens in between: with the next answer, the next login or the next run.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

// ---- for screens

// Begins the purchase of a pack. `orderID` belongs to an order that the server has already opened.
// `voucherId` is an item that lowers the price of a gift sold for spar.
void normalGiftBuyClassify(const Value& rid, const std::string& orderID = {},
                           ItemId voucherId = {});
void ready2Pay(const Value& rid, const std::string& orderID = {}, ItemId voucherId = {});
// Whether a purchase may begin now; if not, the player is told.
bool checkRechargeEnvValid();
bool isFreeCommonGift(PackId rid);
void luckyCommonFun(PackId rid);  // collects a lucky gift
inline void openRechargeView(const Value&) {}

inline bool enableToPay = true;  // purchases are allowed at all

// ---- for the start and the login

void start();         // once per run; reads the catalogue
void init();          // at the start of each login
void loadProducts();  // iOS: asks for the prices

// Hands a purchase to the store after the server has allowed it.
void purchase(PackId rid, const std::string& orderID);
// Checks for the separate app through which Aptoide sells.
void checkSupportInstall();

// Logs the state of purchases, for developers on the desktop. Receipts are only counted.
void dumpPaymentManagerState(const std::string& label);

}  // namespace paymentManager
