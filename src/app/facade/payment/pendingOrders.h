// Purchases that were handed to the store and aren't finished. They belong to the device, and
// outlive the run and the login: by them a sale that the store tells of later finds its pack.
//
// A record is {rid, pid, orderID, reqTime}; here `pid` is the store's name of the product. `sale`
// tells which sale pays for it, once one does; with `reqTime` alone it stands for an order that got
// lost.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

// A new order's id: from the account and the time.
std::string createOrderID();

struct PendingOrder {
  Value order;       // nothing when none was found
  int position = 0;  // in the list, from 1
};

// These only look, and take nothing out. Of several orders for a pack or a product the last counts.
Table popAllPayFromLocal();
PendingOrder popPayFromLocalByOrderID(const std::string& orderID);
PendingOrder popPayFromLocalByRid(PackId rid);
PendingOrder popPayFromLocalByPid(const std::string& sku);

void writePay2Local(const Table& list);
void addPay2Local(const Table& record);

// Each removes what the search of its name finds; false when that is nothing.
bool delPay2LocalByOrderID(const std::string& orderID);
bool delPay2LocalByRid(PackId rid);
bool delPay2LocalByPid(const std::string& sku);
void delAllPay2Local();

}  // namespace paymentManager
