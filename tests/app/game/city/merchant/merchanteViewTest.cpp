#include <algorithm>
#include <set>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"
#include "clientTest.h"

class MerchanteViewTest : public ClientTest {
 protected:
  smugglerCtrl& merchant() { return module<smugglerCtrl>(); }
  void visit() {
    open("merchanteView");
    step(0.5);
  }
};

TEST_F(MerchanteViewTest, GoodsAreBoughtOnce) {
  visit();
  const double gold = playerGoods::count(1001), owned = playerGoods::count(200103);
  tap("130");
  EXPECT_TRUE(reads("Buy this?"));
  tap("CheckBox_noTip");
  tap("Button_buy");
  step(1);
  EXPECT_EQ(playerGoods::count(1001), gold - 130);
  EXPECT_EQ(playerGoods::count(200103), owned + 5);
  EXPECT_TRUE(merchant().isBuyCurItem(102));
  merchant().reqBuyItem(102);
  step(3);
  EXPECT_EQ(playerGoods::count(1001), gold - 130);
  tap("290");  // the player isn't asked again today
  step(1);
  EXPECT_EQ(playerGoods::count(1001), gold - 420);
}

TEST_F(MerchanteViewTest, OtherGoodsAreFreeAtFirst) {
  visit();
  const double gold = playerGoods::count(1001);
  const Table first = merchant().getShopItemArray();
  for (int i = 0; i < 2; ++i) {
    tap("Button_refresh");
    step(1.5);
  }
  EXPECT_FALSE(std::ranges::all_of(merchant().getShopItemArray().values(), [&](const Value& id) {
    return bool(VornDisInList(id, first));
  })) << "the first ones are back";
  EXPECT_EQ(merchant().getFreeRefreshNum(), 3);
  EXPECT_FALSE(merchant().isBuyCurItem(203));
  EXPECT_EQ(playerGoods::count(1001), gold);
  tap("Button_refresh");
  EXPECT_TRUE(reads("See other goods for 10 gold?"));
  const Table before = merchant().getShopItemArray();
  tap("Confirm");
  step(1.5);
  EXPECT_EQ(merchant().getShopItemArray().size(), before.size());
  for (const Value& id : merchant().getShopItemArray().values())
    EXPECT_FALSE(VornDisInList(id, before)) << id.text();
  EXPECT_EQ(playerGoods::count(1001), gold - 10);
  EXPECT_TRUE(reads("20"));
}

TEST_F(MerchanteViewTest, NoOfferCostsTheResourceThatItBrings) {
  for (const Value& id : merchanteRead::getItemIds().values()) {
    const Table goods = merchanteRead::getItemInfo(id);
    const Value brought = backpackltCtrl::getResult(goods["itemId"]);
    EXPECT_FALSE(brought[1]["id"] == goods["pricetype"]) << id.text();
  }
}

TEST_F(MerchanteViewTest, HisKeysOpenWhatTheAllianceDigsUp) {
  static const ConfigTable items("item"), treasures("allianceTreasure");
  std::set<double> found;
  for (const Table::Entry& treasure : treasures.rows())
    for (const Value& part : treasure.value["award"].table().values()) found.insert(part.num());
  std::set<double> sold;
  for (const Value& id : merchanteRead::getItemIds().values())
    sold.insert(merchanteRead::getItemInfo(id)["itemId"].num());
  for (const Table::Entry& locked : items.rows())
    if (sold.contains(locked.value["useItems"][1].num()))
      EXPECT_TRUE(found.contains(Value(locked.key.text()).num())) << locked.key.text();
}

TEST_F(MerchanteViewTest, ARefusalLeavesTheStoreUsable) {
  visit();
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_refresh");
  step(1);
  replies({});
  tap("Button_refresh");
  step(1.5);
  EXPECT_EQ(merchant().getFreeRefreshNum(), 2);
}

TEST_F(MerchanteViewTest, APlayerWhoBuysAsTheMerchantLeavesReadsThatTheOfferChanged) {
  visit();
  clock_.step(merchant().getNextRefreshTime() - serviceFunctions::systemTime() - 2);
  replies({.seconds = 3});
  tap("15,000");
  step(4);
  EXPECT_TRUE(reads("changed in the meantime"));
}

TEST_F(MerchanteViewTest, APlayerWhoseFoodIsSpentBeforeHisOrderArrivesReadsSo) {
  playerGoods::gain(gIDDef::FOOD, 20000 - playerGoods::count(gIDDef::FOOD));
  visit();
  replies({.seconds = 3});
  tap("15,000");
  tap("8,000");
  step(4);
  EXPECT_TRUE(reads("You don't have enough resources."));
}

TEST_F(MerchanteViewTest, TheCurtainHangsWhileHeIsAway) {
  visit();
  tap("130");
  EXPECT_TRUE(reads("Buy this?"));
  askModule("merchant", "setOpen", {false});
  step(1);
  EXPECT_FALSE(reads("Buy this?"));
  EXPECT_TRUE(isShown("Text_mubu"));
  EXPECT_FALSE(isShown("Top_scroll"));
  EXPECT_TRUE(reads("The merchant is away"));
  clock_.step(4 * 3600);
  step(2);
  EXPECT_TRUE(isShown("Top_scroll"));
  EXPECT_FALSE(isShown("Text_mubu"));
  EXPECT_EQ(merchant().getTotalRefreshNum(), 0);
}
