#include "app/common/panels/backKey.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/records.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/limitTimeDiscountShopAPI.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/scene/secondTap.h"
#include "engine/widgets/button.h"

namespace {

class DailyQuestsTest : public ClientTest {
 protected:
  newDailyQuestCtrl& day() { return module<newDailyQuestCtrl>(); }
  double gold() { return module<lordInfoCtrl>().currency(gIDDef::GOLD); }
};

TEST_F(DailyQuestsTest, WhatThePlayerDoesCountsUntilTheNextDay) {
  const double before = day().getDailyPoint();
  module<allianceHelp>().reqHelpAll();
  EXPECT_GT(day().getDailyPoint(), before);
  tellDeed(PlayerDeed::Train, 50);
  EXPECT_EQ(day().getDailyQuestMap()["801"], 3);
  step(1.1);
  clock_.step(86400);
  step(1.1);
  EXPECT_EQ(day().getDailyPoint(), 0);
  EXPECT_FALSE(day().isDaiylChestClaimed(1));
}

TEST_F(DailyQuestsTest, WhatIsBoughtInTheShopOrItsSaleCounts) {
  playerGoods::gain(gIDDef::GOLD, 1000);
  auto bought = [this] { return day().getDailyQuestMap()["804"].num(); };
  const double before = bought();
  module<limitTimeDiscountShopAPI>().buy(
      module<limitTimeDiscountShopAPI>().getShopItemList()[1]["shopItemID"], 1);
  EXPECT_EQ(bought(), before + 1);
  module<shopCtrl>().reqBuyInItemShop(module<shopCtrl>().getShopItemByItemID(100002)->shopItemID(),
                                      1);
  EXPECT_EQ(bought(), before + 2);
}

TEST_F(DailyQuestsTest, AFullChestIsClaimedOnce) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("questView");
    tellDeed(PlayerDeed::Research);
    Node& chest = *node("Top_Node_boxes").children()[1];
    tap(chest.at("btn_box"));
    if (!day().isDaiylChestClaimed(2) && std::string_view(edition) == "kest") tap("btn_ok");
    step(3);
    EXPECT_TRUE(day().isDaiylChestClaimed(2)) << edition;
    EXPECT_TRUE(chest.at("imgRight").isVisible()) << edition;
    day().requestDailyReward(2);
    step(0.1);
    EXPECT_EQ(sent("MESSAGE_MERIT_DAILY_CHEST_CLAIMED").size(), 1u) << edition;
    forget();
  }
}

TEST_F(DailyQuestsTest, TheBarEndsUnderAChestWhenThePointsSuffice) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("questView");
    const Rect bar = node("Top_LoadingBar_points").worldBox();
    for (int i = 1; i <= meritRead::chestCount(); ++i) {
      const Rect chest = node("Top_Node_boxes").children()[std::size_t(i - 1)]->worldBox();
      const double share = meritRead::getChestGoal(i) / meritRead::getChestGoal(6);
      const double end = language[0] == 'a' ? 1 - share : share;
      EXPECT_NEAR(chest.x + chest.width / 2, bar.x + bar.width * end, 1) << language << i;
    }
  }
}

TEST_F(DailyQuestsTest, ThePointsBelowAChestOrATreasurePressIt) {
  for (auto [edition, chest] :
       {std::pair{"kest", "dailyAwardBoxDetail"}, {"zym", "new_dailyAwardBoxDetail_zym"}}) {
    begin({.edition = edition});
    open("questView");
    tap("120");
    EXPECT_EQ(opened(chest).size(), 1u) << edition;
    pressBackKey();
    step(0.5);
    tap(node("Bottom_Node_treasures").children()[0]->at("Text_Point"));
    EXPECT_EQ(opened("dailyAwardTreasureDetail").size(), 1u) << edition;
  }
}

TEST_F(DailyQuestsTest, AChestThatIsLookedAtFollowsTheNewDay) {
  for (auto [edition, points, state] :
       {std::tuple{"kest", "40", "Collect"}, {"zym", "20", "Claimed"}}) {
    begin({.edition = edition});
    open("questView");
    tap(beside(points, "btn_box"));
    step(1);
    EXPECT_TRUE(reads(state));
    clock_.step(86400);
    step(1.1);
    EXPECT_FALSE(reads(state));
    EXPECT_TRUE(reads("Unfinished"));
  }
}

TEST_F(DailyQuestsTest, AChestThatOpensAtMidnightStillShowsWhatItHeld) {
  begin({.edition = "zym"});
  open("questView");
  tap(beside("40", "btn_box"));
  step(0.5);
  ASSERT_TRUE(day().isDaiylChestClaimed(2));
  clock_.step(86400);
  step(2);
  EXPECT_EQ(opened("commonRewardGet").size(), 1u);
}

TEST_F(DailyQuestsTest, APlayerWhoTapsOnWhileAChestOpensSeesOnlyItsRewards) {
  begin({.edition = "zym"});
  open("questView");
  Node& chest = beside("40", "btn_box");
  for (int i = 0; i < 2; ++i) {
    tap(chest);
    step(0.2);
  }
  step(2);
  EXPECT_EQ(opened("commonRewardGet").size(), 1u);
  EXPECT_TRUE(opened("new_dailyAwardBoxDetail_zym").empty());
}

TEST_F(DailyQuestsTest, AQuestThatIsLookedAtFollowsTheNewDay) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("dailyAwardItemDetail", {801});
    EXPECT_EQ(text("text_num_value"), "2/3");
    clock_.step(86400);
    step(1.1);
    EXPECT_EQ(text("text_num_value"), "0/3");
  }
}

TEST_F(DailyQuestsTest, TheSecondEditionsChestsSometimesHoldTheBadgesThatTheyPromise) {
  constexpr int kBadge = gBadgeItemID::COMMON_BADGE_ID;
  begin({.edition = "zym"});
  double found = 0;
  int chests = 0;
  for (; chests < 200 && found == 0; ++chests) {
    const double before = playerGoods::count(kBadge);
    records("dailyQuests").set("chests", Table());
    day().requestDailyReward(2);
    found = playerGoods::count(kBadge) - before;
  }
  EXPECT_GE(found, 3) << chests << " chests";
  EXPECT_LE(found, 5);
  step(0.1);
  const Table told = sent("MESSAGE_MERIT_DAILY_CHEST_CLAIMED").back()["rewards"].table();
  EXPECT_EQ(told[told.size()]["num"], found) << "the player sees them";
}

TEST_F(DailyQuestsTest, ATreasureCostsWhatItShowsAndIsBoughtOnce) {
  open("dailyAwardTreasureDetail");
  const TreasureOffer offer = day().getTreasureInfo(1);
  const double before = gold();
  tap("btn_gold");
  tap("Confirm");
  step(1);
  EXPECT_EQ(gold(), before - offer.offPrice());
  EXPECT_TRUE(day().isTreasureClaimed(1));
  day().requestBuyTreasure(1);
  step(1);
  EXPECT_EQ(gold(), before - offer.offPrice());
}

TEST_F(DailyQuestsTest, ATreasureThatIsBoughtLateShowsSoBehindItsClosedWindow) {
  open("questView");
  Node& treasure = *node("Bottom_Node_treasures").children()[0];
  tap(treasure.at("btn_icon"));
  replies({.seconds = 3});
  tap("btn_gold");
  tap("Confirm");
  pressBackKey();
  step(4);
  EXPECT_TRUE(day().isTreasureClaimed(1));
  EXPECT_TRUE(treasure.at("icon_yes").isVisible());
}

TEST_F(DailyQuestsTest, APlayerWhoAcceptsYesterdaysOfferIsToldThatItHasEnded) {
  for (auto [screen, button] : {std::pair{"dailyAwardTreasureDetail/below", "btn_refresh"},
                                {"dailyAwardTreasureDetail", "btn_gold"}}) {
    begin();
    open(screen);
    tap(button);
    clock_.step(86400);
    step(1.1);
    const double before = gold();
    tap("Confirm");
    step(0.5);
    EXPECT_TRUE(reads("This offer has ended.")) << button;
    EXPECT_EQ(gold(), before) << button;
  }
  tap("btn_gold");  // the new day has no points yet
  EXPECT_TRUE(reads("You need 20 daily points for this."));
  EXPECT_FALSE(isShown("Button_yes"));
}

// The player asks for another offer, closes the screen, and opens it again before the offer
// arrives.
TEST_F(DailyQuestsTest, APlayerWhoBuysAReplacedOfferDoesNotGetTheNewOneInstead) {
  open("questView");
  Node& treasure = *node("Bottom_Node_treasures").children()[0];
  tap(treasure.at("btn_icon"));
  replies({.seconds = 4});
  tap("btn_refresh");
  pressBackKey();
  step(0.5);
  tap(treasure.at("btn_icon"));
  const double before = gold();
  tap("btn_gold");
  tap("Confirm");
  step(6);
  EXPECT_EQ(gold(), before);
  EXPECT_FALSE(day().isTreasureClaimed(1));
  EXPECT_TRUE(reads("This offer has ended."));
  tap("btn_gold");
  tap("Confirm");
  step(5);
  EXPECT_TRUE(day().isTreasureClaimed(1));
}

TEST_F(DailyQuestsTest, ARefreshBringsAnotherOffer) {
  playerGoods::gain(gIDDef::GOLD, 1e4);
  for (int i = 0; i < 10; ++i) {
    const Value item = day().getTreasureInfo(3).item();
    day().requestRefreshTreasure(3);
    EXPECT_FALSE(day().getTreasureInfo(3).item() == item);
  }
}

// The player taps again while the new offer's card is still turning.
TEST_F(DailyQuestsTest, APlayerWhoRefreshesForFreeIsAskedBeforePayingForTheNext) {
  open("dailyAwardTreasureDetail", {Table{{"index", 1}, {"score", 20}}});
  const double before = gold();
  for (int tapped = 0; tapped < 2; ++tapped) {
    tap("btn_refresh");
    step(0.1);
  }
  EXPECT_EQ(gold(), before);
  EXPECT_TRUE(isShown("Button_yes"));
}

TEST_F(DailyQuestsTest, TwoQuickTapsPayForOneNewOffer) {
  open("dailyAwardTreasureDetail/below");
  tap("btn_refresh");
  tap("Confirm");
  step(2);
  const double before = gold();
  const Node& refresh = node("btn_refresh");
  const Point at = refresh.toWorld({refresh.width() / 2, refresh.height() / 2});
  for (int tapped = 0; tapped < 2; ++tapped) {
    tapAt(at);
    step(0.2);
  }
  EXPECT_EQ(gold(), before - day().getTreasureInfo(3).cost());
}

TEST_F(DailyQuestsTest, WhereOnlyTheAnswerGotLostNothingOldIsOffered) {
  open("dailyAwardTreasureDetail", {Table{{"index", 1}, {"score", 20}}});
  const std::string before = text("text_item_name");
  replies({.isAnswerLost = true});
  tap("Refresh");
  step(31);
  EXPECT_NE(text("text_item_name"), before);
  EXPECT_EQ(text("text_item_name"), itemDesRead::getName(day().getTreasureInfo(1).item()));

  open("questView");
  open("dailyAwardBoxDetail");
  tap("Collect");
  step(31);
  EXPECT_TRUE(day().isDaiylChestClaimed(2));
  EXPECT_FALSE(reads("Collect"));
}

TEST_F(DailyQuestsTest, TheSignInIsClaimedOnceADay) {
  open("dailyLoginView");
  tap("Claim");
  step(1);
  EXPECT_EQ(module<loginRewardCtrl>().getLoginRewardData()["isReceive"], EnumReceive::hadReceive);
  EXPECT_FALSE(reads("Claim "));
  clock_.step(86400);
  EXPECT_EQ(module<loginRewardCtrl>().getLoginRewardData()["isReceive"], EnumReceive::notReceive);
}

TEST_F(DailyQuestsTest, APlayerWhoTapsTwiceToSignInReadsNoRefusal) {
  begin({.edition = "zym"});
  open("dailyLoginView");
  tap("Claim");
  step(0.2);
  const Point button = *lastTap();
  tapAt(button);
  step(0.2);
  EXPECT_FALSE(reads("You have claimed this already."));
  step(3);
  tapAt(button);
  step(0.2);
  EXPECT_TRUE(reads("You have claimed this already."));
}

TEST_F(DailyQuestsTest, AMissedDayEndsTheDaysInARow) {
  const loginRewardCtrl& rewards = module<loginRewardCtrl>();
  const auto daysInRow = [&] { return rewards.getLoginRewardData()["sequence"].num(); };
  const double before = daysInRow();
  const std::pair<int, double> cases[] = {{0, before + 1}, {1, before + 2}, {2, 1}};
  for (const auto& [daysLater, days] : cases) {
    clock_.setTime(clock_.time() + daysLater * 24 * 3600);
    EXPECT_EQ(daysInRow(), days - 1) << daysLater;
    module<loginRewardCtrl>().receiveReward();
    step(0.1);
    EXPECT_EQ(daysInRow(), days) << daysLater;
  }
}

TEST_F(DailyQuestsTest, ASignInsButtonsKeepTheirColoursUnderTheFinger) {
  for (auto [edition, title] : {std::pair{"kest", "Go"}, {"zym", "Claim"}}) {
    begin({.edition = edition});
    open("dailyLoginView");
    Button& button = static_cast<Button&>(beside(title, "Button_go"));
    const Ref<SpriteFrame> before = button.frame();
    button.setHighlighted(true);
    EXPECT_EQ(button.frame(), before) << title;
  }
}

TEST_F(DailyQuestsTest, TheFirstPurchasesRewardComesByMailToWhoDoesntFetchIt) {
  constexpr int kHourSpeedUp = 200104;  // part of the reward
  const double before = playerGoods::count(kHourSpeedUp);
  records("orders").set("lastBought", serviceFunctions::systemTime());
  for (int day = 0; day < 3; ++day) {
    clock_.step(86400);
    step(1.1);
    EXPECT_EQ(playerGoods::count(kHourSpeedUp), before + 1);
    if (day > 0) continue;
    open("mailView");
    step(0.5);
    EXPECT_TRUE(reads("Daily reward"));
  }
}

TEST_F(DailyQuestsTest, AChestShowsWhatItHeldAlsoWhenOnlyTheAnswerGotLost) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    open("questView");
    step(0.5);
    replies({.isAnswerLost = true});
    tap(beside("40", "btn_box"));
    step(0.5);
    if (isShown("btn_ok")) tap("btn_ok");
    step(33);
    EXPECT_EQ(opened("commonRewardGet").size(), 1u) << edition;
    tap("OK");
    step(1);
    EXPECT_TRUE(beside("40", "imgRight").isVisible()) << edition;
  }
}

TEST_F(DailyQuestsTest, TheShipBringsItsCargoWhenItsTimeIsOver) {
  const timeRewardCtrl& ship = module<timeRewardCtrl>();
  const Table cargo = ship.getReward();
  for (bool isThere : {false, true}) {
    if (isThere) clock_.step(3600);
    step(2);
    EXPECT_EQ(ship.isReady(), isThere);
    const double before = playerGoods::count(cargo["itemID"]);
    open("timeRewardDetail");
    tap("Button_getReward");
    step(1);
    EXPECT_EQ(playerGoods::count(cargo["itemID"]), before + (isThere ? cargo["num"].num() : 0));
  }
  EXPECT_FALSE(ship.isReady()) << "the next one is under way";
}

TEST_F(DailyQuestsTest, APlayerWhoComesBackBeforeTheAnswerThenSeesTheNextCargo) {
  begin({.edition = "zym"});
  open("trainReceiveRewardView");
  clock_.step(3600);
  step(2);
  const std::string before = text("Text_goods");
  replies({.seconds = 3});
  tap("Button_receive");
  openPanel("trainReceiveRewardView");
  step(0.5);
  EXPECT_EQ(text("Text_goods"), before);
  step(4);
  EXPECT_NE(text("Text_goods"), before);
}

}  // namespace
