/*
 * Checks the shop inside the bag: what its tabs list and in which order, daily limits, offers that
 * end, marks for new goods and jumps to an item. The fixture gives the player gold and turns the
 * visible cells into a list of names, so order and number can be compared directly. Tests buy
 * either by tapping or straight through shopCtrl, then compare item counts, gold and texts. Days
 * pass by moving clock_, and a following step gives open views time to notice.
 */
#include <algorithm>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/items/itemSources.h"
#include "app/game/items/bag/bagView.h"
#include "app/game/items/bag/shopFloor.h"
#include "app/realm/shared/goods.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/scene/touch.h"

class BagShopTest : public ClientTest {
 protected:
  static constexpr int kHour = 200104, kPotion = 300402;

  // The base set-up comes first, because the gold is added to the player state it prepares.
  void SetUp() override {
    ClientTest::SetUp();
    playerGoods::gain(gIDDef::GOLD, 100000);
  }
  // The names of the visible goods, row by row.
  std::vector<std::string> names() {
    std::vector<Ref<Node>> floors = node("ScrollView_shop").holder().children();
    // Rows and cells are filtered separately: a hidden row is dropped whole, and a visible row may
    // still contain hidden cells, which are skipped below.
    std::erase_if(floors,
                  [](const Ref<Node>& n) { return !n->view<shopFloor>() || !n->isVisible(); });
    // A larger y is higher on the screen, so descending order gives the top row first. Cells
    // within a row keep their child order.
    std::ranges::sort(floors, std::greater(), &Node::y);
    std::vector<std::string> names;
    for (const Ref<Node>& floor : floors) {
      for (const Ref<Node>& cell : floor->children())
        if (cell->view<shopSingleItem>() && cell->isVisible())
          names.push_back(text(*cell->find("Text_name")));
    }
    return names;
  }
  void openShop() {
    open("bagView");
    tap("Button_shop");
    step(0.1);
  }
  // Goes to the controller without the view, which allows counts the view might not offer. A
  // request is filled whole or not at all: asking for 11 of an item limited to 10 buys none.
  void buyAll(int shopItemID, double count) {
    module<shopCtrl>().reqBuyInItemShop(shopItemID, count);
    step(0.1);
  }
};

TEST_F(BagShopTest, ShowsWhatThePlayerWasLedTo) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    VornDJumpBagShopByItem(kHour);
    step(0.1);
    // Two buttons differ only in the case of one letter: Button_buy belongs to the good's cell,
    // Button_Buy to the purchase that it opens.
    tap(beside("10/10", "Button_buy"));
    tap("Button_Buy");
    step(0.5);
    EXPECT_TRUE(reads("9/10"));
    EXPECT_TRUE(beside("9/10", "ef").isShown());
  }
}

TEST_F(BagShopTest, TabsShowTheirGoods) {
  openShop();
  EXPECT_EQ(names().size(), 3u) << "popular ones first";
  tap("Resources");
  step(0.1);
  // Comparing whole vectors checks the order of the goods as well as their presence.
  EXPECT_EQ(names(),
            (std::vector<std::string>{"10,000 Food", "10,000 Wood", "2,000 Iron", "50,000 Food",
                                      "50,000 Wood", "24-Hour Gathering Boost"}));
  tap("Items");
  tap("Button_shop");
  step(0.1);
  EXPECT_EQ(names().size(), 3u) << "it begins anew with the first tab";
}

TEST_F(BagShopTest, WhatIsSoldOutComesLastOrGoes) {
  openShop();
  tap("Other");
  step(0.1);
  EXPECT_EQ(names().front(), "1-Hour Speed-Up") << "what is limited comes first";
  // The baseline for both purchases. Had the refused request for 11 been filled in part, hours +
  // 10 could not hold after the second one.
  const double hours = module<backpackCtrl>().getItemCount(kHour);
  buyAll(1000021, 11);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kHour), hours) << "more than a day's ten";
  buyAll(1000021, 10);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kHour), hours + 10);
  buyAll(1000009, 5);
  tap("Boosts");
  step(0.1);
  EXPECT_EQ(names().size(), 8u) << "today's offer has gone";
  tap("Other");
  step(0.1);
  EXPECT_EQ(names().back(), "1-Hour Speed-Up");
  EXPECT_EQ(module<dailyLimitShopItemMgr>().getBuyCount(1000021), 10);

  clock_.step(86400);
  // No step comes between the clock and this line, so the manager itself must notice the new day
  // when asked, without help from a view.
  EXPECT_EQ(module<dailyLimitShopItemMgr>().getBuyCount(1000021), 0) << "another day";
}

TEST_F(BagShopTest, EachShopHasItsOwnPriceAndEnd) {
  constexpr int kReducedToo = 200103;
  EXPECT_FALSE(module<shopCtrl>().getShopItemByItemID(kReducedToo)->originalPrice());
  VornDJumpBagShopByItem(kReducedToo);
  step(0.1);
  EXPECT_TRUE(reads("15-Minute Speed-Up"));
  EXPECT_TRUE(reads("24-Hour Speed-Up"));
  // The shop was opened before the end, so this covers both sides: the controller must refuse the
  // purchase and the open list must drop the good.
  clock_.step(86401);  // the offer has just ended
  const double days = module<backpackCtrl>().getItemCount(200107);
  buyAll(1000023, 1);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(200107), days);
  EXPECT_FALSE(reads("24-Hour Speed-Up"));
}

// The offer ends while the player is looking at it, or while the device is asleep.
TEST_F(BagShopTest, WhatIsSoldNoMoreCantBeBought) {
  // The offer lasts a day, 86400 seconds. With 86390 it is still on after the jump and ends during
  // the 12 seconds of stepping, under the player's eyes. With 100000 the end has passed before the
  // view gets its next step.
  for (double asleep : {86390, 100000}) {
    begin();
    VornDJumpBagShopByItem(200107);
    step(0.1);
    tap(beside("24-Hour Speed-Up", "Button_buy"));
    clock_.step(asleep);
    step(12);
    EXPECT_FALSE(reads("24-Hour Speed-Up")) << asleep;
    EXPECT_FALSE(isShown("Button_Buy")) << asleep;
  }
}

TEST_F(BagShopTest, NewGoodsAreMarkedUntilTheyWereSeen) {
  open("bagView");
  EXPECT_TRUE(isShown("Image_1"));
  tap("Button_shop");
  step(0.1);
  Table news = module<shopCtrl>().getRedPoint();
  // Opening the shop shows the first tab, which already counts as seeing it. The other tab keeps
  // its mark until it is tapped.
  EXPECT_FALSE(news["hot"].isTrue());
  EXPECT_TRUE(news["resource"].isTrue());
  tap("Resources");
  step(0.1);
  EXPECT_FALSE(module<shopCtrl>().getRedPoint()["resource"].isTrue());
  EXPECT_FALSE(isShown("Image_1"));
}

TEST_F(BagShopTest, TheDayBeginsAnewInTheShop) {
  openShop();
  tap("Other");
  buyAll(1000021, 10);
  step(0.1);
  EXPECT_FALSE(reads("10/10"));
  // Moves the clock by just the time that is left, onto the moment of the reset. No step follows,
  // so changing tabs must by itself show the fresh limit.
  clock_.step(module<dailyLimitShopItemMgr>().getResetTime() - serviceFunctions::systemTime());
  tap("Resources");
  tap("Other");
  EXPECT_TRUE(reads("10/10"));
}

TEST_F(BagShopTest, AFingerOnTheThingIsTold) {
  openShop();
  Node& thing = *node("ScrollView_shop").find("Button_tip");
  // A point inside the button, turned into world coordinates because the dispatcher is given
  // positions on the screen and not in a node.
  Point at = thing.toWorld(Point{40, 40});
  TouchDispatcher::get().began(1, at);
  step(0.1);
  EXPECT_TRUE(isShown("Text_des"));
  TouchDispatcher::get().ended(1, at);
  step(0.1);
  // The description must be gone from the tree, not just hidden, once the finger with the same id
  // is lifted.
  EXPECT_FALSE(node("ScrollView_shop").find("Text_des"));
}

TEST_F(BagShopTest, JumpsOnlyWhereItIs) {
  Handle<View> bag = open("bagView");
  // Refused although the item is on sale, because the shop page isn't open yet. Later, item 1 is
  // refused with the page open, and 300202 succeeds and brings up its tab with nine goods.
  EXPECT_FALSE(bag->call("shopViewJump", {kHour}).isTrue());
  tap("Button_shop");
  EXPECT_FALSE(bag->call("shopViewJump", {1}).isTrue());
  EXPECT_TRUE(bag->call("shopViewJump", {300202}).isTrue());
  EXPECT_EQ(names().size(), 9u);
}

TEST_F(BagShopTest, ThePlainCellTellsWhatIsLeft) {
  open("bagView");
  Handle<shopGoodCell> cell =
      createView<View>(std::string_view("shopSingleView")).as<shopGoodCell>();
  node("Button_bag").parent()->addChild(cell.node());
  ShopItem good = *module<shopCtrl>().getShopItemByItemID(kHour);
  auto shows = [&](const char* part) { return cell->node().find(part)->isVisible(); };
  cell->initData(good);
  EXPECT_EQ(text(*cell->node().find("Text_num")), "10/10");
  EXPECT_FALSE(shows("Text_oldPrice"));
  good.originalPrice(150);
  // The same cell is filled again with new data, so nothing may linger from the pass before. With
  // 2 left it reads "2/5", has no veil and can be bought; with 0 it reads "0/5", is veiled and its
  // button takes no touch.
  for (int left : {2, 0}) {
    good.table.set("cur", left);
    good.table.set("max", 5);
    cell->initData(good);
    EXPECT_EQ(text(*cell->node().find("Text_oldPrice")), "150");
    EXPECT_EQ(text(*cell->node().find("Text_num")), std::to_string(left) + "/5");
    EXPECT_EQ(shows("Image_veil"), left == 0);
    EXPECT_EQ(cell->node().find("Button_buy")->isTouchEnabled(), left > 0);
  }
}

TEST_F(BagShopTest, TodaysPriceHoldsWhereverAGoodIsSold) {
  constexpr int kWood = 100102;
  // A negative gain takes away what the player owns, so the row offers buying and not using. The
  // single wood bought below is removed for the same reason.
  playerGoods::gain(kWood, -module<backpackCtrl>().getItemCount(kWood));
  open("resourceBuyView", {gIDDef::WOOD});
  const double gold = playerGoods::count(gIDDef::GOLD);
  EXPECT_EQ(text(beside("10,000 Wood", "Text_gold")), "30");
  tap(beside("10,000 Wood", "Button_buy"));
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 30);

  // A player who still sees the reduced price after its end isn't charged the full one.
  playerGoods::gain(kWood, -1);
  step(0.1);
  // Ten hours end the reduced price, but no step follows, so the row still offers 30 when it is
  // tapped. The tap must cost nothing, leaving gold - 30 from the first purchase, and only refresh
  // the row to 40.
  clock_.step(10 * 3600);
  tap(beside("10,000 Wood", "Button_buy"));
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 30);
  EXPECT_EQ(text(beside("10,000 Wood", "Text_gold")), "40");
}

TEST_F(BagShopTest, NoPlayerIsSentToTheShopForAnItemThatIsNoLongerSold) {
  constexpr int kDay = 200107;
  // There is no begin in this loop, so the clock carries over: the first pass sees the item on
  // sale, the second comes a day later when it isn't. Panels are removed in between, or the old
  // text could still be read.
  for (bool isSold : {true, false}) {
    open("commonToolSource", {Table{{"id", kDay}}});
    EXPECT_EQ(reads("To the shop"), isSold);
    VornDRemoveAllPanelFromManager();
    clock_.step(86400);
    step(0.1);
  }
}
