// Purchases that were handed to the store and aren't finished yet. They are kept on the device
// across runs and logins, so that a sale which the store reports later still finds its pack.
//
// A record is {rid, pid, orderID, reqTime}, where `pid` is the store's name for the product. `sale`
// is added once a sale pays for the order. A record with only `sale` and `reqTime` stands for a
// sale whose order was lost.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

// Creates the id of a new order from the account and the time.
std::string createOrderID();

struct PendingOrder {
  Value order;       // nothing when none was found
  int position = 0;  // in the list, from 1
};

// Despite their names, these don't remove anything. Of several orders for a pack or a product they
// return the last.
Table popAllPayFromLocal();
PendingOrder popPayFromLocalByOrderID(const std::string& orderID);
PendingOrder popPayFromLocalByRid(PackId rid);
PendingOrder popPayFromLocalByPid(const std::string& sku);

void writePay2Local(const Table& list);
void addPay2Local(const Table& record);

// Each removes the order that the search of the same name finds. Returns false if there is none.
bool delPay2LocalByOrderID(const std::string& orderID);
bool delPay2LocalByRid(PackId rid);
bool delPay2LocalByPid(const std::string& sku);
void delAllPay2Local();

}  // namespace paymentManager
