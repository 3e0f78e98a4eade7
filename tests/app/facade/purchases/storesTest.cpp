/*
 * Plays the part of the phone's native side and checks how the client reacts: how it connects to a
 * store, reads prices, matches receipts with saved orders, restores old sales and reports delays.
 * A test builds a FakeStore for one channel, brings paymentManager to a chosen stage, and then
 * calls the functions that a real store would call. The results are read from the calls that the
 * fake recorded, from the lists of paymentManager, from the paid orders or from the text on the
 * screen.
 */
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/androidStore.h"
#include "app/facade/purchases/iosStore.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/state/shop/paidOrders.h"
#include "clientTest.h"
#include "fakeStore.h"

namespace {

class StoresTest : public ClientTest {
 protected:
  // Goes through a whole login. connect() must follow init(), because on the App Store isInit
  // stays false until the store has connected. Tests that look at a stage in between make these
  // calls themselves.
  void enter(FakeStore& store) {
    paymentManager::start();
    paymentManager::init();
    store.connect();
    paymentManager::start2PostGameServer4FinishTransaction();
    step(0.1);
  }
  // What a controller was asked to verify.
  static inline Args asked;
};

// Keeps the order of the calls and cuts each name after its first dot, so
// "AndroidPayment.initIabHelp" becomes "initIabHelp". Calls to other native modules are dropped,
// so a test can compare the whole list.
std::vector<std::string> storeCalls(const FakeNative& phone) {
  std::vector<std::string> names;
  for (const FakeNative::Call& call : phone.calls)
    if (call.name.starts_with("AndroidPayment.") || call.name.starts_with("IAPHelper."))
      names.push_back(call.name.substr(call.name.find('.') + 1));
  return names;
}

TEST_F(StoresTest, AndroidConnectsOnceAndReadsItsPrices) {
  FakeStore store("googleplay");
  paymentManager::start();
  paymentManager::init();
  EXPECT_EQ(storeCalls(store), std::vector<std::string>{"initIabHelp"});
  callFromNative("paymentManager_android_callBackStartToPost");
  EXPECT_EQ(store.calls.back().arguments[1],
            "pack_0_99,pack_1_99,pack_4_99,pack_9_99,pack_19_99,pack_49_99,pack_99_99");
  // The value of each product is JSON text inside the outer JSON, hence the nested json::write.
  // 5490000 micros become an amount of 5.49. Pack 8103 gets no price from this answer, so
  // judgePrice falls back to the 19.99 it is given.
  callFromNative(
      "paymentManager_android_reqListCallBack",
      json::write(Table{{"pack_4_99", json::write(Table{{"price", "R$ 5,49"},
                                                        {"price_currency_code", ""},
                                                        {"price_amount_micros", 5490000}})},
                        {"pack_9_99", "{\"price\":\"9,99 €\",\"price_currency_code\":\"EUR\"}"}}));
  EXPECT_EQ(paymentManager::getCurrencyByRID(8101), "R$");
  EXPECT_EQ(paymentManager::getRealPrice(8101, 4.99).amount, 5.49);
  EXPECT_EQ(paymentManager::getCurrencyByRID(8102), "EUR");
  EXPECT_EQ(paymentManager::judgePrice(8103, 19.99).text, "US $19.99");
  callFromNative("paymentManager_android_start2Loop4FinishTransaction");
  // Without this, the first initIabHelp would still be in the list. The second init() may only ask
  // for the products and must not connect again.
  store.calls.clear();
  paymentManager::init();
  EXPECT_EQ(storeCalls(store), std::vector<std::string>{"requestForProducts"});
}

TEST_F(StoresTest, TheAppStoreWritesItsPrices) {
  FakeStore store("AppStore");
  paymentManager::start();
  paymentManager::init();
  EXPECT_FALSE(paymentManager::isInit);
  store.connect();
  EXPECT_TRUE(paymentManager::isInit);
  EXPECT_EQ(paymentManager::judgePrice(8101, 4.99).text, "€4.99");
}

// The stores differ in the form of their receipts, and in how the order of a sale is found.
TEST_F(StoresTest, EachStoreHasAReceiptOfItsOwn) {
  struct Case {
    const char *channel, *callback, *report, *names, *pack;
  };
  // The first two reports name a product that no saved order has, so only O7 can lead to the
  // order. The other two don't contain O7, which leaves the product pack_9_99.
  const Case cases[] = {
      {"googleplay", "",
       R"({"originalJson":"{\"productId\":\"gone\",\"orderId\":\"O7\"}","signature":"S"})",
       "by the store's order", "8102"},
      {"huawei", "_huawei",
       R"({"originalJson":"{\"productId\":\"gone\",\"requestId\":\"O7\"}","signature":"S"})",
       "by the order's own id", "8102"},
      {"amazon", "_amazon",
       R"({"receipt":"{\"sku\":\"pack_9_99\",\"receiptId\":\"A1\"}","userid":"U"})",
       "by the product", "8102"},
      {"samsung", "_samsung",
       R"({"receipt":"{\"productId\":\"pack_9_99\",\"tranId\":\"T1\",\"ptOrderId\":\"P\"}"})",
       "by the product", "8102"}};
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.channel) + " " + c.names);
    begin();
    paymentManager::delAllPay2Local();
    FakeStore store(c.channel);
    store.answers.set("AndroidPayment.getSign", "signed");
    enter(store);
    paymentManager::addPay2Local({{"rid", 8102}, {"pid", "pack_9_99"}, {"orderID", "O7"}});
    // With no answer from the server, the sale stays in transationToReWhenRelogin, where the
    // second report can be compared with it.
    replies({.isLost = true});
    callFromNative(std::string("paymentManager_android_payCallBack") + c.callback, c.report);
    step(0.1);
    ASSERT_EQ(paymentManager::transationToReWhenRelogin.size(), 1u);
    replies({});
    // A sale that is reported again is still the same sale.
    callFromNative(std::string("paymentManager_android_payCallBack") + c.callback, c.report);
    EXPECT_EQ(paymentManager::transationToReWhenRelogin.size(), 1u);
    EXPECT_TRUE(paymentManager::noFinishedList.empty());
  }
}

// If the store was out of reach at the login, the client tries to reach it again when the player
// wants to buy something.
TEST_F(StoresTest, APlayerWhoCannotBuyYetMakesTheClientAskTheStoreAgain) {
  for (auto [channel, request] :
       {std::pair{"AppStore", "client2Req"}, {"googleplay", "initIabHelp"}}) {
    FakeStore store(channel);
    paymentManager::start();
    paymentManager::init();
    paymentManager::start2PostGameServer4FinishTransaction();
    // Drops what the login itself asked of the store, so that the list below holds only the
    // request caused by the attempt to buy.
    store.calls.clear();
    paymentManager::normalGiftBuyClassify(8101);
    EXPECT_TRUE(reads("try again in a moment"));
    ASSERT_EQ(storeCalls(store), std::vector<std::string>{request});
    store.connect();
    paymentManager::normalGiftBuyClassify(8101);
    step(0.1);
    EXPECT_TRUE(store.isAsked()) << channel;
  }
}

// Restored sales join the queue of old sales, which must start again for them even if it has long
// been empty.
TEST_F(StoresTest, RestoredSalesBringTheirGoodsAtOnce) {
  FakeStore store("AppStore");
  enter(store);
  // The client hands its sale callback to the native side as the argument funcIAP. The test picks
  // it out of the recorded call to use it as the store would.
  Value disposer = [&] {
    for (const FakeNative::Call& call : store.calls)
      if (call.name == "IAPHelper.initPaymentModules") return call.arguments["funcIAP"];
    return Value();
  }();
  // Two receipts for the same product are two sales, so the pack counts twice. The step after each
  // one gives the queue time to run empty before the next sale arrives.
  for (const char* receipt : {"R1", "R2"}) {
    disposer.call({json::write(Table{{"state", "comsumeableRestore"},
                                     {"productIdentifier", "pack_1_99"},
                                     {"receipt", receipt}})});
    step(0.2);
  }
  EXPECT_EQ(module<paidOrders>().bought(8002), 2);
  // Neither a sale in the state "restored" nor text that can't be parsed may add goods, so the
  // count stays at 2.
  disposer.call({json::write(Table{{"state", "restored"}, {"productIdentifier", "pack_1_99"}})});
  disposer.call({"no JSON"});
  step(0.2);
  EXPECT_EQ(module<paidOrders>().bought(8002), 2);
}

TEST_F(StoresTest, TheAppStoreRestoresAndPromotes) {
  FakeStore store("AppStore");
  store.answers.set("IAPHelper.canMakePayments", true);
  enter(store);
  EXPECT_TRUE(paymentManager::ios::canMakePurchases());
  // The callbacks are expected in the very first call to the store. If another call came first,
  // the assertion below would end the test before anything is looked up in an empty value.
  const Value callbacks = store.calls.front().name == "IAPHelper.initPaymentModules"
                              ? store.calls.front().arguments
                              : Value();
  ASSERT_TRUE(callbacks.isTable());
  callbacks["promotingBuy"].call({"107"});
  step(0.1);
  EXPECT_EQ(store.calls.back().name, "IAPHelper.client2Buy");
  EXPECT_EQ(store.calls.back().arguments["product2Buy"], "pack_99_99");
  callbacks["promotingBuy"].call({"999"});

  paymentManager::ios::restore();
  callbacks["callBackLog"].call({"restoreFail"});  // ignored: the store writes " restoreFail"
  EXPECT_FALSE(reads("restored"));
  callbacks["callBackLog"].call({"restoreComplete"});
  EXPECT_TRUE(reads("restored"));
}

TEST_F(StoresTest, HuaweiTellsWhenASaleTakesLong) {
  FakeStore store("huawei");
  // The same report comes twice: before the login it must show nothing, and after it the player is
  // told.
  callFromNative("paymentManager_android_purchaseDelay_huawei");
  EXPECT_FALSE(reads("still working"));
  enter(store);
  callFromNative("paymentManager_android_purchaseDelay_huawei");
  step(0.5);
  EXPECT_TRUE(reads("still working"));
}

}  // namespace
