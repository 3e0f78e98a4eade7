#include <algorithm>
#include <functional>
#include <set>

#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/salesRoomDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/records.h"
#include "app/state/items/playerGoods.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

class TradeBoardTest : public ClientTest {
 protected:
  double gold() { return playerGoods::count(gIDDef::GOLD); }
  void write(std::string_view item, std::string_view amount) {
    auto& field = static_cast<TextField&>(beside(item, "TextField_price"));
    field.openKeyboard();
    field.setText(amount);
    field.closeKeyboard();
  }
  std::string written(std::string_view item) {
    return static_cast<TextField&>(beside(item, "TextField_price")).text();
  }
  ScrollView& pullNextPage() {
    auto& list = dynamic_cast<ScrollView&>(node("ScrollView_list"));
    list.jumpToBottom();
    drag(list, {0, 200});
    step(1);
    return list;
  }
};

TEST_F(TradeBoardTest, BidsArePaidAndTopped) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("tradeBoardView");
    step(0.5);
    for (auto [amount, read] : {std::pair{"0", ""},
                                {"no", ""},
                                {"12a34", "12"},
                                {"000700", "700"},
                                {"1,500", "1500"},
                                {"499", "499"}}) {
      write("3-Hour Speed-Up", amount);
      EXPECT_EQ(written("3-Hour Speed-Up"), read);
    }
    const double before = gold();
    tap(beside("Science Badge", "Button_buy"));
    tap("Button_yes");
    step(1);
    EXPECT_EQ(gold(), before - 100);
    EXPECT_EQ(text(beside("Science Badge", "Text_cur")), "100");
    playerGoods::gain(gIDDef::GOLD, 100);
    tap(beside("3-Hour Speed-Up", "Button_buy"));
    EXPECT_TRUE(reads("Your bid is too low."));
    write("3-Hour Speed-Up", "");
    tap(beside("3-Hour Speed-Up", "Button_buy"));
    EXPECT_TRUE(reads("Bid 500 gold for 3-Hour Speed-Upx2?"));
    tap("Button_yes");
    step(1);
    EXPECT_EQ(gold(), before - 500);
    EXPECT_TRUE(beside("3-Hour Speed-Up", "Text_ownTop").isShown());
    tap(beside("3-Hour Speed-Up", "Button_buy"));
    EXPECT_TRUE(reads("Nobody has outbid you yet."));
    EXPECT_EQ(gold(), before - 500);
  }
}

TEST_F(TradeBoardTest, TheHourglassFollowsItsCaptionFromRightToLeft) {
  for (const char* language : {"ar", "fa"}) {
    begin({.edition = "zym", .language = language});
    open("tradeBoardView");
    step(0.5);
    Node& line = node("Text_timeTitle");
    ASSERT_EQ(line.children().size(), 1u);
    ASSERT_EQ(line.children()[0]->children().size(), 1u);
    EXPECT_LT(line.children()[0]->children()[0]->x(), line.width() - 50) << language;
  }
}

TEST_F(TradeBoardTest, ReturnedGoldIsCollectedOnce) {
  open("tradeBoardMoneyView");
  step(0.5);
  const double before = gold();
  tap(beside("420", "Button_gain"));
  step(0.5);
  EXPECT_EQ(gold(), before + 420);
  EXPECT_FALSE(reads("420"));
  tap("Button_all");
  step(0.5);
  EXPECT_EQ(gold(), before + 5760);
  EXPECT_FALSE(isShown("Button_all"));
  EXPECT_TRUE(reads("Nothing here yet"));
}

TEST_F(TradeBoardTest, ReturnedGoldComesPageByPage) {
  open("tradeBoardMoneyView");
  step(0.5);
  EXPECT_FALSE(reads("1,190"));
  pullNextPage().jumpToBottom();
  step(0.1);
  EXPECT_TRUE(reads("1,190"));
}

TEST_F(TradeBoardTest, APlayerWhoClaimsSalesOneByOneGetsAllTheGold) {
  open("tradeBoardMoneyView");
  step(0.5);
  const double before = gold();
  for (int i = 0; i < 20 && reads("Claim"); ++i) {
    tap("Claim");
    step(0.5);
  }
  EXPECT_EQ(gold(), before + 5760);
}

TEST_F(TradeBoardTest, TheAuctionRestsAndBeginsAnew) {
  Handle<View> board = open("tradeBoardView/waiting");
  step(0.5);
  EXPECT_FALSE(reads("3-Hour Speed-Up"));
  EXPECT_TRUE(reads("Begins in"));
  clock_.step(4 * 3600 - 5);
  step(6);
  EXPECT_TRUE(reads("Ends in"));
  module<activityShowCtrl>().setState(gActivityTimeActivityID::SALESROOM_ACTIVITY,
                                      gActivityState::CLOSE);
  step(0.5);
  EXPECT_FALSE(board->isOnStage());
}

TEST_F(TradeBoardTest, TheMarketOpensWithAllItsGoods) {
  const auto isOpen = [] {
    return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::SALESROOM_ACTIVITY);
  };
  for (const bool waitsFor : {false, true})
    for (int hours = 0; hours < 200 && isOpen() != waitsFor; ++hours) {
      clock_.step(3600);
      step(1);
    }
  ASSERT_TRUE(isOpen());
  EXPECT_GT(module<salesRoomAgCtrl>().getAllItemsInfo().size(), 5);
  clock_.step(15 * 3600);
  step(1);
  EXPECT_FALSE(module<salesRoomAgCtrl>().getAllItemsInfo().table.isEmpty()) << "all day long";
  const auto market =
      module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::SALESROOM_ACTIVITY);
  clock_.step(market->getRemainTime() - 3600);
  step(1);
  open("tradeBoardView");
  step(0.5);
  EXPECT_TRUE(reads("Ends in 00:59:5")) << "no other auction follows";
}

TEST_F(TradeBoardTest, NobodyIsAskedForABidOnceTheAuctionIsOver) {
  for (bool isLast : {false, true}) {
    module<salesRoomAgCtrl>().setStatus(gSalesRoomStatus::WILL_END_STATUS);
    open("tradeBoardView");
    step(0.5);
    tap(beside("3-Hour Speed-Up", "Button_buy"));
    ASSERT_TRUE(isShown("Button_yes"));
    if (isLast) {
      module<activityShowCtrl>().setState(gActivityTimeActivityID::SALESROOM_ACTIVITY,
                                          gActivityState::CLOSE);
    } else {
      module<salesRoomAgCtrl>().setStatus(gSalesRoomStatus::WILL_BEGIN_STATUS);
      VornDSendMessage("MESSAGE_MARKET_TRADEBOARDRETURN");
    }
    step(0.5);
    EXPECT_FALSE(isShown("Button_yes")) << isLast;
  }
}

TEST_F(TradeBoardTest, TheLastAuctionEndsWhenItSays) {
  Handle<View> board = open("tradeBoardView");
  step(0.5);
  const auto closing =
      module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::SALESROOM_ACTIVITY);
  clock_.step(closing->getRemainTime() - 3 * 3600);
  step(2);
  EXPECT_TRUE(reads("Ends in 02:59:5"));
  const double back = module<salesRoomAgCtrl>().getNotReceiveGold(), before = gold();
  ASSERT_GT(back, 0);
  tap("Button_gain");
  step(0.5);
  ASSERT_TRUE(reads("Claim"));
  clock_.step(3 * 3600);
  step(2);
  EXPECT_FALSE(board->isOnStage());
  EXPECT_GE(gold(), before + back) << "he couldn't collect it for days";
  EXPECT_EQ(module<salesRoomAgCtrl>().getNotReceiveGold(), 0);
  EXPECT_FALSE(reads("Claim")) << "he has it";
  open("mailView");
  step(0.5);
  tap("Auction");
  step(0.5);
  EXPECT_TRUE(reads("The gold from your beaten bids has come back."))
      << "nothing else tells where it comes from";
}

// If an offer outlived its auction, its row would go on counting down although nobody could bid.
TEST_F(TradeBoardTest, NoOfferOutlivesItsAuction) {
  salesRoomAgCtrl& auction = module<salesRoomAgCtrl>();
  open("tradeBoardView");
  step(0.5);
  const double owned = playerGoods::count(700102);
  auction.sendAddPlusMsg(6006, 300);       // bids more than the item is worth to others
  for (double hours : {0.0, 31.0, 9.0}) {  // hours between the looks at the board
    clock_.step(hours * 3600);
    step(2);
    ASSERT_FALSE(auction.getAllItemsInfo().table.isEmpty());
    for (const AuctionOffer& offer : auction.getAllItemsInfo())
      EXPECT_LE(offer.endTime(), auction.getTimeAndStatus().time) << offer.shopID();
  }
  EXPECT_EQ(playerGoods::count(700102), owned + 2) << "it went to him when the first one ended";
}

TEST_F(TradeBoardTest, AnAuctionThatEndsGoesToTheHighestBidderAtOnce) {
  open("tradeBoardView");
  step(0.5);
  const double owned = playerGoods::count(301103);
  module<salesRoomAgCtrl>().sendAddPlusMsg(6003, 155);  // ends in 47 minutes; nobody bids more
  step(0.5);
  EXPECT_TRUE(reads("155"));
  clock_.step(47 * 60);
  step(2);
  EXPECT_EQ(playerGoods::count(301103), owned + 3);
  EXPECT_FALSE(reads("155"));
}

TEST_F(TradeBoardTest, APlayerWhoWasAwayReadsWhenAnAuctionWasWon) {
  module<salesRoomAgCtrl>().sendAddPlusMsg(6003, 155);
  clock_.step(5 * 3600);
  step(1.2);
  open("tradeBoardRecordsView");
  step(0.5);
  EXPECT_TRUE(reads("Science Badgex3 is yours. 4 h ago"));
  const std::vector<Value> log = records("salesRoom")["log"].table().values();
  EXPECT_TRUE(std::ranges::is_sorted(log, std::ranges::greater(),
                                     [](const Value& record) { return record["time"].num(); }));
}

TEST_F(TradeBoardTest, OthersTopALowBidAndItsGoldComesBack) {
  salesRoomAgCtrl& auction = module<salesRoomAgCtrl>();
  open("tradeBoardView");
  step(0.5);
  tap("Button_gain");
  step(0.5);
  tap("Button_all");
  step(0.5);
  auction.sendAddPlusMsg(6005, 2700);
  for (int quarter = 0; quarter < 40 && auction.getNotReceiveGold() < 2700; ++quarter) {
    clock_.step(900);
    step(1.2);
  }
  EXPECT_FALSE(reads("Nothing here yet"));
  EXPECT_TRUE(reads("Somebody bid more for 24-Hour Speed-Upx1."));
  open("tradeBoardRecordsView");
  step(0.5);
  EXPECT_TRUE(reads("Your bid of 2,700 gold for 24-Hour Speed-Upx1 was beaten."));
}

TEST_F(TradeBoardTest, ALowBidIsToppedAlsoIfTheMarketClosesWhileThePlayerIsAway) {
  constexpr int kSpeedUp = 200107;
  module<salesRoomAgCtrl>().sendAddPlusMsg(6005, 2700);
  clock_.step(3 * 86400);
  step(2);
  ASSERT_FALSE(
      module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::SALESROOM_ACTIVITY));
  EXPECT_TRUE(std::ranges::any_of(records("salesRoom")["log"].table().values(), [](const Value& r) {
    return r["item"] == kSpeedUp && r["myGold"] == 2700;
  }));
}

TEST_F(TradeBoardTest, ABidInBetweenRepeatsNoRecord) {
  open("tradeBoardRecordsView");
  step(0.5);
  module<salesRoomAgCtrl>().sendAddPlusMsg(6006, 160);
  step(0.5);
  EXPECT_TRUE(reads("0 s ago")) << "the open list has it";
  pullNextPage().jumpToTop();
  step(0.1);
  const std::vector<std::string> read = texts();
  EXPECT_EQ(std::set<std::string>(read.begin(), read.end()).size(), read.size());
  EXPECT_TRUE(reads("Your bid of 290 gold"));
}

TEST_F(TradeBoardTest, ABidThatIsBeingWrittenStaysWithItsItem) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("tradeBoardView");
    step(0.5);
    write("10 Stamina", "1250");
    write("Common War Badge", "1400");  // prepared for the moment when another player bids more
    static_cast<TextField&>(beside("3-Hour Speed-Up", "TextField_price")).openKeyboard();
    Keyboard::get().field()->insert("70");
    module<salesRoomAgCtrl>().sendAddPlusMsg(6003, 155);  // arrives like another player's bid
    step(0.5);
    ASSERT_TRUE(Keyboard::get().field());
    Keyboard::get().field()->insert("0");
    EXPECT_EQ(written("3-Hour Speed-Up"), "700");
    clock_.step(47 * 60);  // the first item goes, and the others move up
    step(2);
    EXPECT_FALSE(reads("Science Badge"));
    EXPECT_EQ(written("3-Hour Speed-Up"), "700");
    EXPECT_EQ(written("10 Stamina"), "1250");
    EXPECT_EQ(written("Common War Badge"), "1400");
  }
}

TEST_F(TradeBoardTest, APlayerWhoWritesNoPriceBidsTheLowestPossible) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("tradeBoardView");
    step(0.5);
    tap(beside("3-Hour Speed-Up", "Button_buy"));
    EXPECT_TRUE(reads("Bid 500 gold"));
    tap("Button_no");  // the player hesitates
    step(0.5);
    for (AuctionOffer offer : module<salesRoomAgCtrl>().getAllItemsInfo())
      offer.currSaleGold(offer.currSaleGold() + offer.plus());
    module<salesRoomAgCtrl>().sendInitMsg();
    step(0.5);
    tap(beside("3-Hour Speed-Up", "Button_buy"));
    EXPECT_TRUE(reads("Bid 520 gold")) << edition;
  }
}

TEST_F(TradeBoardTest, APlayerWhoseBidComesTooLateIsToldSo) {
  open("tradeBoardView");
  step(0.5);
  tap(beside("3-Hour Speed-Up", "Button_buy"));
  for (AuctionOffer offer : module<salesRoomAgCtrl>().getAllItemsInfo())
    offer.currSaleGold(offer.currSaleGold() + 20);
  const double before = gold();
  tap("Button_yes");
  step(1);
  EXPECT_TRUE(reads("Your bid is too low."));
  EXPECT_EQ(text(beside("3-Hour Speed-Up", "Text_cur")), "500");
  EXPECT_EQ(gold(), before);
}
