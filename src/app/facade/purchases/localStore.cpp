/*
 * Answers the operations that androidStore.cpp would otherwise send to the phone. A purchase is
 * offered in a message box; if the player agrees, the sale is kept on the device and reported
 * through the same native callbacks as a real one. It stays there until it is consumed, and
 * initIabHelp reports what is left.
 */
#include "app/facade/purchases/localStore.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/constdef/panelDef.h"
#include "app/facade/payment/catalogue.h"
#include "app/state/base/configTable.h"
#include "engine/base/scheduler.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/system/native.h"
#include "engine/system/store.h"

namespace {

constexpr const char* kSold = "System:localStore~table";
const ConfigTable prices("new_productid_info_ar");

Table sold() { return json::parse(Store::device().text(kSold).value_or("")).table(); }
void keep(const Table& sales) {
  Store::device().setText(kSold, json::write(sales, json::Empty::List));
}

// Answers on the next tick, because stores never answer within the call.
void tell(const char* callback, const Value& argument = {}) {
  // The argument is copied for the later tick, but of the callback's name only the pointer is.
  // Callers must pass a string that lives on, such as a literal.
  Scheduler::main().after(0, [=] { callFromNative(callback, argument); });
}

std::string priceOf(const Value& sku) {
  // Looks the price up under the product's key, not its sku: 4.99 reads "US $4.99". An unknown sku
  // gives an empty text.
  for (const Table::Entry& product : paymentManager::products())
    if (product.value["productIdentifier"] == sku)
      return "US $" + prices.value(product.key.text(), "price").text();
  return {};
}

void tellPrices() {
  Table answer;
  for (const Table::Entry& product : paymentManager::products()) {
    const Value sku = product.value["productIdentifier"];
    // Each entry is itself JSON text, as the receiver parses it separately. It holds no currency
    // code, so the receiver takes the currency from the price text.
    answer.set(Key::of(sku), json::write(Table{{"price", priceOf(sku)}}));
  }
  tell("paymentManager_android_reqListCallBack", json::write(answer));
}

void sell(const std::string& sku, const std::string& orderID) {
  // The device time in the token sets apart two sales that carry the same order id.
  const Table sale{{"productId", sku},
                   {"orderId", orderID},
                   {"purchaseToken", md5(orderID + numberText(deviceTime()))},
                   {"purchaseTime", deviceSeconds()}};
  const Table report{{"originalJson", json::write(sale)}, {"signature", ""}};
  Table sales = sold();
  sales.push(report);
  // Kept before it is reported, so that a sale survives if the game closes in between.
  keep(sales);
  tell("paymentManager_android_payCallBack", json::write(report));
}

void offer(const std::string& sku, const std::string& orderID) {
  VornDCloseLoading();  // the loading sign would cover the box
  VornDShowMsgBox(i18n("store_practice", {{"price", priceOf(sku)}}), i18n("common_text_282"),
                  i18n("common_text_185"), [=](int answer) {
                    if (answer == MSGBOX_CALLBACK_YES) return sell(sku, orderID);
                    // Any answer but yes counts as a failed purchase, so that the waiting flow
                    // learns of it.
                    tell("paymentManager_android_purchaseFailed", sku);
                  });
}

void consume(const std::string& purchase) {
  const Value consumed = json::parse(purchase)["originalJson"];
  Table left;
  // Sales are told apart by their exact text, which includes the token, so only the consumed one
  // is left out.
  for (const Value& report : sold().values())
    if (report["originalJson"] != consumed) left.push(report);
  keep(left);
}

}  // namespace

Value localStore::call(std::string_view method, const Table& arguments) {
  if (method == "initIabHelp") {
    tell("paymentManager_android_callBackStartToPost");
    tell("paymentManager_android_start2Loop4FinishTransaction");
    tell("paymentManager_android_saveToNoFinishPurchased", json::write(sold(), json::Empty::List));
  }
  if (method == "requestForProducts") tellPrices();
  if (method == "toBuy") offer(arguments["sku"].text(), arguments["orderID"].text());
  if (method == "postBackToConsume") consume(arguments["purchase"].text());
  // The results come through callbacks. Operations not handled above, such as
  // checkIsWalletInstall, do nothing.
  return {};
}
