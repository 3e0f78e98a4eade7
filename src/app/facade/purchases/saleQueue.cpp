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

constexpr double kPatience = 30;  // seconds until the loading sign disappears
constexpr double kOrderLife = 30 * 24 * 3600;
constexpr double kPauses[] = {5, 30};  // seconds before a sale that failed is sent again

std::size_t failures = 0;       // consecutive requests that were refused or not answered
TimerId nextTry = 0;            // the next attempt after a failure
std::vector<Value> underWay;    // sales sent to the server and not yet answered
std::string awaited;            // the sale whose answer ends the current purchase
std::vector<std::string> told;  // late sales that the player was told about

template <class Choice>
void keepOrders(const Choice& isKept) {
  Table kept;
  for (const Value& order : paymentManager::popAllPayFromLocal().values())
    if (isKept(order)) kept.push(order);
  paymentManager::writePay2Local(kept);
}

// Erases orders after 30 days. Until then, a sale that goes through late still finds its pack.
void eraseOldOrders() {
  const double now = serviceFunctions::systemTime();
  keepOrders([&](const Value& order) { return now - order["reqTime"].num() < kOrderLife; });
}

bool isSale(const Value& report) {
  const bool isRecord = report.isTable() || json::parse(report.text()).isTable();
  if (!isRecord) logNote("the store tells of a sale that is none");
  return isRecord;
}

// Identifies a sale, also when the store reports it again.
std::string nameOf(const Value& report) {
  const Value record = report.isText() ? json::parse(report.text()) : report;
  const std::string signature = record["signature"].text();
  return signature.empty() ? json::write(record) : signature;
}

// The key by which a stored order refers to its sale. Leaves out the state, because the App Store
// reports the same sale as restored later.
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

// Tells the player about a late sale once per run, so that they neither miss it nor read it again
// and again.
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

// Queues the unconfirmed sales again, except those that the server is still checking: it may refuse
// a receipt that it gets twice.
void queueAgain() {
  using namespace paymentManager;
  for (const Value& report : std::exchange(transationToReWhenRelogin, underWay))
    queueReport(report);
}

// Whether the server was too busy to look at the sale.
bool isBusy(const Value& reply) {
  return reply["err"] == gErrDef::Err_SERVICE_EXCEPTION ||
         reply["err"] == gErrDef::ERR_REQ_FREQUENTLY;
}

// Schedules another attempt. Returns false after the last pause, so that new purchases needn't wait
// any longer. A sale that was refused is then sent again when the player returns to the game or
// logs in. A sale that had no answer, or found the server busy, is also sent again at regular
// intervals.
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

// Takes a sale that the store reports: a new one, or an old one if the player tried to buy
// something that they already own.
void paymentManager::sold(const Value& report) {
  if (!isSale(report)) return;
  if (isInRecharging) awaited = nameOf(report);
  if (isIn(underWay, report)) return;
  take(transationToReWhenRelogin, report);
  take(noFinishedList, report);
  failures = 0;
  canPost2Server ? post(report) : queueReport(report);
}

// Several packs can share one product. A sale always pays for the order that it was first sent
// with, even after a restart or if the player is buying another of these packs. A sale whose order
// isn't known doesn't pay for a later order either, unless the store answers the later order with
// the old sale.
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
    // The player has paid, so a failure is reported as a delay. Otherwise they might buy it again.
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
    // Sales without an answer are sent again and again and might never all be settled, so new
    // purchases are allowed meanwhile.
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

// ---- sales left over from earlier runs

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

// Sends the next sale. While the server is still checking one, does nothing: the answer to that
// sale then starts the next.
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
