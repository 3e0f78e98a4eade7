/*
 * Connects purchases to the App Store through the static methods of IAPHelper. init hands over
 * four callbacks, through which prices, transactions, promoted purchases and the progress of a
 * restore come back. A transaction that can be verified now goes to sold, one that cannot waits in
 * the queue, and postTransaction later asks the server about it. finishTransaction then closes it
 * with the store and deletes the stored order.
 */
#include "app/facade/purchases/iosStore.h"

#include <cstdio>

#include "app/common/device/deviceInfo.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "engine/system/json.h"

namespace {

using namespace paymentManager;

constexpr double kRestoreTimeOut = 15;  // seconds

Value callStore(const char* method, const Table& arguments = {}) {
  return util::callStaticMethod(arguments, {.className = "IAPHelper", .methodName = method}).value;
}

void PaymentManager_Ios_LoadProducts(const std::string& text) {
  const Table told = json::parse(text).table();
  // Without products nothing is changed and the queue is not started either.
  if (told.isEmpty()) return;
  for (const Table::Entry& e : products()) {
    Table product = e.value.table();
    for (const Value& sold : told.values()) {
      if (sold["productIdentifier"] != product["productIdentifier"]) continue;
      char price[32];
      // The shown price is the locale's text followed by two decimals: "$" and 4.9 give "$4.90".
      std::snprintf(price, sizeof price, "%.2f", sold["price"].num());
      product.set("currency", sold["priceLocale"]);
      product.set("price", sold["priceLocale"].text() + price);
    }
  }
  start2Loop4FinishTransaction();
}

// Starts the queue for each sale that arrives, because the queue may have been empty and idle for a
// long time.
void queueTransaction(const Value& transaction) {
  queueReport(transaction);
  start2NoFinishDone4FinishTransaction();
}

void PaymentManager_IOS_TransBack2Disposer(const std::string& text) {
  const Value transaction = json::parse(text);
  if (!transaction.isTable()) return;
  const Value state = transaction["state"];
  const std::string sku = transaction["productIdentifier"].text();
  // A plain restore brings no goods and is dropped, whereas "comsumeableRestore" below is queued
  // like an unfinished sale.
  if (state == "restored") return;
  // A purchase that arrives while canPost2Server is false has to wait, because the server could
  // not be asked about it yet.
  if (state == "comsumeableRestore" || (state == "purchased" && !canPost2Server))
    return queueTransaction(transaction);
  if (state != "purchased") return storeFailed(sku);
  // Having no stored order does not stop the sale: the message goes out first, and the transaction
  // still goes on to sold.
  if (popPayFromLocalByPid(sku).order.isNothing())
    VornDSendMessage("MESSAGE_SERVER_RECHARGECENTER_REFRESH",
                     {{"data", Table{{"result", false}, {"pName", sku}}}});
  sold(transaction);
}

void PaymentManager_Ios_PromotingBuy(const Value& id) {
  // An id that matches no pack is dropped here, because ready2Pay throws when the pack is not a
  // number.
  if (const Value rid = getRidByPromotPid(id); !rid.isNothing()) ready2Pay(rid);
}

void PaymentManager_Ios_Log(const Value& word) {
  const bool isComplete = word == "restoreComplete";
  // Takes down the loading sign that restore() has put up; the tip is shown only for a completed
  // restore.
  if (isComplete || word == " restoreFail") VornDCloseLoading();
  if (isComplete) VornDShowMsgTip(i18n("text_02"));
}

template <class F>
Value callable(F callback) {
  // Wraps a plain function for the bridge. It receives its first argument as text, and the bridge
  // gets an empty value back.
  return [callback](const Args& args) {
    callback(args[0].text());
    return Value();
  };
}

}  // namespace

void ios::init() {
  // Has to run before loadProducts, whose answer arrives through callBackFunc.
  callStore("initPaymentModules", {{"funcIAP", callable(&PaymentManager_IOS_TransBack2Disposer)},
                                   {"callBackFunc", callable(&PaymentManager_Ios_LoadProducts)},
                                   {"promotingBuy", callable(&PaymentManager_Ios_PromotingBuy)},
                                   {"callBackLog", callable(&PaymentManager_Ios_Log)}});
}

void ios::loadProducts() {
  std::string skus;
  for (const Table::Entry& product : products())
    skus += (skus.empty() ? "" : ",") + product.value["productIdentifier"].text();
  callStore("client2Req", {{"pList", skus}});
}

void ios::purchase(PackId rid, const std::string& orderID) {
  const std::string sku = beginOrder(rid, orderID);
  // The store is not told the order's id, so a transaction is later matched to its order by the
  // product identifier.
  if (!sku.empty()) callStore("client2Buy", {{"product2Buy", sku}});
}

void ios::postTransaction(const Value& transaction) {
  const Value order = orderOf(transaction, transaction["productIdentifier"].text());
  const Value rid = order["rid"];
  const std::string orderID = order["orderID"].text();
  rechargeRequests* ctrl = &module<rechargeActivityCtrl>();
  if (rid2BuyType(rid) == gBuyType::RECHARGE) ctrl = &module<rechargeCtrl>();
  // The lambda copies the transaction and the order's data, because the request is built only when
  // the tab runs.
  verifyReport(transaction, order, ctrl->tabRequest([=](const Args&) {
    return ctrl->rechargeIOSVerify(rid, transaction["receipt"].text(), getCurrencyByRID(rid),
                                   transaction.table(), orderID);
  }));
}

void ios::finishTransaction(const Value& transaction, PackId rid, const std::string& orderID) {
  callStore("client2FinishTransaction", {{"transJson", json::write(transaction)},
                                         {"productIdentifier", transaction["productIdentifier"]}});
  if (!delPay2LocalByOrderID(orderID)) delPay2LocalByRid(rid);
}

void ios::restore() {
  // The time limit removes the sign even if the store never reports how the restore went.
  VornDShowLoading({}, {.timeOut = kRestoreTimeOut});
  callStore("startRestore");
}

bool ios::canMakePurchases() { return callStore("canMakePayments").isTrue(); }
