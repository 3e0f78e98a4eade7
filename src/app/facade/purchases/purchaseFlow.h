// Buying with money, from the tap on a price to the goods: what may stop a purchase before it
// begins, the server's answer, the store, and the receipt that brings the goods.
//
//   paymentManager::normalGiftBuyClassify(8101);
//
// The store keeps what it has sold until the server has confirmed it. So goods that were paid for
// come whatever happens in between: with the next answer, the next login or the next run.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

namespace paymentManager {

// ---- for screens

// Begins to buy a pack. `orderID` is that of an order which the server has opened already;
// `voucherId` an item that makes a gift for gems cheaper.
void normalGiftBuyClassify(const Value& rid, const Value& orderID = {},
                           const Value& voucherId = {});
void ready2Pay(const Value& rid, const Value& orderID = {}, const Value& voucherId = {});
// Whether a purchase may begin now; if not, the player is told.
bool checkRechargeEnvValid();
bool isFreeCommonGift(const Value& rid);
void luckyCommonFun(const Value& rid);  // takes a lucky gift
inline void openRechargeView(const Value&) {}

// ---- how far the payment is

inline bool enableToPay = true;        // purchases are allowed at all
inline bool isInit = false;            // the store is connected, and has told its prices
inline bool canPost2Server = false;    // the player is in the game, so receipts may be sent
inline bool loadNoFinishDone = false;  // the store has told what it sold and nobody confirmed
inline bool recentFinishFlag = false;  // all of that is settled: new purchases may begin
inline bool isInRecharging = false;    // a purchase is under way

// ---- for the start, the login and the return to the foreground

void start();                                   // once a run: reads what is sold
void init();                                    // a login begins
void start2PostGameServer4FinishTransaction();  // the login has succeeded
void dealTrhanWithRelogin();                    // then: sends again what never brought its goods
void onEnterForeground();
void loadProducts();  // iOS: asks for the prices

// ---- for the stores' bridges

void start2Loop4FinishTransaction();
void start2NoFinishDone4FinishTransaction();
// Hands a purchase that the server allows to the store.
void purchase(const Value& rid, const Value& orderID);
void finishTransaction(const Value& report, const Value& rid, const Value& orderID);
// Sends the oldest report that waits; when none does, new purchases may begin.
void loopForFinishTransaction();
void finishTheLostTransaction();
// Aptoide sells through an app of its own.
void checkSupportInstall();

// For developers, on the desktop. Receipts are counted, not shown.
void dumpPaymentManagerState(const std::string& label);

}  // namespace paymentManager
