/*
 * Plays through the screens where castle looks are counted, sourced, used, bought and rewarded,
 * and compares their texts with what the player owns. A test opens a view, taps a button by its
 * name or by the text beside it, and calls step so that answers and animations can arrive before
 * it reads the result. The figures 4 looks, 2 for ever and 85 points belong to the player that a
 * test starts with, so a change to that player shifts several tests. Loops over the editions call
 * begin first, which gives each round the same start.
 */
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/dress/skinCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

class DressCollectionTest : public ClientTest {
 protected:
  dressCtrl& dresses() { return module<dressCtrl>(); }
};

TEST_F(DressCollectionTest, SourcesLeadToWhereDressesAreHad) {
  struct Way {
    int skin;
    const char *source, *screen;
    // An empty tip also means that the war is OPENING in this round. With a tip the war is set to
    // FINISH, and the text must appear instead of a screen.
    const char* tip = "";
    // The way to the war screens closes the list of sources, while the VIP centre opens on top of
    // it, so that the player can come back to it.
    bool staysOpen = true;
  };
  for (const Way& way : {
           Way{8051010, "Conquest War",
               "eventUIShowView(9001034).jumpToActivity(9001034) kingdomBattleReadyView", "",
               false},
           Way{8051010, "Conquest War", "", "This event isn't open.", false},
           Way{8051012, "In a VIP Centre pack", "vipCenterViewV2.setDefaultShowVipLevel(14)"},
       }) {
    SCOPED_TRACE(way.source);
    begin();
    module<conquestWarCtrl>().setState(*way.tip ? gConquestWarState::FINISH
                                                : gConquestWarState::OPENING);
    // The handle is kept because the list may have left the stage by the time it is asked about
    // below.
    Handle<View> sources = open("castleSourceView", {way.skin, 830001});
    step(0.5);
    tap(beside(way.source, "Button_go"));
    EXPECT_EQ(opened(), way.screen);
    if (*way.tip) EXPECT_TRUE(reads(way.tip));
    step(0.5);
    EXPECT_EQ(sources->isOnStage(), way.staysOpen);
  }
  begin();
  open("castleSourceView", {8051001, 830001});
  step(0.5);
  EXPECT_FALSE(isShown("Button_go")) << "the dress shop is where he comes from";
}

// The player follows "Go" to the VIP centre, buys the gift there and comes back.
TEST_F(DressCollectionTest, AGiftBoughtInTheVipCentreIsCountedAtOnce) {
  open("castleSourceView", {8053001, 830034});
  EXPECT_EQ(text("Text_count"), "0/1");
  playerGoods::gain(830034, 1);
  step(0.1);
  EXPECT_EQ(text("Text_count"), "1/1");
}

TEST_F(DressCollectionTest, TheBookCountsWhatIsOwned) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("castleIllustrationView");
    step(0.5);
    EXPECT_EQ(text("textBMFontHave"), "4");
    EXPECT_EQ(text("textBMFontForever"), "2");
    EXPECT_EQ(text("Text_ownPoint"), "85");
    tap("btnlimited");
    EXPECT_TRUE(reads("Moon Temple"));
    EXPECT_FALSE(reads("Scarlet Fortress"));
    tap(beside("Dragon's Lair", "Button_items"));
    const std::vector<Args> pages = opened("castleDressInfo");
    // Stops the test here if no page was opened, since the next lines read pages[0].
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_EQ(pages[0][0], 8051025);
    EXPECT_EQ(pages[0][1].table().count(), 2) << "the pages are those of the tab";
    // This tab holds Moon Temple, 8051037, and Dragon's Lair, 8051025. The higher number comes
    // first, so the tapped castle is page 2.
    EXPECT_TRUE(opened().find("setPageIndex(2)") != std::string::npos) << opened();
  }
}

TEST_F(DressCollectionTest, ALookForEverIsWorthNoMoreThanItsDaysWere) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    playerGoods::gain(830018, 1);
    // The book is open before the item is used, so it has to follow the change by itself. The
    // looks for ever go from 2 to 3, but the points stay at 85, because the look already counted
    // while it was owned for days.
    open("castleIllustrationView");
    module<backpackCtrl>().reqUseItem(830018);
    step(0.5);
    EXPECT_EQ(text("textBMFontForever"), "3");
    EXPECT_EQ(text("Text_ownPoint"), "85") << edition;
  }
}

TEST_F(DressCollectionTest, TwoLengthsOfALookAreOneCastle) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    playerGoods::gain(830017, 1);  // a longer time of a look that is already owned
    module<backpackCtrl>().reqUseItem(830017, 1);
    // The figures below are the same as before the item was used. Without this check, an item that
    // did nothing would pass too.
    ASSERT_TRUE(dresses().ownDress(80510212));
    open("castleIllustrationView");
    step(0.5);
    EXPECT_EQ(text("textBMFontHave"), "4") << edition;
    EXPECT_EQ(text("Text_ownPoint"), "85") << edition;
  }
}

// The castle returns to the classic look when a temporary one has run out.
TEST_F(DressCollectionTest, TheClassicCastleIsMarkedWhileItIsWorn) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("castleIllustrationView");
    EXPECT_FALSE(beside("Classic Castle", "sprint_have").isShown());
    // The book stays open during the change, so the mark has to appear without opening the view
    // again.
    dresses().restoreAchiDress(DEFAULT_CASTLE);
    step(0.1);
    EXPECT_TRUE(beside("Classic Castle", "sprint_have").isShown());
    tap(beside("Classic Castle", "Button_items"));
    step(0.5);
    EXPECT_TRUE(beside("Classic Castle", "Text_useing").isShown());
    EXPECT_FALSE(beside("Classic Castle", "Button_use").isShown());
  }
}

TEST_F(DressCollectionTest, CastlesForEverBringRewards) {
  open("castleRewardInfo");
  step(0.5);
  const double owned = playerGoods::count(100104);
  // The order is carried out but its answer is lost. The wait for an answer lasts about 30
  // seconds, so after 31 the reward must have been given exactly once and must no longer be on
  // offer.
  replies({.isAnswerLost = true});
  tap(beside("Own 2 permanent castles", "Button_receive"));
  step(31);
  EXPECT_EQ(playerGoods::count(100104), owned + 1);
  // isShown is asked first, so that beside isn't sent to look for a button when none is left.
  EXPECT_FALSE(isShown("Button_receive") &&
               beside("Own 2 permanent castles", "Button_receive").isShown());
  EXPECT_FALSE(
      static_cast<Button&>(beside("Own 3 permanent castles", "Button_receive")).isEnabled());
  // y grows upwards, so the smaller y of the reward for 1 castle means that it stands below the
  // one for 8.
  EXPECT_LT(beside("Own 1 permanent castle", "Text_need").worldBox().y,
            beside("Own 8 permanent castles", "Text_need").worldBox().y)
      << "what was claimed stands last";
}

TEST_F(DressCollectionTest, ACastleThatComesLateCountsInTheOpenList) {
  open("castleRewardInfo");
  // This reference serves only for the check before the purchases. Afterwards the button is looked
  // up anew, since a list that was rebuilt would have left the reference dangling.
  auto& claim = static_cast<Button&>(beside("Own 3 permanent castles", "Button_receive"));
  EXPECT_FALSE(claim.isEnabled());
  playerGoods::gain(gIDDef::GOLD, 1e6);
  for (const Table::Entry& skin : dressltCtrl::getAllCastleDress()) {
    // A time of 0 asks for the look that lasts for ever. A skin that has none yields nothing and
    // is passed over, as is a look that is already owned.
    const Value forEver = dressltCtrl::getDreesIdByTimeAndId(Value(skin.key).num(), 0);
    if (!forEver.isNothing() && !dresses().ownDress(forEver))
      module<shopCtrl>().buyInDressShop(dressShopltCtrl::getShopId(forEver), 1, true);
  }
  step(0.1);
  EXPECT_TRUE(
      static_cast<Button&>(beside("Own 3 permanent castles", "Button_receive")).isEnabled());
}

TEST_F(DressCollectionTest, AnItemIsUsedBoughtOrLookedFor) {
  open("castleExchangeDressView", {8051020});  // two 7-day items are in the bag
  step(0.5);
  tap("Button_use");
  EXPECT_TRUE(reads("Use Emerald Court (7 days)?"));
  tap("OK");
  step(1);
  EXPECT_TRUE(dresses().ownDress(80510201));
  EXPECT_EQ(playerGoods::count(830013), 1);

  const double gold = playerGoods::count(1001);
  tap("30 d");
  tap("Button_buy");
  tap("Button_yes");
  step(1);
  EXPECT_EQ(playerGoods::count(1001), gold - 1372);
  EXPECT_EQ(dresses().getCurDressID("1"), 80510202);
  // The 7 days from the item are still running and 30 are bought, which makes 37, now under the
  // number of the 30-day look. The tolerance of 0.01 days is 864 seconds, ample for the steps in
  // between.
  EXPECT_NEAR(dresses().getRemainTimeOfDress(80510202) / 86400, 37, 0.01) << "after the week";
  EXPECT_EQ(text("Text_gold"), "1,372") << "the choice stays";
  tap("Button_close");

  open("castleExchangeDressView", {8051025});
  step(0.5);
  // Dragon's Lair isn't sold here, so the card offers the way to its source instead of a price.
  EXPECT_FALSE(isShown("Button_buy"));
  forget();
  tap("Button_source");
  EXPECT_EQ(opened(), "castleSourceView(8051025,830019)");
  tap("Button_close");
}

TEST_F(DressCollectionTest, APictureStaysOnItsOwnCard) {
  for (int look : {8052003, 8053002, 8057001}) {
    open("castleExchangeDressView", {look});
    EXPECT_FALSE(beside("7 d", "Sprite_dress")
                     .worldBox()
                     .intersects(beside("30 d", "Sprite_dress").worldBox()))
        << look;
  }
}

// A bought look is worn immediately; only looks that come as items can be given to others.
TEST_F(DressCollectionTest, NothingIsSoldAsAPresent) {
  // The first element names std::pair so that the type of the whole list can be deduced from it.
  for (auto [look, isPresent] : {std::pair{8053002, false}, {8053003, false}, {8053004, true}}) {
    open("castleExchangeDressView", {look});
    EXPECT_EQ(reads("Permanent, can be given"), isPresent) << look;
    // The view needs time to leave, or the next round could still read its text.
    tap("Button_close");
    step(0.5);
  }
}

TEST_F(DressCollectionTest, WhatWasOfferedFirstIsNewNoMoreAfterAnotherWasBought) {
  playerGoods::gain(830013, 1);
  open("castleExchangeDressView", {8051020});
  // 830013 is the 7-day item, which the view offers first. The player buys the 30-day look
  // instead, yet the mark of the first one has to be gone once the view has closed.
  EXPECT_TRUE(module<skinCtrl>().isNewByItemId(830013));
  tap("30 d");
  tap("Button_buy");
  tap("Button_yes");
  step(1);
  tap("Button_close");
  step(1);
  EXPECT_FALSE(module<skinCtrl>().isNewByItemId(830013));
}

TEST_F(DressCollectionTest, TheWaterOfLifeIsLookedForOnlyWhereItIs) {
  open("castleSourceView")->call("initLifeSpringData");
  EXPECT_FALSE(reads("Exchange shop"));
  forget();
  tap("Go");
  EXPECT_NE(opened().find("bagView"), std::string::npos) << opened();
}

TEST_F(DressCollectionTest, AReducedPriceIsThePriceThatIsAsked) {
  open("castleExchangeDressView", {8051010});
  step(0.5);
  tap("Permanent");
  EXPECT_EQ(text("Text_original"), "6,720");
  EXPECT_EQ(text("Text_gold"), "4,700");
  // Read before the 10,000 are added, so the sum at the end is gold + 10,000 - 4,700 = gold +
  // 5,300.
  const double gold = playerGoods::count(1001);
  playerGoods::gain(1001, 10000);
  tap("Button_buy");
  EXPECT_TRUE(reads("4,700"));
  tap("Button_yes");
  step(1);
  EXPECT_EQ(playerGoods::count(1001), gold + 5300);
}

TEST_F(DressCollectionTest, TheCardFollowsTheEndOfASale) {
  open("castleExchangeDressView", {8051010});
  step(0.5);
  tap("Permanent");
  EXPECT_EQ(text("Text_gold"), "4,700");
  // The clock jumps past the end of the sale while the card is open. The next step gives the card
  // time to notice and to show the full price.
  clock_.step(10 * 3600);
  step(1.5);
  EXPECT_EQ(text("Text_gold"), "6,720");
}

TEST_F(DressCollectionTest, ASaleThatEndsOverTheQuestionIsAskedForAnew) {
  open("castleExchangeDressView", {8051010});
  step(0.5);
  tap("Permanent");
  playerGoods::gain(1001, 10000);
  const double gold = playerGoods::count(1001);
  tap("Button_buy");
  clock_.step(10 * 3600);
  // The question named 4,700, which no longer holds. This first yes therefore takes no gold and
  // brings a new question with 6,720, and only the second yes pays.
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(playerGoods::count(1001), gold);
  EXPECT_TRUE(reads("6,720"));
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(playerGoods::count(1001), gold - 6720);
}
