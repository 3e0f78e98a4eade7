#include "app/constdef/gameIDDef.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/smugglerCtrl.h"
#include "engine/system/json.h"
#include "realmTest.h"

namespace {

class OrdersTest : public RealmTest {
 protected:
  Request redeem(const char* token) {
    return module<rechargeActivityCtrl>().rechargeGooglePlayVerify(
        8001, std::string(R"({"productId":"pack_0_99","purchaseToken":")") + token + "\"}", "", "",
        "", {});
  }
  double gold() { return playerGoods::count(gIDDef::GOLD); }
};

TEST_F(OrdersTest, WhatWasPaidForComesAlsoAfterALogout) {
  atOnce_.reset();
  const double before = gold();
  redeem("T1");
  EXPECT_EQ(gold(), before) << "the receipt is on its way";
  resetPlayerModules();
  tick();
  EXPECT_EQ(module<paidOrders>().bought(8001), 1);
  const double after = gold();
  EXPECT_GT(after, before);
  redeem("T1");  // sent again, because the answer was lost
  tick();
  EXPECT_EQ(gold(), after);
  redeem("T2");
  tick();
  EXPECT_EQ(module<paidOrders>().bought(8001), 2);
}

// Seven packs have the same price as this one, and the client no longer knows which one was
// ordered.
TEST_F(OrdersTest, AReceiptBringsThePackThatWasOrderedOrNone) {
  constexpr int kOrdered = 8101, kOther = 8003;
  const auto order = [this](int rid) {
    std::string id;
    module<rechargeActivityCtrl>().rechargeCheckReq(rid).then(
        [&](const Answer& answer) { id = answer.data["orderID"].text(); });
    tick();
    return id;
  };
  const auto pay = [](const std::string& orderID, const char* token) {
    const Table purchase{
        {"productId", "pack_4_99"}, {"orderId", orderID}, {"purchaseToken", token}};
    module<rechargeActivityCtrl>().rechargeGooglePlayVerify({}, json::write(purchase), "", "", "",
                                                            {});
  };
  const auto bought = [](int rid) { return module<paidOrders>().bought(rid); };
  pay("of another game", "T1");
  EXPECT_EQ(bought(kOther), 0) << "nobody knows what was ordered";
  order(kOrdered);
  pay("the store's own", "T1");
  EXPECT_EQ(bought(kOrdered), 1) << "nothing else was ordered";
  const std::string next = order(kOrdered);
  order(kOther);
  pay("the store's own", "T2");
  EXPECT_EQ(bought(kOrdered) + bought(kOther), 1) << "it may be either";
  pay(next, "T2");
  EXPECT_EQ(bought(kOrdered), 2);
  EXPECT_EQ(bought(kOther), 0);

  order(kOrdered);
  tick(40 * 86400.0);
  order(kOther);
  pay("the store's own", "T3");
  EXPECT_EQ(bought(kOther), 0) << "the older order may have been paid late";
}

TEST_F(OrdersTest, TheMerchantKeepsHisHoursWhileNobodyLooks) {
  auto& merchant = module<smugglerCtrl>();
  const double leaves = merchant.getNextRefreshTime();
  tick(3 * 86400);
  EXPECT_TRUE(merchant.isShenmiStoreOpen());
  EXPECT_EQ(merchant.getNextRefreshTime(), leaves + 3 * 86400);
}

}  // namespace
