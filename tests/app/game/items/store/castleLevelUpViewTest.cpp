#include <algorithm>

#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "gameTest.h"

class CastleLevelUpViewTest : public GameTest {
 protected:
  // Ends the castle's upgrade to that level.
  void reach(int level) {
    playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(level);
    VornDSendMessage("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", {{"bid", BUILDID::CASTLE}});
    step(2);
  }
};

TEST_F(CastleLevelUpViewTest, ANewLevelOffersItsGiftOnce) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    reach(19);
    EXPECT_FALSE(isShown("CCS_rechargeButton_buy")) << "no gift belongs to that level";
    reach(17);
    EXPECT_FALSE(isShown("CCS_rechargeButton_buy")) << "the castle hasn't grown";
    reach(20);
    ASSERT_TRUE(isShown("CCS_rechargeButton_buy"));
    EXPECT_TRUE(reads("Your castle has reached level 20!"));
    EXPECT_EQ(std::ranges::count(texts(), "2,600"), 1) << "gold that comes once stands there once";
  }
}

TEST_F(CastleLevelUpViewTest, SeveralLevelsAtOnceBringOneOffer) {
  Handle<basePanel> screen = openPanel("bagView");
  for (int level : {17, 18, 19, 20}) reach(level);
  screen->closePanel();
  step(1);
  ASSERT_TRUE(isShown("CCS_rechargeButton_buy"));
  tap("Button_close");
  step(1);
  EXPECT_FALSE(isShown("CCS_rechargeButton_buy"));
}

TEST_F(CastleLevelUpViewTest, ThePaidGiftComesAndTheOfferCloses) {
  const double gold = playerGoods::count(gIDDef::GOLD);
  reach(17);
  tap("Button_buy");
  step(0.5);
  tap("Button_no");
  step(0.5);
  EXPECT_TRUE(isShown("Button_buy")) << "who doesn't buy may think it over";
  EXPECT_TRUE(isShown("BtnTip")) << "the castle calls, too";
  tap("Button_buy");
  step(0.5);
  tap("Button_yes");
  step(1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 1200);
  EXPECT_FALSE(isShown("CCS_rechargeButton_buy"));
  EXPECT_FALSE(isShown("BtnTip"));
}

TEST_F(CastleLevelUpViewTest, AnOpenOfferGivesWayToThatOfTheNextLevel) {
  reach(17);
  reach(20);
  EXPECT_TRUE(reads("Your castle has reached level 20!"));
  reach(21);
  EXPECT_FALSE(isShown("CCS_rechargeButton_buy")) << "no gift belongs to that level";
}

TEST_F(CastleLevelUpViewTest, AStoreThatIsOpenDropsTheGiftOfALevelThatIsOver) {
  reach(17);
  openPanel("rechargeAccountCastleGiftMainNode", {8501});
  step(0.5);
  EXPECT_TRUE(reads("Steward's Privilege"));
  reach(18);
  EXPECT_FALSE(reads("Steward's Privilege"));
}

TEST_F(CastleLevelUpViewTest, ARegionalPriceShowsWhatIsPaidWith) {
  FakeNative phone("android");
  phone.answers.set("TargetConfigure.getChannel", "vantix");
  reach(17);
  EXPECT_EQ(text("Text_price"), "499");
  EXPECT_TRUE(isShown("Image_gem"));
}
