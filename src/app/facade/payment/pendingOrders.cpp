/*
 * Keeps the unfinished orders as one JSON list under a single key of the device's store. Nothing
 * is cached: each search parses the whole list, and each change writes the whole list back.
 * Deleting first searches for an order, then loads the list again and removes the position found,
 * so the list must not change between these two steps.
 */
#include "app/facade/payment/pendingOrders.h"

#include "app/state/overall/serverproxy.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/system/store.h"

namespace {

using paymentManager::PendingOrder;

constexpr const char* kKey = "System:paymentManager~table";

// Compares two ids, which may be numbers or texts.
bool isSame(const Value& id, const std::string& wanted) {
  // An empty id finds nothing. Otherwise it could match a record that lacks the field, such as one
  // with only `sale` and `reqTime`.
  return !wanted.empty() && id.text() == wanted;
}

PendingOrder lastWith(const char* field, const std::string& wanted) {
  const Table orders = paymentManager::popAllPayFromLocal();
  // Goes from the end, so if records 1 and 3 are for the wanted pack, 3 is returned.
  for (int i = orders.size(); i >= 1; --i)
    if (isSame(orders[i][field], wanted)) return {orders[i], i};
  return {};
}

bool remove(const PendingOrder& found) {
  // Position 0 marks a failed search, as real positions start at 1. The stored list isn't written
  // then.
  if (!found.position) return false;
  Table orders = paymentManager::popAllPayFromLocal();
  orders.remove(found.position);
  paymentManager::writePay2Local(orders);
  return true;
}

}  // namespace

std::string paymentManager::createOrderID() {
  return md5(serverproxy::token().user + std::to_string((long long)deviceSeconds()));
}

Table paymentManager::popAllPayFromLocal() {
  return json::parse(Store::device().text(kKey).value_or("")).table();
}

PendingOrder paymentManager::popPayFromLocalByOrderID(const std::string& orderID) {
  const Table orders = popAllPayFromLocal();
  // Unlike the searches by pack and product, this one goes from the front and returns the first
  // match.
  for (int i = 1; i <= orders.size(); ++i)
    if (isSame(orders[i]["orderID"], orderID)) return {orders[i], i};
  return {};
}
PendingOrder paymentManager::popPayFromLocalByRid(PackId rid) {
  return lastWith("rid", rid.text());
}
PendingOrder paymentManager::popPayFromLocalByPid(const std::string& sku) {
  return lastWith("pid", sku);
}

void paymentManager::writePay2Local(const Table& list) {
  // An empty table could be written as an object or as a list. `Empty::List` settles that for the
  // case when the last order is removed or all are deleted.
  Store::device().setText(kKey, json::write(list, json::Empty::List));
}

void paymentManager::addPay2Local(const Table& record) {
  Table orders = popAllPayFromLocal();
  orders.push(record);
  writePay2Local(orders);
}

bool paymentManager::delPay2LocalByOrderID(const std::string& orderID) {
  return remove(popPayFromLocalByOrderID(orderID));
}
bool paymentManager::delPay2LocalByRid(PackId rid) { return remove(popPayFromLocalByRid(rid)); }
bool paymentManager::delPay2LocalByPid(const std::string& sku) {
  return remove(popPayFromLocalByPid(sku));
}
void paymentManager::delAllPay2Local() { writePay2Local({}); }
