#include "app/constdef/gameIDDef.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/smugglerCtrl.h"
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
  redeem("T1");  // shown again, since nobody heard the answer
  tick();
  EXPECT_EQ(gold(), after);
  redeem("T2");
  tick();
  EXPECT_EQ(module<paidOrders>().bought(8001), 2);
}

TEST_F(OrdersTest, TheMerchantKeepsHisHoursWhileNobodyLooks) {
  auto& merchant = module<smugglerCtrl>();
  const double leaves = merchant.getNextRefreshTime();
  tick(3 * 86400);
  EXPECT_TRUE(merchant.isShenmiStoreOpen());
  EXPECT_EQ(merchant.getNextRefreshTime(), leaves + 3 * 86400);
}

}  // namespace
