/*
 * Checks healing from the hospital screen down to the player's goods, soldiers and queue. Chosen
 * soldiers leave the wounded and are carried in the data of the healing queue; they join the
 * healthy when it ends, or lie wounded again when it is cancelled, while paying gold skips the
 * queue. The screen opens with as many chosen as the resources suffice for, so tests that need
 * another choice tap btnAllSelect first.
 */
#include <cmath>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/army/dismissal.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/textField.h"

// Looks up a soldier in the states he can pass through here: wounded, on the healing queue, or
// healthy. The values are read afresh at each call, so a test keeps an earlier one in a variable
// to compare. healing() is empty while nothing is being healed, which is why tests assert it
// before they read its data.
class HospitalTest : public ClientTest {
 protected:
  static double wounded(int id) {
    return module<armyCtrl>().getArmyCount(id, gArmyOpType::wounded);
  }
  static double healthy(int id) { return module<armyCtrl>().getArmyCount(id, gArmyOpType::normal); }
  static std::optional<Queue> healing() {
    return module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue);
  }
};

// At the start 160 soldiers of type 404, 75 of type 503 and 40 of type 604 are wounded.
TEST_F(HospitalTest, HealsWhatWasChosenAndCloses) {
  const double food = playerGoods::count(gIDDef::FOOD), home = healthy(404);
  open("hospitalView");
  EXPECT_EQ(text("btnAllSelect"), "Choose none");  // the resources suffice for all
  tap("btnHeal");
  step(0.5);
  EXPECT_FALSE(isShown("btnHeal"));
  ASSERT_TRUE(healing());
  // The food in the next check: 13,120 + 4,875 + 3,280 = 21,275, and half of that is 10,637.5,
  // paid as 10,638.
  EXPECT_EQ(healing()->data()["army"].table().byId(404).num(), 160);
  // Half the food that their training cost: 160 x 82, 75 x 65 and 40 x 82.
  EXPECT_EQ(playerGoods::count(gIDDef::FOOD), food - 10638);
  EXPECT_EQ(wounded(404), 0);
  EXPECT_NEAR(healing()->totaltime(), 147.7, 0.1);
  // Far more than the 147.7 seconds that the queue takes, so it ends at once and the soldiers come
  // home.
  queues::shorten(gQueueTypeDef::hostpital_queue, 1e6);
  step(0.5);
  EXPECT_EQ(healthy(404), home + 160);
}

TEST_F(HospitalTest, EachResourceLeadsToWhereItIsHad) {
  open("hospitalView");
  tap(node("nodeResPlace").children()[1]->at("panelButton"));
  ASSERT_EQ(opened("resourceBuyView").size(), 1u);
  EXPECT_EQ(opened("resourceBuyView")[0][0], gIDDef::WOOD);
}

TEST_F(HospitalTest, NobodyLiesThereWithoutABed) {
  // With the 275 already there, this is far beyond the 50,616 beds; the surplus must not show in
  // the title.
  playerGoods::addWounded(404, 1e6);
  open("hospitalView");
  EXPECT_EQ(text("textTitle"), "Wounded: 50,616/50,616");
}

TEST_F(HospitalTest, SoldiersWhoAreWoundedMeanwhileAreListed) {
  open("hospitalView");
  const std::string time = text("textHealTime");
  playerGoods::addWounded(404, 100);
  step(0.1);
  // 160 + 75 + 40 = 275 were wounded at the start, and 100 more make 375.
  EXPECT_EQ(text("textTitle"), "Wounded: 375/50,616");
  EXPECT_EQ(text("textHealTime"), time) << "the others are still chosen";
}

TEST_F(HospitalTest, MoreWoundedSoldiersDoNotInterruptTheTypingOfACount) {
  open("hospitalView");
  // Everybody is chosen at first, so this tap clears the counts and the typing below starts from
  // nothing.
  tap("btnAllSelect");
  const std::string name = armyDesRead::getName(503, false);
  static_cast<TextField&>(beside(name, "TextField_count")).openKeyboard();
  Keyboard::get().type("1");
  for (int id : {402, 503}) playerGoods::addWounded(id, 100);  // 402 is listed above 503
  // Lets the list take in the new row and the new count between the two halves of the typing.
  step(0.1);
  EXPECT_TRUE(reads(armyDesRead::getName(402, false)));
  Keyboard::get().type("20");
  // The 1 typed before the refresh must still be there. 120 is more than the 75 wounded at the
  // start but within the 175 there are now.
  EXPECT_EQ(text(beside(name, "TextField_count")), "120");
  tap("btnHeal");
  step(0.5);
  ASSERT_TRUE(healing());
  EXPECT_EQ(healing()->data()["army"].table().byId(503).num(), 120);
}

TEST_F(HospitalTest, GoldHealsAtOnce) {
  const double home = healthy(404), gold = playerGoods::count(gIDDef::GOLD);
  open("hospitalView");
  EXPECT_EQ(text("textGold"), "7");
  tap("btnHealNow");
  EXPECT_EQ(wounded(404), 160) << "it is asked for first";
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(healthy(404), home + 160);
  EXPECT_EQ(wounded(404), 0);
  // Healing with gold bypasses the queue, so none may be left behind.
  EXPECT_FALSE(healing());
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 7);
}

TEST_F(HospitalTest, ALostOrderIsToldAlsoWhenMoreAreWounded) {
  open("hospitalView");
  replies({.isLost = true});
  tap("btnHeal");
  // This makes the screen refresh while the order still waits, which must not swallow the message
  // about the lost answer.
  playerGoods::addWounded(404, 5);
  step(31);
  EXPECT_TRUE(reads("No answer"));
}

TEST_F(HospitalTest, NothingChosenCanNotBeHealed) {
  open("hospitalView");
  tap("btnAllSelect");
  EXPECT_EQ(text("textHealTime"), "00:00:00");
  EXPECT_FALSE(node("btnHeal").isTouchEnabled());
  EXPECT_FALSE(node("btnHealNow").isTouchEnabled());
}

TEST_F(HospitalTest, TheBestAreChosenWhileTheResourcesLast) {
  // Enough food for three soldiers of type 404, which comes before 604.
  double food = 0;
  // The costs are a list of resources, so the food for one soldier is found by its id.
  for (const Value& cost : armyLogic::getArmyCureCostRes(404).values())
    if (cost["resid"].num() == gIDDef::FOOD) food = cost["rescount"].num();
  // Pays away everything but the food for three, so the choice made on opening has to stop there.
  playerGoods::pay(gIDDef::FOOD, playerGoods::count(gIDDef::FOOD) - food * 3);
  Handle<View> hospital = open("hospitalView");
  tap("btnHeal");
  step(0.5);
  ASSERT_TRUE(healing());
  EXPECT_EQ(healing()->data()["army"].table().byId(404).num(), 3);
  EXPECT_EQ(healing()->data()["army"].table().byId(604).num(), 0);
}

TEST_F(HospitalTest, MissingResourcesAreBought) {
  playerGoods::pay(gIDDef::WOOD, playerGoods::count(gIDDef::WOOD));
  open("hospitalView");
  tap("btnAllSelect");
  // The button toggles. If the first tap cleared the choice it now reads "Choose all" and needs a
  // second one; either way all are chosen afterwards, whatever the resources allow.
  if (text("btnAllSelect") == "Choose all") tap("btnAllSelect");
  tap("btnHeal");
  EXPECT_EQ(opened("buildCreateResBuy").size(), 1u);
  // Healing must wait for the purchase: the tap on btnHeal opens the offer and starts no queue.
  EXPECT_FALSE(healing());
  EXPECT_EQ(text("Text_value"), "33");
  const double gold = playerGoods::count(gIDDef::GOLD);
  tap("Button_now");
  step(0.5);
  ASSERT_TRUE(healing());
  EXPECT_EQ(healing()->data()["army"].table().byId(604).num(), 40);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 33);
}

// The castle's level is too low for iron mines, but not for soldiers that cost iron.
TEST_F(HospitalTest, WhatTheCityDoesNotMakeYetIsBoughtToo) {
  playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(9);
  playerGoods::pay(gIDDef::IRON, playerGoods::count(gIDDef::IRON));
  // The player has won these soldiers, not trained them.
  module<armyCtrl>().getWoundedArmy().setById(405, 160);
  open("hospitalView");
  tap("btnAllSelect");
  if (text("btnAllSelect") == "Choose all") tap("btnAllSelect");
  EXPECT_TRUE(reads("1.2K")) << "he sees that it takes iron";
  tap("btnHeal");
  step(0.5);
  // No iron is left, so the purchase has to be offered even at this castle level.
  ASSERT_EQ(opened("buildCreateResBuy").size(), 1u);
  tap("Button_now");
  step(0.5);
  ASSERT_TRUE(healing());
  EXPECT_EQ(healing()->data()["army"].table().byId(405).num(), 160);
}

TEST_F(HospitalTest, WholeUnitsArePaid) {
  module<armyCtrl>().getWoundedArmy().setById(408, 3);  // each costs 3.2 mithril
  // Gaining the difference brings the stock to exactly 10. Three soldiers cost 3 x 3.2 = 9.6,
  // which is charged as 10 and leaves 0.
  playerGoods::gain(gIDDef::MITHRIL, 10 - playerGoods::count(gIDDef::MITHRIL));
  open("hospitalView");
  tap("btnHeal");
  step(0.5);
  ASSERT_TRUE(healing());
  EXPECT_EQ(healing()->data()["army"].table().byId(408).num(), 3);
  EXPECT_EQ(playerGoods::count(gIDDef::MITHRIL), 0);
  module<queueCtrl>().cancelQueueReq(gQueueTypeDef::hostpital_queue);
  const double back = playerGoods::count(gIDDef::MITHRIL);
  EXPECT_GT(back, 0);
  // What a cancelled healing gives back must be whole units as well, or the stock would keep a
  // fraction.
  EXPECT_EQ(back, std::floor(back));
  EXPECT_EQ(wounded(408), 3) << "they lie there again";
}

TEST_F(HospitalTest, InAWarHealingCostsNoResources) {
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID);
  const double food = 100;
  // The difference is negative here: it lowers the food to 100, far below the 10,638 that healing
  // everybody costs otherwise.
  playerGoods::gain(gIDDef::FOOD, food - playerGoods::count(gIDDef::FOOD));
  open("hospitalView");
  EXPECT_TRUE(isShown("textPyramidBattleTip"));
  tap("btnAllSelect");
  if (text("btnAllSelect") == "Choose all") tap("btnAllSelect");
  tap("btnHeal");
  step(0.5);
  ASSERT_TRUE(healing());
  EXPECT_EQ(module<armyCtrl>().getTotalWoundedArmyCount(), 0) << "all were chosen";
  EXPECT_EQ(playerGoods::count(gIDDef::FOOD), food);
}

TEST_F(HospitalTest, TheWoundedAreDismissedFromTheirOwnCount) {
  EXPECT_FALSE(canDismiss(405));  // soldiers one level below the best
  EXPECT_TRUE(canDismiss(404));
  const int weak = 401;
  ASSERT_TRUE(canDismiss(weak));
  module<armyCtrl>().getWoundedArmy().setById(weak, 20);
  const double home = module<armyCtrl>().getArmyCount(weak, gArmyOpType::normal);
  open("hospitalView");
  tap("btnAllSelect");  // soldiers that aren't chosen can be dismissed, too
  const std::string name = armyDesRead::getName(weak);
  tap(beside(name, "btnSmall"));
  step(0.2);
  // The dismissal is opened with the 20 wounded, not with the number of healthy soldiers of this
  // type.
  EXPECT_EQ(opened("hospitalDismissView").at(0)[0]["num"], 20);
  tap("Button_add");
  tap("btnDismiss");
  const double before = wounded(weak);
  tap("Confirm");
  step(0.5);
  // One tap on Button_add chose one soldier, so the wounded fall by one and the healthy stay as
  // they were.
  EXPECT_EQ(wounded(weak), before - 1);
  EXPECT_EQ(module<armyCtrl>().getArmyCount(weak, gArmyOpType::normal), home);
}
