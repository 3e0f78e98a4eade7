/*
 * Buys in the alliance's shop as a member, stocks it as an officer, and checks goods, stock and
 * texts afterwards. A member pays with his honour and the alliance with its score; both are read
 * through playerGoods, while the stock comes from the store module. buy() opens the purchase of an
 * item and confirm() carries it out, so they go in this order, with taps on Button_add between
 * them to raise the count. Jumps of the clock bring about daily limits, ends of offers and
 * donations by others.
 */
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/game/alliance/allianceShop/allianceShopView.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/base/records.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

class AllianceShopViewTest : public ClientTest {
 protected:
  void buy(std::string_view item) {
    tap(beside(item, "Button_buy"));
    step(0.3);
  }
  void confirm() {
    tap("Button_Buy");
    step(0.3);
  }
  void setRank(int rank) { module<memberMgr>().getOwnMember().minfo().rank(rank); }
  // Gives 0 for an item that isn't listed as well as for one that is sold out, so a test that must
  // tell them apart also has to look at the screen. A listed item must have a count, which is
  // dereferenced unchecked.
  double stockOf(int itemID) {
    for (const StoreGood& good : module<allianceStore>().getItemList())
      if (good.itemID() == itemID) return *good.itemCount();
    return 0;
  }
};

TEST_F(AllianceShopViewTest, AMemberBuysWithHonour) {
  open("allianceShopView");
  step(0.2);
  const double honour = playerGoods::count(gIDDef::ALLIANCE_HONOR),
               owned = playerGoods::count(200105);
  buy("3-Hour Speed-Up");
  // Raises the count from 1 to 2, which costs 2 * 1500 = 3000 honour.
  tap("Button_add");
  confirm();
  EXPECT_EQ(playerGoods::count(200105), owned + 2);
  EXPECT_EQ(playerGoods::count(gIDDef::ALLIANCE_HONOR), honour - 3000);
  EXPECT_EQ(stockOf(200105), 10);
  EXPECT_TRUE(reads("In stock: 10"));

  playerGoods::pay(gIDDef::ALLIANCE_HONOR, playerGoods::count(gIDDef::ALLIANCE_HONOR));
  module<allianceStore>().reqAllianceStoreData();
  step(0.2);
  VornDSendMessage("MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE");
  buy("3-Hour Speed-Up");
  EXPECT_TRUE(reads("You don't have enough honour"));
}

// A tap on "Buy" also closes the keyboard, which raises a count of 0 to 1, but only once the finger
// is lifted.
TEST_F(AllianceShopViewTest, APlayerWhoWritesACountOfZeroBuysNothing) {
  open("allianceShopView");
  step(0.2);
  const double owned = playerGoods::count(200105);
  auto writeNone = [this] {
    auto& count = static_cast<TextField&>(node("TextField_count"));
    count.openKeyboard();
    count.setText("");
    count.insert("0");
    EXPECT_EQ(text("Text_needPay"), "0");
  };
  buy("3-Hour Speed-Up");
  writeNone();
  confirm();
  EXPECT_EQ(playerGoods::count(200105), owned);
  EXPECT_FALSE(reads("No more can be had today."));

  // This time a tap away from the button closes the keyboard, and the count's rise from 0 to 1 can
  // be seen with its price.
  writeNone();
  tap("Text_des");
  step(0.1);
  EXPECT_EQ(text("TextField_count"), "1");
  EXPECT_EQ(text("Text_needPay"), "1,500");
}

TEST_F(AllianceShopViewTest, HonourThatADonationEarnsIsSpentAtOnce) {
  // Leaves 1499 honour, one less than the item costs, so whatever the donation earns is enough.
  playerGoods::pay(gIDDef::ALLIANCE_HONOR, playerGoods::count(gIDDef::ALLIANCE_HONOR) - 1499);
  open("allianceShopView");
  step(0.2);
  const double owned = playerGoods::count(200105);
  buy("3-Hour Speed-Up");
  EXPECT_TRUE(reads("You don't have enough honour"));
  tap("Button_yes");
  step(0.5);
  module<allianceScience>().reqDonateSci(32006, gAScienceDonateNewType::Resource);
  step(0.5);
  tap("Button_close");
  step(0.5);
  buy("3-Hour Speed-Up");
  confirm();
  EXPECT_EQ(playerGoods::count(200105), owned + 1);
}

TEST_F(AllianceShopViewTest, AGoodThatIsShownAnewHasItsWorthOnce) {
  open("allianceShopView");
  step(0.2);
  const std::size_t parts = node("Image_item").children().size();
  module<allianceStore>().reqAllianceStoreData();
  step(0.2);
  // Fresh data fills the same item again; parts that were added without removing the old ones
  // would raise this number.
  EXPECT_EQ(node("Image_item").children().size(), parts);
}

TEST_F(AllianceShopViewTest, WhatIsSoldOutStaysAtTheEndWhileTheShopIsOpen) {
  open("allianceShopView");
  step(0.2);
  buy("8-Hour Peace Shield");
  // Two pieces empty the stock. The item must keep its place as sold out until the shop is opened
  // anew.
  tap("Button_add");
  confirm();
  EXPECT_EQ(stockOf(300201), 0);
  EXPECT_TRUE(reads("Sold out"));
  open("allianceShopView");
  step(0.2);
  EXPECT_FALSE(reads("Sold out"));
}

TEST_F(AllianceShopViewTest, APlayerWhoHasReachedTheDailyLimitIsToldSo) {
  open("allianceShopView");
  step(0.2);
  // The first round uses up the day's only purchase. The second offers 0 and is refused on
  // confirming, so the stock falls just once, from 3 to 2.
  for (const char* left : {"You can buy <font color=\"#ffe27a\" >1</font> more",
                           "You can buy <font color=\"#ffe27a\" >0</font> more"}) {
    buy("Alliance Relocation");
    EXPECT_TRUE(reads(left));
    confirm();
  }
  EXPECT_TRUE(reads("No more can be had today."));
  EXPECT_EQ(stockOf(300103), 2);
  // Jumps to the end of the day, when the limit starts afresh.
  clock_.step(VornDTodayLeftSeconds());
  step(1.2);
  buy("Alliance Relocation");
  EXPECT_TRUE(reads(">1</font> more")) << "that was yesterday";
}

// The answer to the first purchase comes while the second is being chosen.
TEST_F(AllianceShopViewTest, APlayerWhoBuysTwiceIsOfferedWhatIsLeft) {
  playerGoods::pay(gIDDef::ALLIANCE_HONOR, playerGoods::count(gIDDef::ALLIANCE_HONOR) - 7500);
  open("allianceShopView");
  step(0.2);
  const double owned = playerGoods::count(200105);
  replies({.seconds = 2});
  buy("3-Hour Speed-Up");
  for (int i = 0; i < 2; ++i) tap("Button_add");
  confirm();
  buy("3-Hour Speed-Up");
  // Five pieces cost 7,500 honour, which the player still seems to have while the first three are
  // unanswered. The answer takes 4,500 away and the rest pays for only two, so the count must fall
  // from 5 to 2. Together 3 + 2 = 5 pieces are bought.
  for (int i = 0; i < 4; ++i) tap("Button_add");
  EXPECT_EQ(text("TextField_count"), "5");
  step(2);
  EXPECT_EQ(text("TextField_count"), "2") << "honour for more is spent";
  confirm();
  step(2);
  EXPECT_EQ(playerGoods::count(200105), owned + 5);

  playerGoods::gain(gIDDef::ALLIANCE_HONOR, 20000);
  step(0.2);
  buy("8-Hour Peace Shield");
  tap("Button_add");
  confirm();
  buy("8-Hour Peace Shield");
  // The answer to the first purchase takes the last two pieces while the second is being chosen,
  // so there is nothing left to offer.
  step(2);
  EXPECT_FALSE(isShown("Button_Buy")) << "those were the last";
}

TEST_F(AllianceShopViewTest, OfficersConfirmOnceADayWhatTheAlliancePays) {
  setRank(gAllianceRank::R3);
  open("allianceShopView");
  step(0.2);
  tap("Button_list");
  step(0.2);
  buy("50 Stamina");
  EXPECT_TRUE(reads("Only officers of rank 4"));

  // The rank changes while the shop is open, and the next tap must already go by the new one.
  setRank(gAllianceRank::R4);
  const double score = playerGoods::count(gIDDef::ALLIANCE_SCORE);
  buy("50 Stamina");
  confirm();
  EXPECT_EQ(stockOf(300402), 0) << "it is asked first";
  tap("OK");
  step(0.3);
  EXPECT_EQ(stockOf(300402), 1);
  EXPECT_EQ(playerGoods::count(gIDDef::ALLIANCE_SCORE), score - 600);
  // The box that turns the question off for today wasn't ticked, so the next purchase asks again.
  buy("50 Stamina");
  confirm();
  tap("Cancel");
  step(0.3);
  EXPECT_EQ(stockOf(300402), 1);
}

TEST_F(AllianceShopViewTest, OfficersMayBeSparedTheQuestionForTheDay) {
  setRank(gAllianceRank::R4);
  open("allianceShopView");
  step(0.2);
  tap("Button_list");
  step(0.2);
  buy("3-Hour Speed-Up");
  confirm();
  tap("CheckBox_noMoreTip");
  tap("OK");
  step(0.3);
  buy("3-Hour Speed-Up");
  confirm();
  // Both purchases went through, the second without a question: the shop starts with 12 pieces,
  // and each adds one.
  EXPECT_EQ(stockOf(200105), 14);

  // A jump of 24 hours reaches the next day at any time of day. The third purchase then waits for
  // an answer, so the stock stays at 14.
  clock_.step(86400);
  step(0.2);
  buy("3-Hour Speed-Up");
  confirm();
  EXPECT_EQ(stockOf(200105), 14) << "a new day asks again";
}

TEST_F(AllianceShopViewTest, TheLogTellsWhatWentBackByItself) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("allianceShopLogView", {gIDDef::ALLIANCE_HONOR});
    step(0.2);
    EXPECT_TRUE(reads("Corvin bought 5 × Common War Badge"));
    EXPECT_TRUE(reads("2 h ago"));
    // Only the first edition's log tells of goods that went back. The string_view makes this a
    // comparison of the text and not of two pointers.
    EXPECT_EQ(reads("4 × 50 Stamina went back"), edition == std::string_view("kest"));
  }
}

TEST_F(AllianceShopViewTest, NobodyShopsFarFromHome) {
  records("lordInfo").set("battleGround", gPlayerBattleGround::REMAINS);
  openPanel("allianceShopView");
  step(0.2);
  EXPECT_FALSE(isShown("Button_log"));
}

TEST_F(AllianceShopViewTest, LimitedGoodsGoBackWhenTheirOfferEnds) {
  constexpr double kDonations = 100;  // the most that members donate meanwhile
  step(1);
  double end = 0;
  // Looks for the latest end, so that after it every limited offer is over.
  for (const StoreGood& good : module<allianceStore>().getItemList())
    end = std::max(end, good.table["timeinfo"]["endtime"].num());
  // Stops a minute before the end to read the score while the goods are still in stock. The jump
  // of 120 s below then passes the end by about a minute.
  clock_.step(end - serviceFunctions::systemTime() - 60);
  step(1);
  const double score = playerGoods::count(gIDDef::ALLIANCE_SCORE);
  clock_.step(120);
  step(1);
  open("allianceShopView");
  step(0.2);
  EXPECT_FALSE(reads("Alliance Relocation"));
  // Three pieces at 7500 each bring back 22500; the tolerance covers what members donate during
  // those two minutes.
  EXPECT_NEAR(playerGoods::count(gIDDef::ALLIANCE_SCORE), score + 3 * 7500, kDonations);
  open("allianceShopLogView", {gIDDef::ALLIANCE_HONOR});
  step(0.2);
  // The entry must carry the time when the offer ended, although the shop was opened later.
  EXPECT_TRUE(reads("1 min ago")) << "not when he looked again";
}

TEST_F(AllianceShopViewTest, OfficersStockTheShopOfWhoeverMayNot) {
  module<allianceMgr>().reqQuitAlliance();
  // This alliance's score is too low to pay for "Alliance Relocation", but its shop must sell the
  // item all the same.
  module<allianceMgr>().reqJoinAlliance(3239);
  step(1.2);
  open("allianceShopView");
  step(0.2);
  const double owned = playerGoods::count(200105);
  buy("3-Hour Speed-Up");
  confirm();
  EXPECT_EQ(playerGoods::count(200105), owned + 1) << "honour that was earned elsewhere";
  EXPECT_TRUE(reads("Alliance Relocation")) << "where who has joined is sent for it";
  const double score = playerGoods::count(gIDDef::ALLIANCE_SCORE);
  clock_.step(40 * 3600);
  step(1.2);
  // A single piece paid back would add 7500, so a rise below 5000 leaves room for donations but
  // for no refund.
  EXPECT_LT(playerGoods::count(gIDDef::ALLIANCE_SCORE), score + 5000)
      << "what cost nothing brings nothing back";
  for (int day = 1; day <= 5; ++day) {
    clock_.step(86400);
    step(1.2);
    open("allianceShopView");
    step(0.2);
    EXPECT_TRUE(reads("Alliance Relocation")) << "he is sent for it on any day";
  }
}

TEST_F(AllianceShopViewTest, TheScoreGrowsWithTheDonationsOfAllMembers) {
  open("allianceShopView");
  step(0.2);
  tap("Stock up");
  const double before = playerGoods::count(gIDDef::ALLIANCE_SCORE);
  // Nobody acts on the screen during this hour, so the growth comes from other members' donations.
  // The shop stays open and must show the new score by itself.
  clock_.step(3600);
  step(1.1);
  const double score = playerGoods::count(gIDDef::ALLIANCE_SCORE);
  EXPECT_GT(score, before);
  EXPECT_TRUE(reads(thousandsText(score)));
}
