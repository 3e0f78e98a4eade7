/*
 * Exercises the alliance gift screen of the "zym" edition: claiming one gift or all, the honour
 * box, expiry, the rare gifts and the hidden name. SetUp() opens the screen for each test. The
 * tests then compare what the screen shows with what allianceGiftCtrl and playerGoods hold.
 */
#include "app/common/panels/backKey.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceHome/allianceGiftSingle.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/settingCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

class AllianceGiftViewTest : public ClientTest {
 protected:
  void SetUp() override {
    begin({.edition = "zym"});
    open("allianceGiftView");
    step(0.2);
  }
  // Reads the number of waiting gifts of one type from the controller, so that the badge on the
  // screen can be checked against it.
  int waiting(int giftType) {
    return module<allianceGiftCtrl>().getGiftRedPointNum().byType[giftType].integer();
  }
};

TEST_F(AllianceGiftViewTest, ClaimsOneGift) {
  int before = waiting(gAllianceGiftType::NORMAL);
  const double food = playerGoods::count(100002), minutes = playerGoods::count(200101);
  tap("Button_claim");
  step(0.2);
  EXPECT_EQ(playerGoods::count(100002), food + 2);
  EXPECT_EQ(playerGoods::count(200101), minutes + 3);
  EXPECT_EQ(module<allianceGiftCtrl>().getBaseGiftInfo().exp(), 2500);
  EXPECT_EQ(module<allianceGiftCtrl>().getBaseGiftInfo().point(), 420);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_GIFT_GET_REWARD").size(), 1u);
  EXPECT_EQ(waiting(gAllianceGiftType::NORMAL), before - 1);
  EXPECT_EQ(text("Image_normalCount"), std::to_string(before - 1));
  // Climbing from the mark to its grandparent limits the search for the sender to this one gift.
  Node& claimed = *node("Text_claimed").parent()->parent();
  EXPECT_TRUE(claimed.find("Text_sender")->isShown());
  EXPECT_NE(text(*claimed.find("Text_sender")).find("Builder"), std::string::npos);
  tap("Button_delete");
  tap("Confirm");
  step(0.5);
  EXPECT_EQ(waiting(gAllianceGiftType::NORMAL), before - 1) << "only what is spent goes";
}

TEST_F(AllianceGiftViewTest, ClaimsAllAndTidiesUp) {
  tap("Button_claimAll");
  step(3);
  EXPECT_EQ(waiting(gAllianceGiftType::NORMAL), 0);
  EXPECT_FALSE(isShown("Image_normalCount"));
  // The screen is opened anew, so the disabled button must follow from the gifts themselves and
  // not from the earlier tap.
  open("allianceGiftView");
  step(0.2);
  EXPECT_FALSE(dynamic_cast<Button&>(node("Button_claimAll")).isEnabled());
  tap("Button_delete");
  tap("Confirm");
  step(0.5);
  EXPECT_TRUE(isShown("Center_Text_none"));
  EXPECT_TRUE(module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::NORMAL).size() == 0);
}

TEST_F(AllianceGiftViewTest, AClaimFurtherDownLinesTheListUp) {
  auto& list = dynamic_cast<ScrollView&>(node("Size_ScrollView_gift"));
  // The list starts 40 past offset 128 and must rest at 128 after the claim.
  list.scrollToOffset({0, 128 + 40}, 0);
  AllianceGift third = module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::NORMAL)[3];
  module<allianceGiftCtrl>().reqGiveReward(third.id());
  step(0.5);
  EXPECT_NEAR(list.offset().y, 128, 0.01);
}

TEST_F(AllianceGiftViewTest, OpensTheHonourBox) {
  EXPECT_TRUE(isShown("Text_honorTime"));
  tap("Button_openHonor");
  step(0.2);
  EXPECT_EQ(waiting(gAllianceGiftType::HONOR), 0);
  EXPECT_FALSE(isShown("Text_honorTime"));
  EXPECT_FALSE(dynamic_cast<Button&>(node("Button_openHonor")).isEnabled());
}

TEST_F(AllianceGiftViewTest, EnoughHonourBringsABox) {
  for (int point : {589, 590}) {  // a gift brings 10 points, a box costs 600
    // With 589 the gift makes 599, one short of the price, and one box waits. With 590 it makes
    // exactly 600: a second box comes and the points fall to 0.
    module<allianceGiftCtrl>().getBaseGiftInfo().point(point);
    tap("Button_claim");
    step(0.5);
    EXPECT_EQ(waiting(gAllianceGiftType::HONOR), point == 589 ? 1 : 2);
  }
  EXPECT_EQ(module<allianceGiftCtrl>().getBaseGiftInfo().point(), 0);
}

TEST_F(AllianceGiftViewTest, ShowsWhatAGiftHolds) {
  tap("Button_tip");
  EXPECT_TRUE(isShown("ScrollView_content"));
}

TEST_F(AllianceGiftViewTest, GiftsExpireInSight) {
  EXPECT_TRUE(reads("Expires in 00:0"));
  clock_.step(200);
  // More than a second of frames gives the open screen time to notice that the clock has moved.
  step(1.1);
  EXPECT_TRUE(isShown("Text_expired"));
}

TEST_F(AllianceGiftViewTest, TurnsToTheRareOnes) {
  tap("Button_rare");
  EXPECT_TRUE(reads("Captain")) << "a small package brings none";
  EXPECT_FALSE(isShown("Button_claimAll"));
  tap("Button_normal");
  EXPECT_TRUE(isShown("Button_claimAll"));
}

TEST_F(AllianceGiftViewTest, HidesThePlayersName) {
  tap("Panel_hidden");
  EXPECT_TRUE(module<settingCtrl>().isHideAllianceGiftPlayerName());
  EXPECT_TRUE(isShown("Image_hiddenMark"));
  step(1);
  // The second tap would show the name again, but this refusal must leave the setting as it was.
  replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tap("Panel_hidden");
  step(1);
  EXPECT_TRUE(isShown("Image_hiddenMark")) << "it still is";
  EXPECT_FALSE(reads("Others see your name"));
}

}  // namespace
