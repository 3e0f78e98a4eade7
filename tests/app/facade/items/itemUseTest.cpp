/*
 * Runs the screens on which items and gold are spent: shortening work in a queue, filling up a
 * resource, buying what has run out. Each test sets up the bag, the gold or the queue, taps the
 * buttons, steps the clock so that the answer can arrive, and then compares the state with the
 * amounts noted before. Gold and items are taken away by gaining a negative amount.
 */
#include "app/common/device/coreHooks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/rewards/rewardScroll.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

using ItemUseTest = ClientTest;

TEST_F(ItemUseTest, ItemsShortenAQueueAndGoldEndsIt) {
  constexpr int kHealing = 200201;  // listed before the items that shorten any work
  int qtype = gQueueTypeDef::hostpital_queue, uses = 0;
  queues::start(qtype, 3600);
  double owned = module<backpackCtrl>().getItemCount(kHealing);
  Handle<basePanel> box = VornDCreatePanel("commonSpeedUpByItemBox");
  box->initData({qtype, [&](const Args& args) {
                   // Counts only the calls that report a speed-up, so other calls of the same
                   // callback don't disturb the number.
                   uses += args[0] == MSGBOX_CALLBACK_SPEEDUP;
                   return Value();
                 }});
  box->show();
  tap("Button_use");
  step(0.1);
  EXPECT_EQ(uses, 1);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kHealing), owned - 1);
  // 3600 seconds less the item's 300 leave 55 minutes.
  EXPECT_EQ(text("Text_progress"), "00:55:00");
  lordInfoCtrl& lord = module<lordInfoCtrl>();
  const double gold = lord.currency(gIDDef::GOLD);
  playerGoods::gain(gIDDef::GOLD, -gold);
  forget();
  tap("Button_gold");
  EXPECT_NE(opened(), "") << "gold is offered";
  // Without gold the tap must leave the work running and only open an offer, which is closed
  // before the gold is given back.
  EXPECT_TRUE(module<queueCtrl>().queryQueue(qtype));
  VornDCurrentTopPanelFromManager()->closePanel();
  playerGoods::gain(gIDDef::GOLD, gold);
  tap("Button_gold");
  step(0.1);
  EXPECT_FALSE(module<queueCtrl>().queryQueue(qtype));
  EXPECT_FALSE(box->isOnStage());
}

TEST_F(ItemUseTest, TheLastMinutesOfBuildingAndResearchAreFree) {
  using namespace gQueueTypeDef;
  const queueCtrl& works = module<queueCtrl>();
  // The other two queues are already running when the test begins; healing has to be started.
  queues::start(hostpital_queue, 1000, {{"army", Table{{"404", 10}}}});
  for (const int qtype : {technology_upgrade_queue, free_build_queue, hostpital_queue}) {
    const double gold = playerGoods::count(gIDDef::GOLD);
    open("commonSpeedUpByItemBox", {qtype});
    // Leaves 200 seconds whatever the queue had: of 1000, 800 are taken off. The step that follows
    // lets the open box renew its price.
    queues::shorten(qtype, works.queryQueue(qtype)->getRemainTime() - 200);
    step(1.1);
    const bool isFree = text("Text_goldPrice") == "Free";
    EXPECT_EQ(isFree, qtype != hostpital_queue) << qtype;
    tap("Button_gold");
    step(0.5);
    EXPECT_FALSE(works.queryQueue(qtype)) << qtype;
    // Both sides are truth values: gold must be unchanged exactly when the button said it was
    // free.
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD) == gold, isFree) << qtype;
  }
}

TEST_F(ItemUseTest, FreeMinutesTakeNoItems) {
  constexpr int kFiveMinutes = 200102;
  const queueCtrl& works = module<queueCtrl>();
  for (const int qtype :
       {gQueueTypeDef::technology_upgrade_queue, gQueueTypeDef::free_build_queue}) {
    // Leaves 400 seconds, more than the 300 of the item tapped below. The work must end all the
    // same, with the item still in the bag.
    queues::shorten(qtype, works.queryQueue(qtype)->getRemainTime() - 400);
    const double owned = module<backpackCtrl>().getItemCount(kFiveMinutes);
    open("commonSpeedUpByItemBox", {qtype});
    step(0.5);
    tap(beside("5-Minute Speed-Up", "Button_use"));
    step(0.5);
    EXPECT_FALSE(works.queryQueue(qtype)) << qtype;
    EXPECT_EQ(module<backpackCtrl>().getItemCount(kFiveMinutes), owned) << qtype;
  }
}

TEST_F(ItemUseTest, WhatWasUsedIsNotToldAsLost) {
  constexpr int kQueue = gQueueTypeDef::frotress_queue;
  // In the first way the request takes effect and only its answer is missing; in the second the
  // request itself doesn't arrive. Only the second may be told as a failure.
  for (const ReplyWay& way : {ReplyWay{.isAnswerLost = true}, ReplyWay{.isLost = true}}) {
    begin();
    queues::start(kQueue, 36000);
    open("commonSpeedUpByItemBox", {kQueue});
    step(0.5);
    // Set after the box is open, so that only the use of the item is affected.
    replies(way);
    tap(beside("1-Hour Speed-Up", "Button_use"));
    step(31);
    // An item that was used leaves 36000 - 3600 - 31 = 32369 seconds; one that wasn't leaves
    // 35969. The limit of 35000 lies between the two.
    EXPECT_EQ(module<queueCtrl>().queryQueue(kQueue)->getRemainTime() > 35000, way.isLost);
    EXPECT_EQ(reads("No answer"), way.isLost);
  }
}

TEST_F(ItemUseTest, AMissingResourceIsFilledUp) {
  auto& city = module<cityCtrl>();
  double wood = city.getResCount(gIDDef::WOOD),
         gold = module<lordInfoCtrl>().currency(gIDDef::GOLD);
  Handle<basePanel> view = VornDCreatePanel("resourceBuyView");
  // The wood asked for is one more than there is, so a single item of 1000 covers it.
  view->initData({gIDDef::WOOD, Table::list({Table{{"resid", gIDDef::WOOD}, {"rescount", wood + 1}},
                                             Table{{"resid", gIDDef::FOOD}, {"rescount", 1}}})});
  view->show();
  tap("Button_use");
  step(0.1);
  EXPECT_EQ(city.getResCount(gIDDef::WOOD), wood + 1000);

  // Items that the player has run out of can be bought here.
  auto& bags = module<backpackCtrl>();
  for (int id : {100101, 100102, 100103}) playerGoods::gain(id, -bags.getItemCount(id));
  step(1.1);
  EXPECT_FALSE(isShown("Button_use"));
  playerGoods::gain(gIDDef::GOLD, -gold);
  step(0.1);
  tap("Button_buy");
  EXPECT_TRUE(reads("Get More")) << "gold is offered";
  VornDCurrentTopPanelFromManager()->closePanel();
  playerGoods::gain(gIDDef::GOLD, gold);
  // Gives the open screen time to notice the gold before the button is tapped again.
  step(1.1);
  tap("Button_buy");
  step(0.1);
  EXPECT_LT(module<lordInfoCtrl>().currency(gIDDef::GOLD), gold);
  EXPECT_TRUE(isShown("Button_use"));
}

TEST_F(ItemUseTest, WhatIsSoldOutForTodayIsOfferedTomorrow) {
  constexpr int kLargePotion = 300402, kInShop = 1000009;
  playerGoods::gain(gIDDef::GOLD, 1000);
  playerGoods::gain(kLargePotion, -playerGoods::count(kLargePotion));
  open("physicalBuyView");
  EXPECT_TRUE(reads("50 Stamina"));
  module<shopCtrl>().reqBuyInItemShop(kInShop, 5, true);
  step(0.1);
  EXPECT_FALSE(reads("50 Stamina"));
  EXPECT_TRUE(reads("10 Stamina"));
  // A whole day passes, which renews the daily limit. The panels are removed afterwards so that
  // the list is built anew.
  clock_.step(86400);
  VornDRemoveAllPanelFromManager();
  open("physicalBuyView");
  EXPECT_TRUE(reads("50 Stamina"));
}

// Once the answer comes, a button for buying may appear where the player has been tapping.
TEST_F(ItemUseTest, APlayerWhoTapsOnAfterTheLastItemBuysNothing) {
  // The taps come every 0.3 seconds, so the answer arrives before the second tap, after it, or
  // after several more.
  for (double late : {0.0, 0.4, 1.0}) {
    begin();
    auto& bags = module<backpackCtrl>();
    auto& lord = module<lordInfoCtrl>();
    for (int id : {100101, 100102, 100103})
      playerGoods::gain(id, (id == 100101) - bags.getItemCount(id));
    open("resourceBuyView",
         {gIDDef::WOOD, Table::list({Table{{"resid", gIDDef::WOOD}, {"rescount", 1e9}}})});
    step(0.1);
    const double gold = lord.currency(gIDDef::GOLD);
    replies({.seconds = late});
    // The place is worked out once, because the button may be replaced by another while the taps
    // go on at the same spot.
    const Point button = node("Button_use").toWorld({20, 20});
    for (int i = 0; i < 8; ++i) {
      tapAt(button);
      step(0.3);
    }
    EXPECT_EQ(bags.getItemCount(100101), 0);
    EXPECT_EQ(lord.currency(gIDDef::GOLD), gold) << late;
    // After a pause the player means what they tap, and buying must work again.
    step(1);
    tap("Button_buy");
    step(late + 0.1);
    EXPECT_LT(lord.currency(gIDDef::GOLD), gold);
  }
}

TEST_F(ItemUseTest, ARefusalIsToldInWords) {
  for (std::string_view error : {gErrDef::Err_GOLD_NOT_REACH, std::string_view("common_text_204")})
    coreHooks().showRefusal(error);
  EXPECT_TRUE(reads("You don't have enough gold."));
}

TEST_F(ItemUseTest, RewardsStandInARow) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    Handle<basePanel> screen = VornDCreateBasePanel("commonTouchView");
    screen->show();
    auto scroll = make<ScrollView>();
    scroll->setSize(400, 80);
    scroll->setDirection(ScrollView::Direction::Horizontal);
    screen->node().addChild(scroll);
    Table rewards;
    for (int i = 1; i <= 8; ++i) rewards.push(Table{{"itemID", 200101}, {"num", i}});
    VorndSetRewardScrollView(rewards, *scroll);
    bool isArabic = std::string_view(language) == "ar";
    EXPECT_EQ(scroll->innerSize().width, 8 * 95);
    // The row is 760 wide in a window of 400. Arabic begins at the right end, so the content is
    // shifted by 400 - 760 = -360. In both languages the first reward is in sight and the eighth
    // is not.
    EXPECT_EQ(scroll->innerPosition().x, isArabic ? 400 - 8 * 95 : 0);
    EXPECT_TRUE(reads("1"));
    EXPECT_FALSE(reads("8"));
  }
}

TEST_F(ItemUseTest, WhatIsMissingIsCountedAsItComes) {
  constexpr int kItem = 300201;
  open("commonToolSource");
  // The screen is already open, so the new count has to reach it without a second opening.
  playerGoods::gain(kItem, 4000);
  step(0.1);
  EXPECT_TRUE(reads(thousandsText(playerGoods::count(kItem))));
}
