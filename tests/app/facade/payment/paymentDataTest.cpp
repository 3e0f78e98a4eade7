/*
 * Checks the data behind purchases: which product a pack stands for and where it is sold, the
 * pending orders kept on the device, the reading of price texts, and the reports of each purchase
 * step. Prices start as the client's own dollar amounts and give way to the store's as the product
 * record receives `price`, `currency` and `price_amount`. Tests change these shared records
 * directly, so the order of the changes within a test matters.
 */
#include "app/common/device/settings.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/facade/payment/storePrices.h"
#include "clientTest.h"
#include "engine/system/store.h"

using namespace paymentManager;

using PaymentDataTest = ClientTest;

// Makes the phone's app come from a store.
static void sellBy(FakeNative& phone, const char* channel) {
  phone.answers.set("TargetConfigure.getChannel", channel);
  // The channel is remembered here, so without clearing the table the previous store would still
  // count.
  sdkConstSaveTable().clear();
}

TEST_F(PaymentDataTest, EachPackHasItsProduct) {
  switchBullets();
  EXPECT_EQ(rid2Pid(Value("8101")), "pack_4_99");
  EXPECT_EQ(rid2BuyType(8101), gBuyType::RECHARGE_ACTIVITY);
  EXPECT_TRUE(rid2Pid(1).isNothing());
  EXPECT_EQ(rid2BuyType(1), 0);
  EXPECT_EQ(getRidByPromotPid(103), 8003);
  EXPECT_TRUE(getRidByPromotPid(999).isNothing());
  EXPECT_TRUE(mainUiTopIconJudge(8101));
  EXPECT_FALSE(mainUiTopIconJudge(8501));

  // `device` says whether a pack is sold everywhere, not on Android, or not on iOS. A record
  // without `device` is invalid.
  Table pack = bullets().byId(8101).table();
  // Rows are the `device` values 0 to 2; columns are iOS, Android and Mac, in the order of the
  // loop below.
  constexpr bool kSold[][3] = {{true, true, true}, {true, false, true}, {false, true, true}};
  for (int device = 0; device < 3; ++device) {
    pack.set("device", device);
    int i = 0;
    for (const char* platform : {"ios", "android", "mac"}) {
      FakeNative phone(platform);
      EXPECT_EQ(judgeGiftExclusive(8101), kSold[device][i++]) << device << platform;
    }
  }
  pack.set("device", {});
  EXPECT_ANY_THROW(judgeGiftExclusive(8101));
  // An unknown pack is simply not sold, while a known pack without `device` throws.
  EXPECT_FALSE(judgeGiftExclusive(1));

  FakeNative phone;
  // The last row shows the fallback: a channel without a store of its own counts as Google Play,
  // subscriptions included.
  for (auto [channel, store, subscribes] :
       {std::tuple{"googleplay", gRechargeChannel::GOOGLE_PLAY, true},
        {"amazon", gRechargeChannel::AMAZON, false},
        {"huawei", gRechargeChannel::HUAWEI, false},
        {"xiaomi", gRechargeChannel::GOOGLE_PLAY, true}}) {
    sellBy(phone, channel);
    EXPECT_EQ(getEnumChannel(), store) << channel;
    EXPECT_EQ(supportSubscription(), subscribes) << channel;
  }
}

TEST_F(PaymentDataTest, TheNewestOrderOfAProductIsMeant) {
  delAllPay2Local();
  for (const char* orderID : {"a", "b", "c"})
    addPay2Local({{"rid", orderID[0] == 'c' ? 2 : 1}, {"pid", "sku"}, {"orderID", orderID}});
  // Orders a and b are for pack 1 and c is for pack 2, so the newest for pack 1 is b. Despite its
  // name, the function leaves the order in the list: c is still at position 3, counted from 1.
  EXPECT_EQ(popPayFromLocalByRid(Value("1")).order["orderID"], "b");
  EXPECT_EQ(popPayFromLocalByPid("sku").position, 3);
  EXPECT_FALSE(delPay2LocalByOrderID("d"));
  EXPECT_FALSE(delPay2LocalByOrderID({}));
  EXPECT_TRUE(delPay2LocalByOrderID("a"));
  // All orders share this product, but only the newest, c, is deleted. With a gone as well, b
  // remains.
  EXPECT_TRUE(delPay2LocalByPid("sku"));
  ASSERT_EQ(popAllPayFromLocal().size(), 1);
  EXPECT_EQ(popAllPayFromLocal()[1]["orderID"], "b");

  // Text that is no list of orders reads as an empty list, and position 0 means that nothing was
  // found.
  for (const char* damaged : {"", "{}", "[{"}) {
    Store::device().setText("System:paymentManager~table", damaged);
    EXPECT_TRUE(popAllPayFromLocal().isEmpty());
    EXPECT_EQ(popPayFromLocalByPid("sku").position, 0);
  }
}

TEST_F(PaymentDataTest, ReadsPricesOfAllCountries) {
  // If both separators occur, the last one marks the decimals. A lone comma before three digits
  // groups thousands, so "12,000" is 12000, but before one or two digits it marks decimals. A lone
  // dot marks decimals even before three digits, so "15.000" is 15. Spaces, including the no-break
  // ones, only group digits, and dots that belong to the currency are ignored.
  for (auto [text, number] : {std::pair{"1.234,56 €", 1234.56},
                              {"4,99 €", 4.99},
                              {"US$ 1,234.56", 1234.56},
                              {"12,000", 12000.0},
                              {"15.000", 15.0},
                              {"4,9", 4.9},
                              {"1 234,56 €", 1234.56},
                              {"1\u00a0234\u202f567 ₫", 1234567.0},
                              {"¥1,234,567", 1234567.0},
                              {"د.إ.18.99", 18.99},
                              {"S/.19.90", 19.9}})
    EXPECT_EQ(numberInPrice(text).number, number) << text;
  EXPECT_FALSE(numberInPrice("free").isThere);
  EXPECT_FALSE(numberInPrice(". ").number);
  for (auto [text, currency] : {std::pair{"US$ 4.99", "US$"},
                                {"4,99 €", "€"},
                                {"4,99\u00a0€", "€"},
                                {"1\u202f234,56\u00a0€", "€"},
                                {"(US$) 4.99", "US$"},
                                {"4.99", ""}})
    EXPECT_EQ(extractTheCurrency(text), currency) << text;
}

TEST_F(PaymentDataTest, PricesAreTheStoresOnceItHasToldThem) {
  switchBullets();
  Table product = products().byId(3).table();
  EXPECT_EQ(judgePrice(8101, 4.99).text, "US $4.99");
  EXPECT_FALSE(judgePrice(8101, 4.99).isStorePrice);
  EXPECT_EQ(getStorePriceNum(8101), 0);
  EXPECT_EQ(getCurrencyByRID(8101), "US $");
  // The number in the text is multiplied: 4.99 * 2 = 9.98. Without a number only the currency is
  // left, and without a factor the result is US $99.99.
  EXPECT_EQ(calculateDiscount(8101, "US $4.99", 2), "US $9.98");
  EXPECT_EQ(calculateDiscount(8101, "free", 2), "US $");
  EXPECT_EQ(calculateDiscount(8101, "4.99", {}), "US $99.99");

  product.set("price", "5,49 €");
  EXPECT_EQ(getCurrencyByRID(8101), "€");
  product.set("currency", "EUR");
  EXPECT_EQ(judgePrice(8101, 4.99).text, "5,49 €");
  EXPECT_EQ(getStorePriceNum(8101), 5.49);
  // The `currency` field now wins over the sign in the price text. The amount still comes from the
  // argument, 4.99 * 2, and not from the store's 5.49.
  EXPECT_EQ(calculateDiscount(8101, "4.99", 2), "EUR9.98");
  EXPECT_EQ(getRealPrice(8101, 4.99).log, "5.49-true-3-5,49 €-5,49 €");
  EXPECT_EQ(getRealPrice(1, 4.99).amount, "");
  product.set("price", "");
  // With an empty text, `price_amount` alone is enough for a store price, and the argument 1 is
  // ignored.
  product.set("price_amount", 4.99);
  EXPECT_EQ(getRealPrice(8101, 1).amount, 4.99);
  EXPECT_TRUE(getRealPrice(8101, 1).isStorePrice);

  FakeNative phone;
  sellBy(phone, "vantix");
  EXPECT_EQ(judgePrice(8101, 4.99).text, "499");
  EXPECT_EQ(judgePrice(8101, 4.99, true).text, "US $4.99");
  EXPECT_EQ(judgePrice(1, 4.99).text, "US $4.99");
  // In this channel amounts carry no currency: 1500 * 1.5 gives a plain "2250".
  EXPECT_EQ(calculateDiscount(8101, 1500, 1.5), "2250");
  EXPECT_EQ(calculateDiscount(8101, "free", 2), "");
  EXPECT_EQ(calculateDiscount(8101, {}, 2), "ERROR");
}

// The store's text may write a price in an ambiguous way, so the client calculates with
// `price_amount`.
TEST_F(PaymentDataTest, TheFullPriceFollowsFromTheStoresOwnNumber) {
  switchBullets();
  Table product = products().byId(3).table();
  // numberInPrice would take the dot in "79.000" for a decimal point and lead to 158.00; the
  // amount 79000 gives 158000.00.
  for (auto [text, currency, amount, full] :
       {std::tuple{"Rp 79.000", "IDR", 79000.0, "IDR158000.00"},
        {"د.إ.\u200f 18.99", "AED", 18.99, "AED37.98"},
        {"١٨٫٩٩ ر.س.", "SAR", 18.99, "SAR37.98"}}) {
    product.set("price", text);
    product.set("currency", currency);
    product.set("price_amount", amount);
    EXPECT_EQ(calculateDiscount(8101, judgePrice(8101, 4.99).text, 2), full);
  }
}

TEST_F(PaymentDataTest, EachStepOfAPurchaseIsReportedWithItsEntrance) {
  using namespace gRechargeActionEnumV3;
  FakeNative phone("ios");
  userSDKManager::isSDKLogin = true;
  auto reports = [&] {
    std::string told;
    // Taking the calls out of the phone leaves its list empty, so each check sees only the reports
    // made since the last one.
    for (const FakeNative::Call& call : std::exchange(phone.calls, {}))
      for (const char* name : {"event", "target", "payNum"})
        if (Value v = call.arguments[name]; !v.isNothing()) told += v.text() + " ";
    return told;
  };
  // The event joins 401, a digit for the step and the entrance 25: 1 for ClickEntrance gives
  // 401125, 3 for RequestRecharge gives 401325.
  recordRechargeActionV3(401, ClickEntrance, 25, 0);
  EXPECT_EQ(reports(), "401125 enterRechargeAndGiftView ");
  recordRechargeActionV3(401, RequestRecharge, 25, 0, {{"productid", 8101}});
  EXPECT_EQ(reports(), "401325 startPay ");
  // Later steps name only the pack and take 401 and 25 from its RequestRecharge. Pack 8102 had
  // none, so its cancellation is not reported.
  TalvoCancelBuy(8102);
  EXPECT_EQ(reports(), "");
  TalvoCancelBuy(8101);
  EXPECT_EQ(reports(), "401425 cancelPay ");
  TalvoBuySuccessReturn(8101);
  EXPECT_EQ(reports(), "401625 ");
  TalvoPost2ServerSuccess(8101);
  EXPECT_EQ(reports(), "401525 4.99 ");
  EXPECT_ANY_THROW(recordRechargeActionV3(401, ClickEntrance, {}, 0));
  userSDKManager::isSDKLogin = false;

  begin({.edition = "zym"});
  FakeNative second("ios");
  recordRechargeActionV3(401, SwitchTabPage, 25, 3);
  // This event ends in 00, and the entrance travels in the data instead.
  EXPECT_EQ(second.calls[0].arguments["event"], "401200");
  EXPECT_NE(second.calls[0].arguments["data"].text().find("\"entrance\":\"25\""),
            std::string::npos);
}

TEST_F(PaymentDataTest, TheStoresScreensHaveNumbersAndWords) {
  // The id joins its parts, 401, "05" and 1, to 401051; a missing or unknown part makes it 0.
  EXPECT_EQ(getTDonEventId(401, "05", 1), 401051);
  EXPECT_EQ(getTDonEventId(401, "99", 1), 0);
  EXPECT_EQ(getTDonEventId({}, "05", 1), 0);
  EXPECT_EQ(getTDonEventId(401, "05", 77), 0);
  EXPECT_TRUE(reads("no such page: 77"));
  EXPECT_EQ(getLogDesc({}, {}, 8101, {}), "8101  ");
  // Each part that is present is followed by two spaces, and missing parts leave no gap.
  EXPECT_EQ(getLogDesc("05", 1, 8101, "gift"), "entrance 25  gold  gift  8101  ");
  EXPECT_EQ(getLogDesc({}, {}, {}, {}), "");
}
