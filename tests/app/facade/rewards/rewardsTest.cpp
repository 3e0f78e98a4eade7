// Reward panels that wait for each other, what the player owns, and where more comes from.
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/uidParams.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/ownedAmounts.h"
#include "app/facade/items/itemSources.h"
#include "app/facade/rewards/rewardPanels.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/shopltCtrl.h"
#include "clientTest.h"

namespace {

class Rewards : public ClientTest {
 protected:
  static Table items(int count) { return Table::list({Table{{"id", 200101}, {"count", count}}}); }
  // The number of items that the open panel shows; "" if none is open.
  std::string shown() {
    step(0.5);
    return VornDSearchPanelFromManagerByName("commonRewardGet") ? text("Text_num") : "";
  }
};

}  // namespace

TEST_F(Rewards, ComeOneAfterAnother) {
  for (int i : {1, 2, 3}) VornDShowRewardPanel(i, items(i));
  EXPECT_EQ(shown(), "1");
  tap("Button_ok");
  EXPECT_EQ(shown(), "2");
  tap("Button_ok");
  EXPECT_EQ(shown(), "3");
  tap("Button_ok");
  EXPECT_EQ(shown(), "");
}

TEST_F(Rewards, WaitAsLongAsAScreenKeepsThemBack) {
  gSetUidParam(kRewardForceWait, true);
  VornDShowRewardPanel(1, items(1));
  VornDShowRewardPanel({}, {}, true);
  EXPECT_EQ(shown(), "");
  gSetUidParam(kRewardForceWait, false);
  VornDShowRewardPanel({}, {}, true);
  EXPECT_EQ(shown(), "1");
  tap("Button_ok");
  VornDShowRewardPanel(2, Table());
  EXPECT_EQ(shown(), "");
}

TEST_F(Rewards, EveryKindOfIdIsCounted) {
  const LordBase lord = module<lordInfoCtrl>().getBaseInfo();
  EXPECT_EQ(VornDGetResCount(gIDDef::GOLD), lord.gold());
  EXPECT_EQ(VornDGetResCount(gIDDef::LORD_TICKET), lord.ticket());
  EXPECT_EQ(VornDGetResCount(gIDDef::FOOD), playerCity().getResCount(gIDDef::FOOD));
  EXPECT_EQ(VornDGetResCount(200101), module<backpackCtrl>().getItemCount(200101));
  EXPECT_FALSE(VornDGetResCount(gIDDef::COPPER));

  playerGoods::gain(200101, 12 - *VornDGetResCount(200101));
  auto cost = [](int item, double gold) {
    return Table::list(
        {Table{{"id", 200101}, {"count", item}}, Table{{"id", gIDDef::GOLD}, {"count", gold}}});
  };
  const double third = lord.gold() / 3;
  EXPECT_EQ(gCostTimes(cost(5, third)), 2);
  EXPECT_EQ(gCostTimes(cost(1, third)), 3);
  EXPECT_EQ(gCostTimes(cost(13, third)), 0);
  EXPECT_EQ(gCostTimes(cost(0, third)), 3);
  EXPECT_EQ(gCostTimes({}), 0);
  EXPECT_TRUE(gEnoughItems(cost(12, 1)));
  const ItemsCheck both = gEnoughItems(cost(13, lord.gold() + 1));
  EXPECT_FALSE(both);
  EXPECT_EQ(both.missing.size(), 1);
  EXPECT_EQ(both.missing[1]["id"], 200101);
}

TEST_F(Rewards, TellWhatTheShopHas) {
  const Table special = VornDCheckShopItem("10021").value();
  EXPECT_EQ(special["resId"], 1002);
  EXPECT_EQ(special["type"], 1);
  const int sold = shopltCtrl::getShopItem(shopltCtrl::ids()[1])->id();
  backpackCtrl& bag = module<backpackCtrl>();
  playerGoods::gain(sold, -bag.getItemCount(sold));
  std::optional<Table> item = VornDCheckShopItem(sold);
  ASSERT_TRUE(item);
  EXPECT_FALSE((*item)["shopID"].isNothing());
  EXPECT_TRUE((*item)["count"].isNothing());
  playerGoods::gain(sold, 2);
  item = VornDCheckShopItem(sold, true);
  EXPECT_TRUE((*item)["shopID"].isNothing());
  EXPECT_EQ((*item)["count"], 2);
  EXPECT_EQ((*item)["isBuyOnly"], true);
}

TEST_F(Rewards, ThePlayerMayBeSparedAWarningForADay) {
  int marches = 0;
  auto march = [&] { ++marches; };
  VornDShowPvpTipsPanel(march);
  step(0.3);
  tap("Button_close");
  EXPECT_EQ(marches, 0);
  VornDShowPvpTipsPanel(march);
  step(0.3);
  tap("CheckBox_noMoreTip");
  tap("Button_yes");
  EXPECT_EQ(marches, 1);
  VornDShowPvpTipsPanel(march);
  EXPECT_EQ(marches, 2);
  clock_.step(86400);
  VornDShowPvpTipsPanel(march);
  EXPECT_EQ(marches, 2);
}
