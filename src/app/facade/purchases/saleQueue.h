// What the store has sold and the server hasn't confirmed yet. The sales go to the server one after
// the other, as soon as the way is open; until the last has been answered nothing new can be
// bought.
#pragma once

#include <vector>

#include "app/common/tabMachine/tab.h"
#include "app/constdef/ids.h"

namespace paymentManager {

// ---- the sales: records, or texts of them

inline std::vector<Value> noFinishedList;             // wait for their turn, the oldest first
inline std::vector<Value> transationToReWhenRelogin;  // sent, but nothing has come of it yet

// ---- how far their way is open

inline bool isInit = false;            // the store is connected, and has told its prices
inline bool canPost2Server = false;    // the player is in the game, so receipts may be sent
inline bool loadNoFinishDone = false;  // the store has told what it sold and nobody confirmed
inline bool recentFinishFlag = false;  // all of that is settled: new purchases may begin

// Each opens a part of the way, and goes on with the sales when it was the last.
void start2Loop4FinishTransaction();
void start2NoFinishDone4FinishTransaction();
void start2PostGameServer4FinishTransaction();  // the login has succeeded

// ---- for the stores' bridges

void queueReport(
    const Value& report);        // waits for its turn; one that is known already is under way
void sold(const Value& report);  // goes to the server at once, when the player is in the game
// The order that a sale pays for, the same each time it is sent; nothing when none is known.
// `orderID` is what the store says of it, if it does.
Value orderOf(const Value& report, const std::string& sku, const std::string& orderID = {});
// Sends a sale to the server by `request`, and hands out what the answer brings. `order` is the one
// kept for it, or nothing.
void verifyReport(const Value& report, const Value& order, const Tab& request);
void finishTransaction(const Value& report, PackId rid, const std::string& orderID);

// ---- the run, the login and the return to the foreground

void forgetSales();           // a run begins
void forgetSalesUnderWay();   // a login begins: nobody answers what was asked before it
void dealTrhanWithRelogin();  // after the login: sends again what never brought its goods
void onEnterForeground();
// Sends the oldest report that waits; when none does, new purchases may begin.
void loopForFinishTransaction();
void finishTheLostTransaction();

}  // namespace paymentManager
