#include "app/facade/purchases/saleQueue.h"

#include <algorithm>

#include "app/common/device/deviceInfo.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/errDef.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/facade/purchases/androidStore.h"
#include "app/facade/purchases/iosStore.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/scheduler.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

constexpr double kPatience = 30;  // of the waiting mark, in seconds
constexpr double kOrderLife = 30 * 24 * 3600;
constexpr double kPauses[] = {5, 30};  // seconds before a sale that failed is sent again

std::size_t failures = 0;       // requests in a row that had no answer, or a refusal
TimerId nextTry = 0;            // after one of them
std::vector<Value> underWay;    // sales that the server has and hasn't answered
std::string awaited;            // the sale whose answer ends the purchase under way
std::vector<std::string> told;  // sales that the player knows to be late

template <class Choice>
void keepOrders(const Choice& isKept) {
  Table kept;
  for (const Value& order : paymentManager::popAllPayFromLocal().values())
    if (isKept(order)) kept.push(order);
  paymentManager::writePay2Local(kept);
}

// A sale may go through days after its order, and then needs it to find its pack.
void eraseOldOrders() {
  const double now = serviceFunctions::systemTime();
  keepOrders([&](const Value& order) { return now - order["reqTime"].num() < kOrderLife; });
}

bool isSale(const Value& report) {
  const bool isRecord = report.isTable() || json::parse(report.text()).isTable();
  if (!isRecord) logNote("the store tells of a sale that is none");
  return isRecord;
}

// What makes a sale the same one when the store tells of it again.
std::string nameOf(const Value& report) {
  const Value record = report.isText() ? json::parse(report.text()) : report;
  const std::string signature = record["signature"].text();
  return signature.empty() ? json::write(record) : signature;
}

// How a kept order tells which sale pays for it. The App Store tells the same one as restored.
std::string keyOf(const Value& report) {
  Table record = (report.isText() ? json::parse(report.text()) : report).table().copy();
  record.set("state", {});
  return md5(nameOf(record));
}

bool isIn(const std::vector<Value>& list, const Value& report) {
  return std::ranges::any_of(list, [&](const Value& v) { return nameOf(v) == nameOf(report); });
}

void take(std::vector<Value>& list, const Value& report) {
  std::erase_if(list, [&](const Value& v) { return nameOf(v) == nameOf(report); });
}

bool isAwaited(const Value& report) {
  return paymentManager::isInRecharging && nameOf(report) == awaited;
}

// Once a run: who has paid shall neither miss it nor read it again and again.
void tellUnconfirmed(const Value& report) {
  if (std::ranges::count(told, nameOf(report))) return;
  told.push_back(nameOf(report));
  paymentManager::tellDelay("purchase_unconfirmed");
}

void post(const Value& report) {
  isios() ? paymentManager::ios::postTransaction(report)
          : paymentManager::android::post2GameServer(report);
}

bool isGateOpen() {
  using namespace paymentManager;
  return isInit && canPost2Server && loadNoFinishDone;
}

// Those that nothing has come of, but for what the server looks at: it may refuse a receipt that it
// is shown twice.
void queueAgain() {
  using namespace paymentManager;
  for (const Value& report : std::exchange(transationToReWhenRelogin, underWay))
    queueReport(report);
}

// The server is busy, and hasn't looked at the sale.
bool isBusy(const Value& reply) {
  return reply["err"] == gErrDef::Err_SERVICE_EXCEPTION ||
         reply["err"] == gErrDef::ERR_REQ_FREQUENTLY;
}

// False after the last pause: new purchases wait no longer. What was refused is then sent again
// when the player comes back to the game, or logs in; what had no answer, or found the server busy,
// also every now and then.
bool tryAgainLater(bool isRefused) {
  if (nextTry) return true;
  const bool isLast = failures >= std::size(kPauses);
  if (isLast && isRefused) return false;
  const double pause = isLast ? std::end(kPauses)[-1] : kPauses[failures];
  ++failures;
  nextTry = Scheduler::main().after(pause, [] {
    nextTry = 0;
    if (!isGateOpen()) return;
    queueAgain();
    paymentManager::loopForFinishTransaction();
  });
  return !isLast;
}

}  // namespace

void paymentManager::forgetSalesUnderWay() {
  forgetAnswers();
  Scheduler::main().cancel(std::exchange(nextTry, 0));
  failures = 0;
  underWay.clear();
  awaited.clear();
}

void paymentManager::forgetSales() {
  forgetSalesUnderWay();
  noFinishedList.clear();
  transationToReWhenRelogin.clear();
  told.clear();
}

// ---- sales

void paymentManager::queueReport(const Value& report) {
  if (!isSale(report)) return;
  if (isIn(noFinishedList, report) || isIn(transationToReWhenRelogin, report)) return;
  noFinishedList.push_back(report);
}

// It may be an old one: the store then tells that the player owns already what he wants to buy.
void paymentManager::sold(const Value& report) {
  if (!isSale(report)) return;
  if (isInRecharging) awaited = nameOf(report);
  if (isIn(underWay, report)) return;
  take(transationToReWhenRelogin, report);
  take(noFinishedList, report);
  failures = 0;
  canPost2Server ? post(report) : queueReport(report);
}

// Several packs are sold as one product. While the player looks at another of them, or after a
// restart, the sale still pays for the one that it was sent with first. If no order was known then,
// it pays for no later one either, unless the store tells of it in place of selling that one.
Value paymentManager::orderOf(const Value& report, const std::string& sku,
                              const std::string& orderID) {
  enum Fit { None, Unknown, OfProduct, SentBefore, Named };
  const std::string sale = keyOf(report);
  const Table orders = popAllPayFromLocal();
  const auto fitOf = [&](int place) {
    const Value order = orders[place];
    if (!orderID.empty() && order["orderID"].text() == orderID) return Named;
    if (order["sale"] == sale)
      return order["rid"].isNothing() && isAwaited(report) ? Unknown : SentBefore;
    return order["pid"] == sku && order["sale"].isNothing() ? OfProduct : None;
  };
  int found = 0;
  Fit best = None;
  for (int i = orders.size(); i >= 1; --i)
    if (const Fit fit = fitOf(i); fit > best) best = fit, found = i;
  if (best == None) addPay2Local({{"sale", sale}, {"reqTime", serviceFunctions::systemTime()}});
  if (best == OfProduct) {
    orders[found].table().set("sale", sale);
    writePay2Local(orders);
  }
  return orders[found]["rid"].isNothing() ? Value() : orders[found];
}

void paymentManager::verifyReport(const Value& report, const Value& order, const Tab& request) {
  if (!isIn(transationToReWhenRelogin, report)) transationToReWhenRelogin.push_back(report);
  underWay.push_back(report);
  if (isAwaited(report)) showWait(kPatience);
  askServer(request, [=](const Value& reply) {
    take(underWay, report);
    // The player has paid: what failed is told as late, so that he doesn't buy it again.
    if (isAwaited(report)) {
      awaited.clear();
      endPurchase();
      if (!isGranted(reply)) tellUnconfirmed(report);
    }
    const bool isRefused = !isGranted(reply) && !reply.isNothing() && !isBusy(reply);
    const bool isTriedAgain = !isGranted(reply) && tryAgainLater(isRefused);
    if (isRefused && !isTriedAgain) tellUnconfirmed(report);
    if (reply.isNothing() && isTriedAgain) {
      take(transationToReWhenRelogin, report);
      return queueReport(report);
    }
    // Several that have no answer take turns, and would never all be settled.
    if (reply.isNothing()) recentFinishFlag = true;
    if (isGranted(reply)) failures = 0;
    if (isGranted(reply) && isIn(transationToReWhenRelogin, report)) {
      finishTransaction(report, order["rid"], order["orderID"].text());
      TalvoPost2ServerSuccess(order["rid"]);
      showGoods(reply["rid"], reply["goods"]);
    }
    if (isGateOpen() && (!recentFinishFlag || !noFinishedList.empty())) loopForFinishTransaction();
  });
  if (!order.isNothing()) TalvoBuySuccessReturn(order["rid"]);
}

void paymentManager::finishTransaction(const Value& report, PackId rid,
                                       const std::string& orderID) {
  take(transationToReWhenRelogin, report);
  isios() ? ios::finishTransaction(report, rid, orderID)
          : android::consumeFinished(report, rid, orderID);
  const std::string sale = keyOf(report);
  keepOrders([&](const Value& order) { return order["sale"] != sale; });
}

// ---- what is left from before

void paymentManager::start2Loop4FinishTransaction() {
  isInit = true;
  if (isGateOpen()) loopForFinishTransaction();
}

void paymentManager::start2NoFinishDone4FinishTransaction() {
  loadNoFinishDone = true;
  if (isGateOpen()) loopForFinishTransaction();
}

void paymentManager::start2PostGameServer4FinishTransaction() {
  canPost2Server = true;
  if (isGateOpen()) loopForFinishTransaction();
}

// The answer to a sale that is under way goes on with the next one.
void paymentManager::loopForFinishTransaction() {
  if (!underWay.empty()) return;
  if (!noFinishedList.empty()) return finishTheLostTransaction();
  recentFinishFlag = true;
  eraseOldOrders();
}

void paymentManager::finishTheLostTransaction() {
  if (noFinishedList.empty()) return;
  const Value report = noFinishedList.front();
  noFinishedList.erase(noFinishedList.begin());
  post(report);
}

void paymentManager::onEnterForeground() {
  failures = 0;
  if (!canPost2Server) return;
  queueAgain();
  finishTheLostTransaction();
}

void paymentManager::dealTrhanWithRelogin() {
  if (!canPost2Server) throw Error("sales are sent again only in the game");
  queueAgain();
  if (isGateOpen()) loopForFinishTransaction();
}
