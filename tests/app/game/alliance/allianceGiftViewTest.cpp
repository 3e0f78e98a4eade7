/*
 * Checks the alliance's list of gifts: claiming one or all, expiry, the rare gifts and hiding the
 * player's name. SetUp opens the view in a new game of edition zym before each test, and waiting
 * reads from allianceGiftCtrl how many gifts of a type are unclaimed, a number that the badge must
 * match.
 */
#include "app/constdef/allianceDef.h"
#include "app/game/alliance/allianceGiftSingle.h"
#include "app/state/settingCtrl.h"
#include "clientTest.h"

namespace {

class AllianceGiftViewTest : public ClientTest {
 protected:
  void SetUp() override {
    begin({.edition = "zym"});
    open("allianceGiftView");
    step(0.2);
  }
  int waiting(int giftType) {
    return module<allianceGiftCtrl>().getGiftRedPointNum().byType[giftType].integer();
  }
};

TEST_F(AllianceGiftViewTest, ClaimsOneGift) {
  int before = waiting(gAllianceGiftType::NORMAL);
  tap("Button_claim");
  step(0.2);
  EXPECT_EQ(sent("MESSAGE_ALLIANCE_GIFT_GET_REWARD").size(), 1u);
  EXPECT_EQ(waiting(gAllianceGiftType::NORMAL), before - 1);
  EXPECT_EQ(text("Image_normalCount"), std::to_string(before - 1));
}

TEST_F(AllianceGiftViewTest, ClaimsAllAndTidiesUp) {
  tap("Button_claimAll");
  step(3);
  EXPECT_EQ(waiting(gAllianceGiftType::NORMAL), 0);
  // At zero the badge disappears.
  EXPECT_FALSE(isShown("Image_normalCount"));
}

TEST_F(AllianceGiftViewTest, GiftsExpireInSight) {
  EXPECT_TRUE(reads("Expires in 00:0"));
  clock_.step(200);
  // Moving the clock lets a gift run out. The open view then gets a little over a second to show
  // it.
  step(1.1);
  EXPECT_TRUE(isShown("Text_expired"));
}

TEST_F(AllianceGiftViewTest, TurnsToTheRareOnes) {
  tap("Button_rare");
  EXPECT_FALSE(isShown("Button_claimAll"));
  tap("Button_normal");
  EXPECT_TRUE(isShown("Button_claimAll"));
}

TEST_F(AllianceGiftViewTest, HidesThePlayersName) {
  tap("Panel_hidden");
  EXPECT_TRUE(module<settingCtrl>().isHideAllianceGiftPlayerName());
  EXPECT_TRUE(isShown("Image_hiddenMark"));
}

}  // namespace
