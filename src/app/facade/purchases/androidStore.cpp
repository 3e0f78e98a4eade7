/*
 * Carries purchases between the game and the store of an Android build. Calls go out through
 * callStore, and the answers come back later through the named NativeCallback objects, which fill
 * in prices, queue unfinished sales or pass a new sale to sold. To verify a sale, post2GameServer
 * turns the record, whose shape depends on the channel, into a common Receipt, which
 * reqServerByClass sends through the controller for that kind of pack. consumeFinished closes the
 * round by telling the store to consume the sale and by deleting the stored order.
 */
#include "app/facade/purchases/androidStore.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/localStore.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

using namespace paymentManager;

constexpr double kMicros = 1000000;

Value callStore(const char* method, const Table& texts = {}) {
  // The desktop is tested first, so no native class is touched there. Of the calls in this file
  // only getSign has its result read, which is why it asks the bridge instead of just telling it.
  if (isDesktop()) return localStore::call(method, texts);
  const NativeClass store{"AndroidPayment", ""};
  if (std::string_view(method) == "getSign") return askNative(store, method, "", texts);
  return tellNative(store, method, texts);
}

std::string playerId() {
  const std::string id = playerHooks().playerId();
  return id.empty() ? "unknow" : id;
}

// What the server is asked to verify.
struct Receipt {
  Value order;  // the stored order, or nothing
  // For Amazon the signature holds the user id and for Samsung the tranId; the other channels put
  // the store's signature here.
  std::string purchaseText, signature;
  // The store's record, either as a table or still as text, just as the sale brought it for Amazon
  // and Samsung.
  Value report;
};

void reqServerByClass(const Receipt& r) {
  const Value rid = r.order["rid"];
  const std::string orderID = r.order["orderID"].text();
  const std::string currency = getCurrencyByRID(rid);
  // A report that is already text goes out as it is. Writing it as JSON once more would wrap it in
  // quotes and escape it.
  const std::string reportText = r.report.isText() ? r.report.text() : json::write(r.report);
  rechargeRequests* ctrl = &module<rechargeActivityCtrl>();
  if (rid2BuyType(rid) == gBuyType::RECHARGE) ctrl = &module<rechargeCtrl>();
  // The request is built only when the tab runs, after this function may have returned. The lambda
  // therefore copies what it needs, including the whole receipt behind the reference.
  verifyReport(r.report, r.order, ctrl->tabRequest([=](const Args&) {
    return ctrl->rechargeGooglePlayVerify(rid, r.purchaseText, r.signature, currency, reportText,
                                          orderID);
  }));
}

// The order's own id, or one derived from the sale.
std::string orderIdOf(const Value& order, const Value& sale) {
  // The hash is the same each time the same sale is reported, so a sale without a stored order
  // keeps one id over repeated attempts.
  const std::string own = order["orderID"].text();
  return own.empty() ? md5(sale.text()) : own;
}

Receipt amazonReceipt(const Value& report, const Value& record) {
  // The receipt is JSON text inside the JSON record and has to be parsed on its own.
  const Value receipt = json::parse(record["receipt"].text());
  const Value order = orderOf(report, receipt["sku"].text());
  // Recasts the receipt under the field names productId, purchaseToken, purchaseTime and orderId.
  // The time is that of this call, not of the sale, so it differs when the same sale is posted
  // again.
  const Table purchase{{"purchaseToken", receipt["receiptId"]},
                       {"productId", receipt["sku"]},
                       {"purchaseTime", serviceFunctions::systemTime()},
                       {"orderId", orderIdOf(order, receipt["receiptId"])}};
  return {order, json::write(purchase), record["userid"].text(), report};
}

Receipt samsungReceipt(const Value& report, const Value& record) {
  const Value receipt = json::parse(record["receipt"].text());
  const Value order = orderOf(report, receipt["productId"].text());
  // Here orderId is the store's ptOrderId, while in the purchase below orderId is the game's own
  // and ptOrderId has a field to itself. Mixing them up would change what is signed.
  const Table toSign{{"appUserId", playerId()},
                     {"orderId", receipt["ptOrderId"]},
                     {"tranId", receipt["tranId"]},
                     {"packageName", receipt["packageName"]},
                     {"payWay", receipt["payWay"]}};
  const Table purchase{{"appUserId", playerId()},
                       {"ptOrderId", receipt["ptOrderId"]},
                       {"packageName", receipt["packageName"]},
                       {"payWay", receipt["payWay"]},
                       {"purchaseToken", receipt["tranId"]},
                       {"productId", receipt["productId"]},
                       {"purchaseTime", serviceFunctions::systemTime()},
                       {"orderId", orderIdOf(order, receipt["tranId"])},
                       {"signature", callStore("getSign", {{"json", json::write(toSign)}}).text()}};
  return {order, json::write(purchase), receipt["tranId"].text(), report};
}

Receipt plainReceipt(const Value& record) {
  // The sale is parsed only to find its order; the server gets originalJson as the record holds
  // it.
  const Value sale = json::parse(record["originalJson"].text());
  const char* id = getEnumChannel() == gRechargeChannel::HUAWEI ? "requestId" : "orderId";
  return {orderOf(record, sale["productId"].text(), sale[id].text()), record["originalJson"].text(),
          record["signature"].text(), record};
}

// ---- answers of the store

const NativeCallback connected("paymentManager_android_callBackStartToPost",
                               [](const Value&) { android::loadProducts(); });

// The answer maps each product identifier to a JSON text, hence the second parse. A product that
// the store does not mention keeps the price it had.
const NativeCallback priced("paymentManager_android_reqListCallBack", [](const Value& text) {
  const Table answer = json::parse(text.text()).table();
  for (const Table::Entry& e : products()) {
    Table product = e.value.table();
    const Value told = json::parse(answer[product["productIdentifier"].text()].text());
    if (!told.isTable()) continue;
    product.set("price", told["price"]);
    const Value code = told["price_currency_code"];
    product.set("currency",
                code.text().empty() ? Value(extractTheCurrency(told["price"].text())) : code);
    // The amount comes in millionths: 4990000 becomes 4.99. Without it price_amount is left as it
    // was.
    if (const Value micros = told["price_amount_micros"]; !micros.isNothing())
      product.set("price_amount", micros.num() / kMicros);
  }
});

const NativeCallback ready("paymentManager_android_start2Loop4FinishTransaction",
                           [](const Value&) { start2Loop4FinishTransaction(); });

const NativeCallback unfinished("paymentManager_android_saveToNoFinishPurchased",
                                [](const Value& text) {
                                  // All reports are queued before the run over them starts.
                                  for (const Value& report :
                                       json::parse(text.text()).table().values())
                                    queueReport(report);
                                  start2NoFinishDone4FinishTransaction();
                                });

const NativeCallback soldPlainly("paymentManager_android_payCallBack",
                                 [](const Value& text) { sold(json::parse(text.text())); });
// These two hand over the text unparsed, unlike the plain callback. That is why the code that
// takes a report also has to accept text.
const NativeCallback soldByAmazon("paymentManager_android_payCallBack_amazon", &sold);
const NativeCallback soldBySamsung("paymentManager_android_payCallBack_samsung", &sold);

// Adds the time of the sale, which the server needs and this store may leave out.
const NativeCallback soldByHuawei("paymentManager_android_payCallBack_huawei",
                                  [](const Value& text) {
                                    // The sale is text within the record, so a changed sale must
                                    // be written back into originalJson before the record goes on.
                                    // A time that is not a number, for example one given as text,
                                    // is replaced as well.
                                    Table record = json::parse(text.text()).table();
                                    Table sale = json::parse(record["originalJson"].text()).table();
                                    if (!sale["purchaseTime"].isNumber()) {
                                      sale.set("purchaseTime", serviceFunctions::systemTime());
                                      record.set("originalJson", json::write(sale));
                                    }
                                    sold(record);
                                  });

const NativeCallback failed("paymentManager_android_purchaseFailed",
                            [](const Value& sku) { storeFailed(sku.text()); });
// No product is named with this failure, so storeFailed gets an empty one.
const NativeCallback failedSomehow("paymentManager_android_googlePayFailed",
                                   [](const Value&) { storeFailed({}); });

const NativeCallback delayed("paymentManager_android_purchaseDelay_huawei", [](const Value&) {
  // While sales cannot go to the server, as after a logout, there is no tip and no purchase to
  // end.
  if (!canPost2Server) return;
  endPurchase();  // the store reports the sale once it has gone through
  tellDelay("common_text_4621");
});

}  // namespace

// The cast to void gives both branches the same type, which the conditional operator needs.
void android::init() { isInit ? loadProducts() : void(callStore("initIabHelp")); }

void android::loadProducts() {
  std::string skus;
  // Joins the identifiers with commas and without a leading one: a and b give "a,b".
  for (const Table::Entry& product : products())
    skus += (skus.empty() ? "" : ",") + product.value["productIdentifier"].text();
  callStore("requestForProducts", {{"skus", skus}});
}

void android::purchase(PackId rid, const std::string& orderID) {
  // An empty sku means that the order could not begin, and the store is not opened.
  const std::string sku = beginOrder(rid, orderID);
  if (!sku.empty()) callStore("toBuy", {{"sku", sku}, {"orderID", orderID}});
}

void android::post2GameServer(const Value& report) {
  // Parsed for reading only. Amazon and Samsung also pass on the untouched report, so that
  // verifyReport gets it in the form in which it came.
  const Value record = report.isText() ? json::parse(report.text()) : report;
  switch (getEnumChannel()) {
    case gRechargeChannel::AMAZON:
      return reqServerByClass(amazonReceipt(report, record));
    case gRechargeChannel::SAMSUNG:
      return reqServerByClass(samsungReceipt(report, record));
    default:
      return reqServerByClass(plainReceipt(record));
  }
}

void android::consumeFinished(const Value& report, PackId rid, const std::string& orderID) {
  callStore("postBackToConsume",
            {{"purchase", report.isText() ? report.text() : json::write(report)}});
  // If deleting by the order's id reports no success, as may happen with an id derived by
  // orderIdOf, the pack's number is used instead.
  if (!delPay2LocalByOrderID(orderID)) delPay2LocalByRid(rid);
}

void android::checkAppCoinWalletInstall() { callStore("checkIsWalletInstall"); }
