// The cards of the castles' looks, and the bonuses that they add up to.
#include "app/facade/items/itemOffers.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "clientTest.h"

namespace {

class CastleDressInfoTest : public ClientTest {};

TEST_F(CastleDressInfoTest, TurnsFromTheNewestAndClosesOnAChange) {
  Table three;
  for (int skin : {8051020, 8051037, 8051021})
    three.set(skin, dressltCtrl::getAllCastleDress()[skin]);
  // The pages stand in falling order of skin number, whatever order they were set in: 8051037 Moon
  // Temple, 8051021 Golden Palace, 8051020 Emerald Court. The view starts on the first page, so
  // Button_left is hidden there.
  auto pages = open("castleDressInfo", {8051021, three});
  EXPECT_TRUE(reads("Moon Temple"));
  EXPECT_FALSE(isShown("Button_left"));
  tap("Button_right");
  step(1);
  EXPECT_TRUE(reads("Golden Palace"));
  EXPECT_TRUE(isShown("Button_left"));
  tap("Button_right");
  step(1);
  EXPECT_FALSE(isShown("Button_right"));
  // Two turns have brought the last page, Emerald Court, into view, so the loss of its text shows
  // that the panel closes when another look is put on.
  module<dressCtrl>().selectDress(80510120);
  step(0.5);
  EXPECT_FALSE(reads("Emerald Court"));
}

TEST_F(CastleDressInfoTest, AnItemLeadsToTheDressUpScreen) {
  // Item 830016 stands for look 80510211. A look's number is that of its skin, here 8051021, with
  // one more digit that tells apart the lengths of time, here 7 days.
  gShowDressInfoView(830016);
  step(0.5);
  EXPECT_TRUE(reads("Golden Palace (7 days)"));
  EXPECT_FALSE(isShown("Button_buy"));
  forget();
  tap("See it");
  EXPECT_EQ(
      opened(),
      "castleChangeView.setIsVoiceType().jumpToDressByID(80510211,true).setIsPlaySound(true)");
}

TEST_F(CastleDressInfoTest, WhatIsOwnedForEverIsWornAndNotBought) {
  Table one;
  one.set(8051012, dressltCtrl::getAllCastleDress()[8051012]);
  open("castleDressInfo", {8051012, one});
  EXPECT_EQ(text("Text_dayTime"), "Permanent");
  EXPECT_FALSE(isShown("Button_buy"));
  EXPECT_TRUE(isShown("Button_use"));
}

TEST_F(CastleDressInfoTest, CountsTheCollection) {
  open("castleInfoView");
  EXPECT_TRUE(reads("Development"));
  EXPECT_EQ(text(beside("Resource output", "Text_row_value")), "+7.5%") << "2% for the points";
  tap("Collection");
  // The keep, the fortress, the palace and the hall count; the classic castle and items don't.
  EXPECT_EQ(text("Text_points"), "85");
  EXPECT_TRUE(reads("Not reached yet"));
}

}  // namespace
