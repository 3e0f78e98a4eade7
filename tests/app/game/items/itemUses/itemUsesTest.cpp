/*
 * Tests the dialogs in which items are combined, opened, exchanged, sold, given away or used on
 * others. A test sets the number of an item with have, opens the dialog, taps through it and
 * compares the counts that are left, so most expectations are small sums of what was put in and
 * what was used up. Three tools steer the surroundings: replies decides whether and when the
 * server answers, step lets the game run, and clock_.step moves the time of day, for sales and
 * maps that end. After a jump of the clock a step is needed, so that open screens can notice it.
 */
#include "app/common/device/utilFiles.h"
#include "app/common/panels/backKey.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/items/itemSingleView.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marches.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

class ItemUsesTest : public ClientTest {
 protected:
  static double count(int item) { return module<backpackCtrl>().getItemCount(item); }
  // Gains the difference, which is negative when the player has too many: with 3 in the bag and 1
  // wanted, it gains -2.
  static void have(int item, double wanted) { playerGoods::gain(item, wanted - count(item)); }
  // The item's cell in the list of presents, scrolled into view.
  Node& cellOf(int item) {
    // Scrolls from the top in steps of 200 and stops at the first offset where the item's button
    // lies inside the window. The list keeps that offset, so the cell can be tapped right away. A
    // later call may scroll the list again, so a cell should be used before the next one is looked
    // for.
    auto& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_items"));
    for (double y = 0; y < list.innerSize().height; y += 200) {
      list.setOffset({0, y});
      for (const Ref<Node>& child : list.holder().children()) {
        // The holder may have children of another kind, for which the view is null.
        auto* cell = child->view<itemSingleView>();
        if (cell && child->isVisible() && cell->tableItem()["itemData"]["id"] == item &&
            list.worldBox().contains(cell->btnItem->worldBox().corner()))
          return *cell->btnItem;
      }
    }
    // No offset showed the item. The caller gets the list itself, so a tap on the result chooses
    // no present.
    return list;
  }
};

TEST_F(ItemUsesTest, PartsCombineAsOftenAsAllOfThemSuffice) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    // One whole item takes 3 of 802621 and 2 of 802622. So 7 and 5 parts are enough for two, one
    // by the single button and one by Button_all, and 1 of each is left over.
    have(802621, 7);
    have(802622, 5);
    open("itemCompoundView", {802621});
    tap("Button_compound");
    step(1);
    EXPECT_EQ(count(802623), 1);
    tap("Button_all");
    step(1);
    EXPECT_EQ(count(802623), 2);
    EXPECT_EQ(count(802621), 1);
    EXPECT_EQ(count(802622), 1);
    tap("Button_all");
    EXPECT_TRUE(reads("You don't have enough parts."));
    step(1);
    EXPECT_EQ(count(802623), 2);
  }
}

TEST_F(ItemUsesTest, WhatOpensAChestIsUsedUpAndCanBeBought) {
  // Three chests but only two keys: opening all of them stops after two and leaves 1 chest and 0
  // keys. The same button then offers to buy a key, and turns back into "Open All" when there is
  // one.
  have(802631, 3);
  have(802632, 2);
  open("bagView");
  open("itemActivationView", {802631});
  EXPECT_EQ(text("Button_all"), "Open All");
  tap("Button_all");
  step(1);
  EXPECT_TRUE(reads("You got"));
  tap("OK");
  step(0.5);
  EXPECT_EQ(count(802631), 1);
  EXPECT_EQ(count(802632), 0);
  EXPECT_EQ(text("Button_all"), "Buy");
  tap("Button_all");
  step(0.5);
  tap("Button_Buy");
  step(1);
  EXPECT_EQ(count(802632), 1);
  EXPECT_EQ(text("Button_all"), "Open All");
  tap("Button_compound");
  step(1);
  EXPECT_EQ(count(802631), 0);
  EXPECT_FALSE(isShown("Button_compound"));
}

TEST_F(ItemUsesTest, APackGivesWhatWasChosen) {
  const double wood = playerCity().getResCount(gIDDef::WOOD);
  const double safe = playerCity().getSafeRes(gIDDef::WOOD);
  open("optionalPropsView", {Table{{"id", 802651}, {"count", 10}}});
  EXPECT_FALSE(static_cast<Button&>(node("Button_Confirm")).isEnabled());
  tap(beside("Protected Wood", "FLIP_Panel_bg"));
  // The count starts at 1, so three taps make 4 packs. They bring 20,000 wood, 5,000 each, and
  // leave 6 of the 10.
  for (int i = 0; i < 3; ++i) tap("Button_add");
  tap("Button_Confirm");
  step(0.5);
  EXPECT_EQ(playerCity().getResCount(gIDDef::WOOD), wood + 20000);
  EXPECT_EQ(playerCity().getSafeRes(gIDDef::WOOD), safe + 20000) << "no enemy can take it";
  EXPECT_EQ(count(802651), 6);

  // The dialog proposes enough packs for what is missing, but no more than the player has.
  for (auto [need, packs] : {std::pair{12000, "3"}, {900000, "6"}}) {
    open("optionalPropsView", {Table{{"id", 802651},
                                     {"count", 6},
                                     {"otherData", Table{{"needResCount", need},
                                                         {"curResId", gIDDef::FOOD},
                                                         {"ownResCount", 900000},
                                                         {"notEnough", true}}}}});
    EXPECT_TRUE(reads(std::string(packs) + " packs: you will have"));
  }
}

TEST_F(ItemUsesTest, TheSecondEditionTellsHowMuchAChoiceBrings) {
  begin({.edition = "zym"});
  open("optionalPropsView", {Table{{"id", 700103}, {"count", 3}}});
  tap(beside("150,000 Food x2", "FLIP_Panel_bg"));
  EXPECT_TRUE(reads("Food: 300K in all")) << "a choice is made one by one";
  // The amounts are those of one pack times the number of packs: 2 x 150,000 x 3 = 900K. The
  // number stays at 3 when another choice is tapped, so the speed-ups below come to 3 x 3 = 9.
  node("CCS_commonSlider_slider").as<commonSlider>().updateSlier(3);
  EXPECT_TRUE(reads("Food: 900K in all"));
  tap(beside("3-Hour Speed-Up x3", "FLIP_Panel_bg"));
  EXPECT_TRUE(reads("3-Hour Speed-Up: 9 in all"));
}

TEST_F(ItemUsesTest, TokensAreExchangedAndARefusalGivesNothing) {
  open("exchangeAwardView", {802641});
  tap(beside("/16", "Button_exchange"));
  EXPECT_TRUE(reads("You don't have enough: Fair Token"));
  tap(beside("/6", "Button_exchange"));
  step(0.5);
  tap("Button_add");
  tap("Button_add");  // 12 tokens are enough for two
  const double hours = count(200104);
  tap("Button_Buy");
  step(1);
  EXPECT_EQ(count(802641), 0);
  EXPECT_EQ(count(200104), hours + 2);
  // Dull, but not disabled: an exchange that is too dear can still be tapped, as the one for 16
  // was above, and then tells what is missing.
  EXPECT_FALSE(static_cast<Button&>(beside("/7", "Button_exchange")).isBright());
}

// These dialogs close immediately, so only a tip can tell the player that no answer came.
TEST_F(ItemUsesTest, OrdersWithoutAnAnswerAreTold) {
  for (auto [dialog, button] : {std::pair{"itemSingleUse", "Button_use"},
                                {"shopSingleBuy", "Button_Buy"},
                                {"optionalPropsView/needed", "Button_Confirm"}}) {
    // Starts afresh for each dialog, so that the tip from the round before can't be read in this
    // one.
    begin();
    open(dialog);
    step(0.5);
    replies({.isLost = true});
    tap(button);
    // The wait for an answer lasts 30 seconds, and the tip must be there just after it.
    step(30.5);
    EXPECT_TRUE(reads("No answer came.")) << dialog;
  }
}

TEST_F(ItemUsesTest, APlayerWhoHasASecondBuilderForEverNeitherUsesNorBuysContracts) {
  constexpr int kContract = 500501;
  have(kContract, 2);
  const vipCtrl& vip = module<vipCtrl>();
  // At level 8 a contract is used, which leaves 1 of the 2, and the shop still sells them. At
  // level 9 the second builder is there for good, so the count stays at 1 and the shop no longer
  // has the offer.
  for (auto [level, left] : {std::pair{8, 1}, {9, 1}}) {
    // Adds only the points that are missing between the current ones and the wanted level.
    playerGoods::gain(gIDDef::VIP_POINT,
                      vipLocalData::pointsOfLevel(level) - vip.getCurrentVipPoint());
    open("itemSingleUse", {Table{{"id", kContract}, {"count", 1}}});
    step(0.5);
    tap("Button_use");
    step(0.5);
    EXPECT_EQ(count(kContract), left);
    EXPECT_EQ(module<shopCtrl>().getShopItemByItemID(kContract).has_value(), level < 9);
  }
  EXPECT_TRUE(reads("You already have a second builder for good."));
  const double honour = playerGoods::count(gIDDef::ALLIANCE_HONOR);
  // This order and the one below go straight to the modules, past the screens. The refusal must
  // therefore sit there too, and neither honour nor gold may be spent.
  module<allianceStore>().reqAllianceStoreBuy(kContract, 1);
  EXPECT_EQ(playerGoods::count(gIDDef::ALLIANCE_HONOR), honour);
  constexpr int kOffer = 1000024;  // hidden now, but a list that was opened earlier still shows it
  const double gold = playerGoods::count(gIDDef::GOLD);
  module<shopCtrl>().reqBuyInItemShop(kOffer, 1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  EXPECT_EQ(count(kContract), 1);
}

TEST_F(ItemUsesTest, TheSalePutsWhatIsSoldOutLastAndClosesAtItsEnd) {
  open("bagShopView");
  tap("Button_sale");
  step(0.5);
  const double gold = playerGoods::count(gIDDef::GOLD);
  // Three shields at 140 each make 420 and use up the offer. The tap after the loop must not open
  // the purchase again.
  for (int i = 0; i < 3; ++i) {
    tap(beside("8-Hour Peace Shield", "Button_buy"));
    step(0.5);
    tap("Button_Buy");
    step(0.5);
  }
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 420);
  tap(beside("8-Hour Peace Shield", "Button_buy"));
  EXPECT_FALSE(isShown("Button_Buy"));
  // Looks the good up again at each call, because the list puts its cells in a new order when
  // something is sold out.
  auto place = [&](const char* good) { return beside(good, "Button_buy").worldBox().corner(); };
  EXPECT_EQ(place("15-Minute Speed-Up").x, place("10 Stamina").x);
  // y grows upwards, so the shield that is sold out stands below the others.
  EXPECT_LT(place("8-Hour Peace Shield").y, place("15-Minute Speed-Up").y);
  clock_.step(86400);
  step(1.1);
  EXPECT_FALSE(isShown("Top_Size_ScrollView_item"));
}

TEST_F(ItemUsesTest, AnOpenPurchaseClosesWhenItsSaleEnds) {
  open("discountShopView");
  tap(beside("10 Stamina", "Button_buy"));
  step(0.5);
  EXPECT_EQ(text("Text_needPay"), "17");
  clock_.step(86400);  // another sale has begun
  // The purchase must close by itself, or the player could still confirm a price from the sale
  // that is over.
  step(2);
  EXPECT_FALSE(isShown("Text_needPay"));
  open("discountShopView");
  for (const char* old : {"8-Hour Peace Shield", "15-Minute Speed-Up", "10 Stamina"})
    EXPECT_FALSE(reads(old)) << "new goods every day";
  EXPECT_TRUE(isShown("Button_buy"));
}

TEST_F(ItemUsesTest, TheEndOfASaleClosesWhatItLedTo) {
  for (const bool isInStore : {false, true}) {
    begin();
    // Takes all the gold away by gaining a negative amount, so that the purchase leads to the
    // offer to get more.
    playerGoods::gain(gIDDef::GOLD, -playerGoods::count(gIDDef::GOLD));
    open("discountShopView");
    tap(beside("10 Stamina", "Button_buy"));
    step(0.5);
    tap("Button_Buy");
    step(0.5);
    // In the second round the player has gone on into the gold store. The end of the sale must
    // then close that as well, not only the question.
    if (isInStore) tap("Get More");
    clock_.step(86400);
    step(2);
    EXPECT_FALSE(isShown("Top_Size_ScrollView_item"));
    EXPECT_FALSE(isShown("Text_needPay") || reads("Get More"));
    EXPECT_FALSE(reads("Handful of Gold"));
  }
}

TEST_F(ItemUsesTest, LettersBringPresentsToOthers) {
  have(501901, 2);
  have(100001, 5);
  auto isReady = [&] { return static_cast<Button&>(node("Button_use")).isEnabled(); };
  itemLogic::checkItemSpecial(501901, 1);
  step(0.5);
  tap(beside("Haruka", "Panel_touch"));
  step(0.5);
  EXPECT_FALSE(isReady());
  tapAt(cellOf(500101).worldBox().corner() + Point{40, 40});
  EXPECT_TRUE(reads("This can't be given away."));
  tap(cellOf(100001));
  auto& field = static_cast<TextField&>(node("TextField_count"));
  field.openKeyboard();
  // An emptied field with a typed 0 is a state that exists only while the keyboard is open.
  // Closing it puts a valid count in place of the 0, and the button works again.
  field.setText("");
  field.insert("0");
  EXPECT_FALSE(isReady());
  field.closeKeyboard();
  EXPECT_TRUE(isReady());
  // Each present takes one letter. With 2 letters the count stops at 2, though 5 of the item are
  // there, which leaves 0 letters and 3 items.
  for (int i = 0; i < 3; ++i) tap("Button_add");  // the count stops at the number of letters
  tap("Button_use");
  EXPECT_TRUE(reads("Give Haruka 2 × 1,000 Food?"));
  tap("OK");
  step(0.5);
  EXPECT_EQ(count(501901), 0);
  EXPECT_EQ(count(100001), 3);

  open("waxLetterView");
  tap(cellOf(100001));
  EXPECT_FALSE(isReady()) << "No letters are left.";
}

TEST_F(ItemUsesTest, NoLetterIsLostOnAPresentToOneself) {
  have(501901, 1);
  have(100001, 1);
  itemLogic::checkItemSpecial(501901, 1);
  step(0.5);
  // Aylin is the player's own name in this list. The server refuses the order, and neither the
  // letter nor the present may be gone.
  tap(beside("Aylin", "Panel_touch"));
  step(0.5);
  tap(cellOf(100001));
  tap("Button_use");
  tap("OK");
  step(0.5);
  EXPECT_TRUE(reads("That can't be done now."));
  EXPECT_EQ(count(501901), 1);
  EXPECT_EQ(count(100001), 1);
}

TEST_F(ItemUsesTest, TheTouchThatPutsTheKeyboardAwayChoosesNoOtherPresent) {
  have(501901, 3);
  for (const int present : {100001, 100002}) have(present, 5);
  open("waxLetterView");
  tap(cellOf(100001));
  auto& field = static_cast<TextField&>(node("TextField_count"));
  field.openKeyboard();
  field.setText("");
  field.insert("2");
  // This tap only closes the keyboard: the typed 2 stays, and so does the choice. The same tap a
  // second later chooses the other present, which sets the count back to 1.
  tap(cellOf(100002));
  EXPECT_EQ(field.text(), "2");
  step(1);
  tap(cellOf(100002));
  EXPECT_EQ(field.text(), "1");
}

TEST_F(ItemUsesTest, AHigherScreenShowsMorePresents) {
  double before = 0;
  for (const double height : {853, 1386}) {
    begin({.height = height});
    open("waxLetterView");
    const Rect window = node("Top_Size_Image_bg1").worldBox();
    // Compares the space below the window with the space above it. They may differ by 15 at most.
    EXPECT_NEAR(window.y, height - window.top(), 15) << "in the middle";
    const double shown = node("Top_Size_ScrollView_items").height();
    // std::exchange hands over the height of the round before and stores the new one, so the first
    // round compares with 0 and the second with the first.
    EXPECT_GT(shown, std::exchange(before, shown));
  }
}

TEST_F(ItemUsesTest, PranksHitAsManyPlayersAsThereArePumpkins) {
  have(802602, 2);
  open("halloweenSendView", {802602, Table{{"cityLevelLimit", 19}}});
  step(0.5);
  tap(beside("DonRamiro", "Panel_touch"));
  tap(beside("Haruka", "Panel_touch"));
  // Two pumpkins, two players chosen: the others lose their boxes, and a tap on one of them
  // changes nothing. Once Haruka is let go, the boxes come back.
  EXPECT_FALSE(beside("Der Müller", "Image_box").isShown());
  tap(beside("Der Müller", "Panel_touch"));
  tap(beside("Haruka", "Panel_touch"));
  EXPECT_TRUE(beside("Der Müller", "Image_box").isShown());
  EXPECT_FALSE(beside("رستم", "Image_box").isShown()) << "His castle is too low.";
  tap("Button_send");
  step(0.5);
  // Only DonRamiro was still chosen, so one of the two pumpkins is used.
  EXPECT_EQ(count(802602), 1);
  forget();
  step(21);
  EXPECT_EQ(opened(), "halloweenActionView(false,[\"DonRamiro\"],false,false,true)");
}

// A late answer to an earlier prank may use up pumpkins while the player chooses the next players.
TEST_F(ItemUsesTest, NoMorePlayersArePrankedThanPumpkinsAreLeft) {
  have(802602, 3);
  open("halloweenSendView");
  step(0.5);
  tap(beside("DonRamiro", "Panel_touch"));
  tap(beside("Haruka", "Panel_touch"));
  // Leaves 1 pumpkin for the 2 players already chosen. Sending must stay blocked until the player
  // has let one of them go, and the last pumpkin is then used for the other.
  have(802602, 1);
  step(0.1);
  EXPECT_FALSE(beside("Der Müller", "Image_box").isShown());
  EXPECT_FALSE(node("Button_send").isTouchEnabled());
  tap(beside("Haruka", "Panel_touch"));
  tap("Button_send");
  step(0.5);
  EXPECT_EQ(count(802602), 0);
}

TEST_F(ItemUsesTest, ABoxOpensWhileTheOneBeforeCloses) {
  Handle<View> before = open("clowBoxView");
  open("clowBoxView");
  step(0.1);
  // The first box closes after the second has opened. Its closing must not take the second one or
  // its text along.
  static_cast<basePanel&>(*before).closePanel();
  step(2);
  EXPECT_TRUE(reads("nothing in the box but me"));
}

TEST_F(ItemUsesTest, TheClownStaysUntilTheTap) {
  for (auto [seconds, isKey] : {std::pair{0.2, false}, {0.2, true}, {5.0, false}, {5.0, true}}) {
    Handle<View> clown = open("clowBoxView");
    step(seconds);
    EXPECT_TRUE(clown->node().isOnStage());
    isKey ? pressBackKey() : tap(clown->node());
    step(0.5);
    EXPECT_FALSE(clown->node().isOnStage()) << seconds;
    // An early tap comes before the text has been shown, so the text appears after it. After 5
    // seconds it isn't shown again.
    EXPECT_EQ(reads("nothing in the box but me"), seconds < 1) << "who taps early reads it too";
    // Gives the text time to vanish, so that the next round doesn't read the one from this round.
    step(5);
  }
}

TEST_F(ItemUsesTest, ANewSearchForPlayersTakesTheLastOnesPlace) {
  have(802602, 2);
  open("halloweenSendView", {802602, Table{{"cityLevelLimit", 17}}});
  step(0.5);
  // The answer to the first search may arrive last.
  for (auto [name, seconds] : {std::pair{"DonR", 0.8}, {"Haru", 0.1}}) {
    replies({.seconds = seconds});
    static_cast<TextField&>(node("TextField_search")).setText(name);
    tap("Button_search");
  }
  // One second is longer than both delays, so the answer for "DonR" has come by now, after the one
  // for "Haru", and must have been passed over.
  step(1);
  EXPECT_TRUE(reads("Haruka"));
  EXPECT_FALSE(reads("DonRamiro"));
}

TEST_F(ItemUsesTest, ASearchThatFailedDoesntSayThatNobodyBearsTheName) {
  open("searchInKingdomView");
  for (const bool isAnswered : {true, false}) {
    // The first search is answered with an empty list and shows the text. The second is refused,
    // and the text from the first must be gone as well, since nothing is known about "Haru".
    if (!isAnswered) replies({.refusal = gErrDef::Err_SERVICE_EXCEPTION});
    static_cast<TextField&>(node("TextField_search")).setText(isAnswered ? "Nobody" : "Haru");
    tap("Button_search");
    step(0.5);
    EXPECT_EQ(reads("Nobody has that name."), isAnswered);
  }
}

// The player has no alliance, or leads an alliance without other members. So the list is empty even
// before a search.
TEST_F(ItemUsesTest, AnEmptyListReadsThatNobodyHasTheNameOnlyAfterASearch) {
  have(802602, 2);
  auto& world = module<realmWorld>();
  for (const bool isLeader : {false, true}) {
    world.leave(world.own());
    if (isLeader) world.found(Table{{"allianceName", "Lonely"}}, world.own());
    for (const char* screen : {"halloweenSendView", "searchInKingdomView"}) {
      open(screen);
      step(0.5);
      EXPECT_FALSE(reads("Nobody has that name.")) << screen;
      static_cast<TextField&>(node("TextField_search")).setText("Zzzz");
      tap("Button_search");
      step(0.5);
      EXPECT_TRUE(reads("Nobody has that name.")) << screen;
    }
  }
}

TEST_F(ItemUsesTest, TheUseOfAnotherItemLeavesTheChoiceOpen) {
  open("optionalPropsView", {Table{{"id", 802651}, {"count", 10}}});
  // The message names item 802602, while the dialog is about 802651. A dialog that closed at every
  // such message would lose the player's choice.
  VornDSendMessage("MESSAGE_ITEM_UES_FROM_BAG_BACK", {{"id", 802602}, {"count", 1}});
  step(0.5);
  EXPECT_TRUE(isShown("Button_Confirm"));
}

TEST_F(ItemUsesTest, TheFirstTreasureMapIsAskedForUntilItComes) {
  replies({.isLost = true});
  open("treasureMapView", {802611});
  step(31);
  EXPECT_FALSE(isShown("Button_FLIP_right"));
  EXPECT_FALSE(isShown("sprite_myCity")) << "on top of a treasure that nobody knows";
  replies({});
  // Nothing is tapped in between: the view asks again by itself, and the wait is long enough for
  // that next attempt to be answered.
  step(35);
  EXPECT_EQ(text("Text_page"), "1/3");
  EXPECT_TRUE(isShown("sprite_myCity"));
}

TEST_F(ItemUsesTest, TreasureMapsAreAskedForTenAtATime) {
  have(802611, 12);
  open("treasureMapView", {802611});
  step(0.5);
  EXPECT_EQ(text("Text_page"), "1/12");
  // The first answer brought maps 1 to 10, so nine turns to page 10 need no new one. The turn to
  // page 11 does.
  for (int i = 0; i < 9; ++i) {
    tap("Button_FLIP_right");
    step(0.2);
  }
  for (const ReplyWay& way :
       {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH}, ReplyWay{.isLost = true}}) {
    replies(way);
    tap("Button_FLIP_right");
    step(31);
    // Whether the order was refused or lost, the page may advance only when its map has arrived.
    EXPECT_EQ(text("Text_page"), "10/12") << "no page is skipped";
  }
  replies({});
  tap("Button_FLIP_right");
  step(0.2);
  EXPECT_EQ(text("Text_page"), "11/12");
  const std::string place = text("Button_Go");
  tap("Button_refreshPos");
  step(0.5);
  EXPECT_NE(text("Button_Go"), place);
  EXPECT_FALSE(static_cast<Button&>(node("Button_refreshPos")).isEnabled());
  clock_.step(3600);
  step(2.5);
  // Two answers came in all, for maps 1 to 10 and for 11 and 12. Neither the failed attempts nor
  // the hour that has passed add another.
  EXPECT_EQ(sent("MESSAGE_ITEM_TREASUREMAP_INFO_BACK").size(), 2u);
  // Two of the maps expire.
  clock_.step(33 * 3600);
  step(1);
  open("treasureMapView", {802611});
  step(0.5);
  EXPECT_EQ(text("Text_page"), "1/10");
}

TEST_F(ItemUsesTest, SoldiersWhoSetOutInTimeStillDigTheTreasureUp) {
  // In the first round the map outlasts the arrival by 5 seconds. In the second it expires 5
  // seconds before it, while the soldiers are on their way, and the treasure must still be theirs.
  for (const double left : {15, 5}) {  // the army arrives after ten seconds
    const double gold = playerGoods::count(gIDDef::GOLD), now = serviceFunctions::systemTime();
    Table map = records("treasureMap")["maps"][1].table();
    // The table is shared with the records, so this changes the end of the player's own map.
    map.set("endTime", now + left);
    marches::add(Table{{"queueType", gMapMoveLineServerType::moveLineTypeDigTreasure},
                       {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                       {"statusEndTime", now + 10},
                       {"moveTime", 10}},
                 ownUid(), {map["x"].integer(), map["y"].integer()});
    step(90);
    // The gold depends on the quality of the map: quality 3, for instance, would bring 60.
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 20 * map["quality"].num()) << left;
  }
}
