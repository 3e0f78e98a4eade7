#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/game/items/bag/itemSingleInfo.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "clientTest.h"
#include "voucher.h"

class ItemInfoTest : public ClientTest {
 protected:
  static constexpr int kSurprise = 820201, kFragment = 5800101, kHour = 200104, kShield = 300201,
                       kSword = 300321, kFood = 100002;

  void ask(int itemId) {
    BagItem item;
    for (int bag : {gBackpackDef::PROPS, gBackpackDef::NORMAL, gBackpackDef::HERO_FRAGMENT})
      for (const BagItem& owned : module<backpackCtrl>().getBackpack(bag).getList())
        if (owned.id() == itemId) item = owned;
    if (!info_) {
      open("bagView");
      info_ = createView<itemSingleInfo>();
      info_->node().setPosition(10, 200);
      node("Button_bag").parent()->addChild(info_.node(), 5);
    }
    info_->initData({{"itemData", item}, {"itemPos", 1}});
    step(0.1);
  }
  void again(ClientRun run) {
    info_ = {};
    begin(run);
  }
  Node& part(const char* name) { return *info_->node().find(name); }
  Handle<itemSingleInfo> info_;
};

TEST_F(ItemInfoTest, OffersWhatCanBeDone) {
  struct Case {
    int itemId;
    bool canUse, canExamine, canFind;
  };
  for (const Case& c : {Case{kFood, true, false, false}, Case{700102, true, true, false},
                        Case{kFragment, false, true, false}, Case{kHour, false, false, true},
                        Case{811351, false, false, false}, Case{811039, true, false, false},
                        Case{800501, true, false, false}, Case{805301, true, false, false},
                        Case{830007, true, false, false}}) {
    ask(c.itemId);
    EXPECT_EQ(part("Button_use").isVisible(), c.canUse) << c.itemId;
    EXPECT_EQ(part("Button_examine").isVisible(), c.canExamine) << c.itemId;
    EXPECT_EQ(part("Button_go").isVisible(), c.canFind) << c.itemId;
  }
  ask(700102);
  forget();
  tap(part("Button_examine"));
  EXPECT_EQ(opened(), "itemDetailView(700102)");
  tap("Button_close");
  step(0.5);
  ask(kFragment);
  forget();
  tap(part("Button_examine"));
  EXPECT_EQ(opened(), "heroChipDetailView(5800101,1401)");
  tap("Button_close");
  step(0.5);
  ask(kHour);
  tap(part("Button_go"));
  step(0.1);
  tap("Button_shop");
  step(0.1);
  EXPECT_TRUE(beside("10/10", "ef").isShown()) << "the shop sells it";
}

TEST_F(ItemInfoTest, CoffeeIsBrewedInTheBagToo) {
  constexpr int kBeans = 500611, kCup = 500601;
  const double beans = playerGoods::count(kBeans), cups = playerGoods::count(kCup);
  ask(kBeans);
  tap(part("Button_use"));
  step(0.5);
  tap("Button_use");
  step(0.5);
  EXPECT_EQ(playerGoods::count(kBeans), 0);
  EXPECT_EQ(playerGoods::count(kCup), cups + 2 * beans);
}

TEST_F(ItemInfoTest, ThingsWithATimeOfTheirOwnWait) {
  ask(kSurprise);
  EXPECT_TRUE(reads("opens in"));
  EXPECT_TRUE(reads("00:25:00"));
  EXPECT_TRUE(part("Button_use").isVisible());
  EXPECT_FALSE(part("Button_use").isTouchEnabled());
  clock_.step(1500);
  step(2);
  EXPECT_FALSE(reads("opens in"));
  EXPECT_TRUE(part("Button_use").isTouchEnabled());

  for (const char* edition : {"kest", "zym"}) {
    again({.edition = edition});
    giveVoucher();
    ask(kVoucher);
    EXPECT_EQ(part("Button_use").isVisible(), gzym());
    EXPECT_FALSE(part("Button_use").isTouchEnabled());
    EXPECT_TRUE(part("Text_time").isVisible());
  }
}

TEST_F(ItemInfoTest, AShieldWaitsForTheLastOne) {
  ask(kShield);
  EXPECT_TRUE(part("Button_use").isTouchEnabled());
  cityBuffs::add(gBuffEffect::SHIELD_CD, 60, 1);
  ask(kShield);
  EXPECT_TRUE(part("Button_use").isVisible());
  EXPECT_FALSE(part("Button_use").isTouchEnabled());
  step(61);
  EXPECT_TRUE(part("Button_use").isTouchEnabled());
}

TEST_F(ItemInfoTest, ADressThatThePlayerHasForEverTurnsIntoGoldAfterAQuestion) {
  constexpr int kSevenDays = 830001, kThirtyDays = 830002;
  playerGoods::gain(kSevenDays, 1);
  playerGoods::gain(kThirtyDays, 2);
  const double gold = playerGoods::count(gIDDef::GOLD);
  ask(kThirtyDays);
  tap(part("Button_use"));
  EXPECT_TRUE(reads("get 480 gold?"));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
  tap("OK");
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 480);
  ask(kSevenDays);
  tap(part("Button_use"));
  EXPECT_TRUE(reads("get 150 gold?"));
  tap("Button_close");
  step(0.5);
}

TEST_F(ItemInfoTest, APlayerWhoTapsTwiceUsesOneLook) {
  constexpr int kSevenDays = 830004, kForEver = 830006;
  for (int look : {kSevenDays, kForEver}) {
    playerGoods::gain(look, 2 - playerGoods::count(look));
    ask(look);
    step(0.5);
    const Point use = part("Button_use").toWorld({20, 20});
    for (int i = 0; i < 2; ++i) {
      tapAt(use);
      step(0.15);
    }
    EXPECT_EQ(playerGoods::count(look), 1);
    EXPECT_FALSE(reads("You own Forest Hall already")) << "it has only just come";
  }
}

TEST_F(ItemInfoTest, ABoxThatIsOpenedTwiceBeforeTheAnswerIsSeenOnce) {
  constexpr int kBox = 802603;
  const double had = playerGoods::count(kBox);
  ask(kBox);
  replies({.seconds = 2});
  for (int i = 0; i < 2; ++i) {
    tap(part("Button_use"));
    step(0.3);
    tap("Button_yes");
    step(0.3);
  }
  step(2);
  EXPECT_EQ(had - playerGoods::count(kBox), 1);
  EXPECT_EQ(opened("clowBoxView").size(), 1u);
}

TEST_F(ItemInfoTest, RedPacketsAreSentFromTheBag) {
  ask(805301);
  forget();
  tap(part("Button_use"));
  tap("OK");
  EXPECT_EQ(opened("sendRedPacketNewView").size(), 1u);
}

TEST_F(ItemInfoTest, AnItemIsOnlyUsedAfterAQuestion) {
  const double shields = playerGoods::count(kShield);
  ask(kShield);
  tap(part("Button_use"));
  tap("OK");
  step(0.5);
  EXPECT_EQ(playerGoods::count(kShield), shields - 1) << "one of several";
  ask(kSword);
  tap(part("Button_use"));
  EXPECT_TRUE(reads("Use 4-Hour Attack Boost?"));
  module<backpackCtrl>().reqUseItem(kSword, 1);
  step(0.1);
  tap("OK");
  step(0.1);
  EXPECT_TRUE(reads("You don't have this any more."));
}
