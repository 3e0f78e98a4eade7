// A phone's store for tests. It keeps every sale until the client has finished it, even if the
// client ends and starts again.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "app/facade/payment/catalogue.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/saleQueue.h"
#include "engine/system/json.h"
#include "fakeNative.h"

class FakeStore : public FakeNative {
 public:
  // The app's channel: "googleplay", "huawei", "amazon", "samsung" or "AppStore".
  explicit FakeStore(const std::string& channel)
      : FakeNative(channel == "AppStore" ? "ios" : "android"), channel_(channel) {
    answers = {{"TargetConfigure.isBeta", false}, {"TargetConfigure.getChannel", channel}};
  }

  Result call(const std::string& className, const std::string& method, const Value& arguments,
              const std::string& signature) override {
    if (method == "initPaymentModules") callbacks_ = arguments.table();
    if (method == "toBuy") asked_ = {arguments[1].text(), arguments[2].text()};
    if (method == "client2Buy") asked_ = {arguments["product2Buy"].text(), ""};
    if (method == "postBackToConsume") letGo(arguments[1].text());
    if (method == "client2FinishTransaction") letGo(arguments["transJson"].text());
    return FakeNative::call(className, method, arguments, signature);
  }

  // Connects the client to the store, which reports its prices and all unfinished sales.
  void connect() {
    if (isApple()) {
      Table list;
      for (const Table::Entry& e : paymentManager::products())
        list.push(Table{{"productIdentifier", e.value["productIdentifier"]},
                        {"priceLocale", "€"},
                        {"price", 4.99}});
      callbacks_["callBackFunc"].call({json::write(list)});
      for (const Table& sale : std::vector<Table>(sold_)) tell(sale);
      return;
    }
    Table list;
    for (const Table& sale : sold_) list.push(sale);
    callFromNative("paymentManager_android_start2Loop4FinishTransaction");
    callFromNative("paymentManager_android_saveToNoFinishPurchased",
                   json::write(list, json::Empty::List));
  }

  bool isAsked() const { return !asked_.sku.empty(); }

  // The player pays. The client is told unless it has ended.
  void pay(bool isHeard = true) {
    const Table sale = saleOf(asked_, ++sales_);
    asked_ = {};
    sold_.push_back(sale);
    if (isHeard) tell(sale);
  }
  // The player tries to buy something they already own, so the store reports the old sale.
  void tellAgain() {
    asked_ = {};
    tell(sold_.back());
  }
  void cancel() {
    const std::string sku = std::exchange(asked_, {}).sku;
    if (!isApple()) return void(callFromNative("paymentManager_android_purchaseFailed", sku));
    callbacks_["funcIAP"].call(
        {json::write(Table{{"state", "failed"}, {"productIdentifier", sku}})});
  }

  int unfinished() const { return int(sold_.size()); }

 private:
  struct Asked {
    std::string sku, orderID;
  };
  bool isApple() const { return channel_ == "AppStore"; }

  Table saleOf(const Asked& asked, int number) const {
    const std::string id = "sale" + std::to_string(number);
    if (isApple())
      return {{"state", "purchased"}, {"productIdentifier", asked.sku}, {"receipt", id}};
    if (channel_ == "amazon")
      return {{"receipt", json::write(Table{{"sku", asked.sku}, {"receiptId", id}})},
              {"userid", "buyer"}};
    if (channel_ == "samsung")
      return {{"receipt", json::write(Table{{"tranId", id},
                                            {"productId", asked.sku},
                                            {"ptOrderId", "pt" + id},
                                            {"packageName", "game"},
                                            {"payWay", "card"}})}};
    return {{"originalJson",
             json::write(
                 Table{{"productId", asked.sku}, {"orderId", id}, {"requestId", asked.orderID}})},
            {"signature", "signed " + id}};
  }

  void tell(const Table& sale) {
    const std::string text = json::write(sale);
    if (isApple()) return void(callbacks_["funcIAP"].call({text}));
    const bool isPlain = channel_ == "googleplay" || channel_ == "aptoide";
    callFromNative("paymentManager_android_payCallBack" + (isPlain ? "" : "_" + channel_), text);
  }

  // Removes the sale that the report names.
  void letGo(const std::string& report) {
    std::erase_if(sold_, [&](const Table& sale) {
      const Value receipt = sale["receipt"];
      const std::string name = sale.has("signature") ? sale["signature"].text() : receipt.text();
      const Value told = json::parse(report);
      return name == (sale.has("signature") ? told["signature"] : told["receipt"]).text();
    });
  }

  std::string channel_;
  Table callbacks_;
  Asked asked_;
  std::vector<Table> sold_;
  // Counts the sales of all stores, so that no two sales share a name.
  static inline int sales_ = 0;
};
