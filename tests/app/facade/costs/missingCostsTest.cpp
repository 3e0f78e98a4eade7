/*
 * Checks the panel that offers to buy missing goods for gold. The tests hand it a price and a list
 * of missing goods, then let goods arrive and watch the list, the price and the panel follow. The
 * last test watches the price colour on two other screens when gold arrives.
 */
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/realm/shared/goods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

class MissingCostsTest : public ClientTest {
 protected:
  void ask(double price) {
    panel = VornDCreatePanel("buildCreateResBuy");
    // The counts come with either sign: -2000 wood is shown as 2K missing, just like a positive
    // count would be.
    Table missing = Table::list({Table{{"resid", gIDDef::WOOD}, {"rescount", -2000}},
                                 Table{{"resid", gIDDef::FOOD}, {"rescount", 5000}}});
    panel->initData(
        {Table{{"resToGold", price}, {"retCostRes", missing}}, RESBUYVIEW_TYPE::TRAIN_ARMY});
    panel->call("setBuyResCallBack", {Function([this](const Args&) {
                  ++bought;
                  return Value();
                })});
    panel->show();
  }
  void receive(int id, double count) {
    playerGoods::gain(id, count);
    VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
    step(0.1);
  }

  Handle<basePanel> panel;
  int bought = 0;
};

TEST_F(MissingCostsTest, OnlyAPlayerWhoCanPayGoesOn) {
  double gold = module<lordInfoCtrl>().currency(gIDDef::GOLD);
  ask(gold + 1);
  EXPECT_TRUE(reads("2K"));
  tap("Button_now");
  EXPECT_EQ(bought, 0);
  EXPECT_TRUE(panel->isOnStage());

  begin();
  // Gold that equals the price is enough: the callback runs once and the panel closes. One gold
  // less, as above, leaves the panel open and the callback unused.
  ask(gold);
  tap("Button_now");
  EXPECT_EQ(bought, 1);
  EXPECT_FALSE(panel->isOnStage());
}

TEST_F(MissingCostsTest, WhatArrivesIsMissingNoMore) {
  ask(100);
  receive(gIDDef::WOOD, 2000);
  EXPECT_FALSE(reads("2K"));
  EXPECT_TRUE(reads("5K"));
  receive(gIDDef::FOOD, 1000);
  EXPECT_TRUE(reads("4K"));
  // Of the 5000 food 1000 came before, so this 4000 covers the rest. With nothing missing the
  // panel closes by itself, and the buy callback must not run.
  receive(gIDDef::FOOD, 4000);
  EXPECT_FALSE(panel->isOnStage());
  EXPECT_EQ(bought, 0);
}

TEST_F(MissingCostsTest, WhatArrivesLeavesThePriceOfTheRest) {
  using namespace gBadgeItemID;  // a common badge costs 5 gold, an advanced one 25
  Handle<basePanel> shop = VornDCreatePanel("buildCreateResBuy");
  // The wood's share comes from the game's own rate, so what is added to it below is the badges'
  // share: 3 * 5 + 25 = 40. Once the wood has arrived 40 is left, and one common badge takes off 5
  // more.
  const double wood = serviceFunctions::resConvertToGold(gIDDef::WOOD, 2000);
  shop->initData(
      {Table{{"resToGold", wood + 40},
             {"retCostRes", Table::list({Table{{"resid", gIDDef::WOOD}, {"rescount", 2000}},
                                         Table{{"resid", COMMON_BADGE_ID}, {"rescount", 3}},
                                         Table{{"resid", ADVANCED_BADGE_ID}, {"rescount", 1}}})}},
       RESBUYVIEW_TYPE::UPGRADE});
  shop->show();
  EXPECT_TRUE(isShown("Button_GetMore"));
  receive(gIDDef::WOOD, 2000);
  EXPECT_FALSE(isShown("Button_GetMore")) << "badges can only be bought here";
  EXPECT_EQ(text("Text_value"), "40");
  receive(COMMON_BADGE_ID, 1);
  EXPECT_EQ(text("Text_value"), "35");
}

TEST_F(MissingCostsTest, LeadsToWhereThereIsMore) {
  ask(100);
  tap("Button_GetMore");
  EXPECT_TRUE(reads("More Food"));
  tap("Button_use");
  step(0.5);
  EXPECT_TRUE(panel->isOnStage());
}

TEST_F(MissingCostsTest, APlayerWhoGetsTheMissingGoldSeesThatItSuffices) {
  for (auto [screen, label] :
       {std::pair{"vipCenterViewV2", "Text_gold"}, {"collegeDetailsView/war", "Text_gold"}}) {
    // The label must start out in the colour for too little gold, so all of it is taken away
    // before the screen opens.
    playerGoods::gain(gIDDef::GOLD, -playerGoods::count(gIDDef::GOLD));
    open(screen);
    // The same label is kept across the gain, as the open screen has to recolour it in place.
    const Text& price = static_cast<Text&>(node(label));
    EXPECT_EQ(price.textColor(), kGoldShort) << screen;
    playerGoods::gain(gIDDef::GOLD, 10000);
    step(0.1);
    EXPECT_EQ(price.textColor(), kGoldEnough) << screen;
  }
}
