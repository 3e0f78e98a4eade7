/*
 * Drives the promotion screens and the requests behind them on a test client whose answers can be
 * delayed or lost. A test usually opens a screen, sets the slider, taps a button and lets time
 * pass with step(), then compares troops and goods with what it counted earlier. Counts must
 * therefore be taken before the tap, and replies() must be set before the request it is to affect.
 * Several tests change the troops behind an open screen, to check that an order stays what the
 * player saw or is refused.
 */
#include "app/common/messages/gameMessageManager.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/cityBase.h"
#include "clientTest.h"

namespace {

double have(int armyId) { return module<armyCtrl>().getArmyCount(armyId, gArmyOpType::normal); }

}  // namespace

class TroopPromotionTest : public ClientTest {
 protected:
  // Promotes soldiers for gold; the answer comes while the player is asked to buy what the next
  // promotion needs.
  void askToBuyWhileAnswerIsLate() {
    // The gold promotion is sent at second 0 and answered at second 4. The ordinary one is tapped
    // at second 1 and raises the question, and the next step brings the clock to 5, so the troops
    // change while the question is open. The delay is then dropped, so that what follows "Buy" is
    // answered promptly. The caller must have the screen open and the food used up, or no question
    // comes.
    replies({.seconds = 4});
    tap("Button_trainNow");
    tap("Button_yes");
    step(1);
    tap("Button_train");
    step(4);
    replies({});
  }
};

TEST_F(TroopPromotionTest, APartOfTheOldCostCounts) {
  // A Recruit costs 40 food, 30 wood and 8 seconds; a Swordsman costs 104 food, 78 wood, 16 iron
  // and 18 seconds. The credit for the old cost is divided by 1.2, that for the time by 1.5.
  const auto cost = armyLogic::getPromotionCost(405, 401, 3);
  ASSERT_EQ(cost.resources.size(), 3u);
  // Three men need 3 * 104 = 312 food, less 3 * 40 / 1.2 = 100, which leaves 212. For wood it is
  // 234 - 75 = 159.
  EXPECT_EQ(cost.resources[0].rescount, 212);
  EXPECT_EQ(cost.resources[1].rescount, 159);
  EXPECT_EQ(cost.resources[2].rescount, 0) << "not among the old costs";
  EXPECT_EQ(cost.seconds, 29);
  EXPECT_EQ(armyLogic::getPromotionTargets(801).first, 802);
}

TEST_F(TroopPromotionTest, RecruitsBecomeSwordsmen) {
  open("troopPromotionView");
  const double recruits = have(401), swordsmen = have(405);
  node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(30);
  const double food = playerGoods::count(gIDDef::FOOD);
  tap("Button_train");
  step(0.1);
  EXPECT_EQ(have(401), recruits - 30);
  // The same rule for 30 men gives 3120 - 1200 / 1.2 = 2120.
  EXPECT_EQ(food - playerGoods::count(gIDDef::FOOD), 2120);
  // 30 * 18 - 30 * 8 / 1.5 = 380 seconds. The recruits leave at the start, but the swordsmen are
  // counted only when this time is over.
  clock_.step(380);
  step(1.1);
  EXPECT_EQ(have(405), swordsmen + 30);
}

TEST_F(TroopPromotionTest, SoldiersWhoComeHomeMeanwhileAreCounted) {
  // Both a count set by hand and the one the screen starts with must survive the arrival. 100
  // recruits are left, so 333 more make the 433 that is read below.
  for (const bool isChosen : {true, false}) {
    begin();
    module<armyCtrl>().fireArmyReq(401, have(401) - 100, gArmyOpType::normal);
    open("troopPromotionView");
    if (isChosen) node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(30);
    const std::string price = text("Text_goldNow");
    playerGoods::gain(401, 333);
    step(1.1);
    EXPECT_TRUE(reads("433"));
    EXPECT_EQ(text("Text_goldNow"), price) << "as many as he saw before, " << isChosen;
  }
}

TEST_F(TroopPromotionTest, TrapsThatAreLostMeanwhileAreNoLongerOffered) {
  open("soldiersPromotion/trap");
  const auto& slider = node("CCS_commonSlider_promotion").as<commonSlider>();
  const std::string price = text("textGoldNow");
  // The slider must start above 10, or its drop to 10 would prove nothing.
  ASSERT_GT(slider.getSliderCurValue(), 10);
  module<armyCtrl>().fireArmyReq(801, have(801) - 10, gArmyOpType::normal);
  step(1.1);
  EXPECT_EQ(slider.getSliderCurValue(), 10);
  EXPECT_NE(text("textGoldNow"), price);
}

TEST_F(TroopPromotionTest, SoldiersArePromotedToAKindThatIsUnlockedMeanwhile) {
  open("troopPromotionView");
  auto& slider = node("CCS_commonSlider_promotion").as<commonSlider>();
  slider.updateSlier(30);
  // The loop variable is a copy, so this relies on Building referring to the city's own record.
  // The new level changes the target to the Axeman, but must not reset the chosen 30.
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::BARRACKS) building.lv(18);
  step(1.1);
  EXPECT_EQ(text(node("Node_nextSoldier").at("Text_soldierName")), "Axeman");
  EXPECT_EQ(slider.getSliderCurValue(), 30);
}

TEST_F(TroopPromotionTest, ASecondOneWaitsForTheFirst) {
  // This order goes straight to the controller and occupies the building before the screen opens.
  module<armyCtrl>().promotionArmyReq(BUILDID::DRILL_GROUDS, 406, 10, OPERATE_MODE::NORMAL, 404);
  open("troopPromotionView");
  tap("Button_train");
  step(0.1);
  EXPECT_TRUE(reads("This building is busy."));
  EXPECT_TRUE(isShown("Button_train")) << "the choice isn't lost";
}

TEST_F(TroopPromotionTest, APlayerWhoPromotesInBothWaysBeforeAnAnswerPaysOnce) {
  open("troopPromotionView");
  node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(30);
  const double recruits = have(401), gold = playerGoods::count(gIDDef::GOLD);
  // The first order is still unanswered when the second is tapped half a second later. Only the
  // first may take effect: 30 recruits go, the gold stays, and the second is refused with a
  // message.
  replies({.seconds = 3});
  tap("Button_train");
  step(0.5);
  tap("Button_trainNow");
  if (isShown("Button_yes")) tap("Button_yes");  // the question comes once a day
  step(4);
  EXPECT_EQ(have(401), recruits - 30);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_TRUE(reads("changed in the meantime"));
}

TEST_F(TroopPromotionTest, WhatHasBegunIsNotOfferedAgainAfterALostAnswer) {
  // With isAnswerLost the order is carried out but its answer vanishes; with isLost the order
  // itself never arrives. The player sees silence in both cases.
  for (const ReplyWay& way : {ReplyWay{.isAnswerLost = true}, ReplyWay{.isLost = true}}) {
    begin();
    open("troopPromotionView");
    const double recruits = have(401);
    replies(way);
    tap("Button_train");
    step(31);
    // The troops tell which case it was: an order that was carried out has already taken its
    // recruits. The screen must offer the promotion again only if they are still there.
    const bool isLost = have(401) == recruits;
    EXPECT_EQ(reads("No answer came."), isLost);
    EXPECT_EQ(isShown("Button_train"), isLost);
  }
}

TEST_F(TroopPromotionTest, APlayerWhoHasLeftIsToldOfALossOnlyIfNoPromotionHasBegun) {
  for (const ReplyWay& way : {ReplyWay{.isAnswerLost = true}, ReplyWay{.isLost = true}}) {
    begin();
    Handle<View> screen = open("troopPromotionView");
    replies(way);
    tap("Button_train");
    // The panel closes before the wait for an answer ends, so the message can't depend on the
    // screen being open.
    screen.as<basePanel>()->closePanel();
    step(31);
    EXPECT_EQ(reads("No answer came."), way.isLost);
  }
}

TEST_F(TroopPromotionTest, OnlyWhatWasAskedAboutIsBoughtAndPromoted) {
  playerGoods::gain(gIDDef::FOOD, -playerGoods::count(gIDDef::FOOD));
  open("troopPromotionView");
  auto& slider = node("CCS_commonSlider_promotion").as<commonSlider>();
  slider.updateSlier(10);
  askToBuyWhileAnswerIsLate();
  tap("Buy");
  step(0.1);
  // The gold promotion has changed the troops by now, yet the order is for the 10 that the
  // question was about.
  EXPECT_EQ((*module<armyCtrl>().getTrainArmy(BUILDID::DRILL_GROUDS))["armycount"], 10);
}

TEST_F(TroopPromotionTest, NobodyElseIsPromotedWhenTheKindIsUsedUpMeanwhile) {
  module<armyCtrl>().fireArmyReq(401, have(401) - 100, gArmyOpType::normal);
  playerGoods::gain(gIDDef::FOOD, -playerGoods::count(gIDDef::FOOD));
  open("troopPromotionView");
  askToBuyWhileAnswerIsLate();
  // The untouched slider stood at all 100 recruits, so the gold promotion used them up. "Buy" must
  // then not fall back on the next kind in the list.
  ASSERT_EQ(have(401), 0);
  tap("Buy");
  step(0.1);
  EXPECT_FALSE(module<armyCtrl>().getTrainArmy(BUILDID::DRILL_GROUDS));
  EXPECT_TRUE(reads("Your troops have changed."));
}

TEST_F(TroopPromotionTest, AKindThatIsUsedUpLeavesTheList) {
  module<armyCtrl>().fireArmyReq(401, have(401) - 100, gArmyOpType::normal);
  open("troopPromotionView");
  EXPECT_TRUE(reads("Recruit"));
  tap("Button_trainNow");
  tap("Button_yes");
  step(0.1);
  EXPECT_EQ(have(401), 0);
  EXPECT_FALSE(reads("Recruit"));
  EXPECT_EQ(text(node("Node_crunSoldier").at("Text_soldierName")), "Militia");
}

TEST_F(TroopPromotionTest, BothScreensShareTheConfirmation) {
  open("troopPromotionView");
  tap("Button_info");
  const double before = have(405), recruits = have(401), gold = playerGoods::count(gIDDef::GOLD);
  node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(10);
  // The dialog's order has to come first, as it meets the question that is asked once a day. The
  // list's order below then goes through without Button_yes.
  tap("btnNowPromotion");
  tap("Button_yes");
  step(0.1);
  EXPECT_EQ(have(405), before + 10);
  tap("Button_close");
  node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(10);
  tap("Button_trainNow");
  step(0.1);
  EXPECT_EQ(have(405), before + 20);
  EXPECT_EQ(have(401), recruits - 20);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 10);
}

// The dialog and the list each have their own count.
TEST_F(TroopPromotionTest, TheDialogsCountIsNotTheListsPrice) {
  open("troopPromotionView");
  node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(300);
  const std::string price = text("Text_goldNow");
  tap("Button_info");
  node("CCS_commonSlider_promotion").as<commonSlider>().updateSlier(10);
  EXPECT_NE(text("textGoldNow"), price);
  tap("Button_close");
  // The update makes the list work out its price again while the dialog's 10 was the last count
  // set. The price must still be that of 300.
  VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
  EXPECT_EQ(text("Text_goldNow"), price);
}
