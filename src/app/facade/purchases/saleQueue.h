// Sales that the server hasn't confirmed yet. They are sent to the server one after another, as
// soon as that is possible. New purchases wait until these are settled, or until several attempts
// have failed.
#pragma once

#include <vector>

#include "app/common/tabMachine/tab.h"
#include "app/constdef/ids.h"

namespace paymentManager {

// ---- the sales, as records or as JSON texts

inline std::vector<Value> noFinishedList;             // waiting to be sent, the oldest first
inline std::vector<Value> transationToReWhenRelogin;  // sent, but not settled yet

// ---- what the queue waits for

inline bool isInit = false;            // the store is connected and has reported its prices
inline bool canPost2Server = false;    // the player is in the game, so receipts can be sent
inline bool loadNoFinishDone = false;  // the store has reported its unconfirmed sales
inline bool recentFinishFlag = false;  // those sales are settled, so purchases may begin

// Each of these functions fulfils one of the conditions above. Once all are met, the queue starts.
void start2Loop4FinishTransaction();
void start2NoFinishDone4FinishTransaction();
void start2PostGameServer4FinishTransaction();  // the login has succeeded

// ---- for the stores' bridges

void queueReport(const Value& report);  // added to the queue, unless it is already known
void sold(const Value& report);         // sent immediately if the player is in the game
// The order that a sale pays for, which is the same each time the sale is sent. Nothing if it is
// unknown. `orderID` is the id that the store reports, if any.
Value orderOf(const Value& report, const std::string& sku, const std::string& orderID = {});
// Sends a sale to the server with `request`. If the server confirms the sale, finishes it and shows
// the goods. `order` is the stored order, or nothing.
void verifyReport(const Value& report, const Value& order, const Tab& request);
void finishTransaction(const Value& report, PackId rid, const std::string& orderID);

// ---- the run, the login and the return to the foreground

void forgetSales();           // at the start of a run
void forgetSalesUnderWay();   // at the start of a login: earlier requests won't be answered
void dealTrhanWithRelogin();  // after the login: sends unconfirmed sales again
void onEnterForeground();
// Sends the oldest sale in the queue. If the queue is empty, new purchases may begin.
void loopForFinishTransaction();
void finishTheLostTransaction();

}  // namespace paymentManager
