#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/dress/skinCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "realmTest.h"

namespace {

constexpr int kGoldenPalaceDays = 80510211, kGoldenPalaceWeeks = 80510212, kFrostForEver = 80510100,
              kScarletForEver = 80510120, kWorn = 80510010, kClassic = 80510000;
constexpr int kDay = 86400;

class DressTest : public RealmTest {
 protected:
  static dressCtrl& dresses() { return module<dressCtrl>(); }
  static shopCtrl& shop() { return module<shopCtrl>(); }
};

TEST_F(DressTest, AsksForEachLookAndDuration) {
  EXPECT_EQ(dressltCtrl::getDreesIdByTimeAndId(8051021, 7 * kDay), kGoldenPalaceDays);
  EXPECT_EQ(dressltCtrl::getDreesIdByTimeAndId(8051021, 0), 80510210);
  EXPECT_TRUE(dressltCtrl::getDreesIdByTimeAndId(8051021, 5).isNothing());
  EXPECT_FALSE(dressltCtrl::isForever(kGoldenPalaceWeeks));
  EXPECT_TRUE(dressltCtrl::isForever(9002109));  // this chat skin has the same id as its dress
  EXPECT_EQ(castleSkinRead::getIcon(8051021), "dress_castle_7.png");
  EXPECT_EQ(castleSkinRead::getIcon(kGoldenPalaceDays), "dress_castle_7.png");
  EXPECT_TRUE(dressShopltCtrl::getCurrentPrice({}).isNothing());
  EXPECT_FALSE(dressShopltCtrl::inSale({}));
}

TEST_F(DressTest, SellsAtADiscountAndPutsOn) {
  playerGoods::gain(gIDDef::GOLD, 10000);
  const double gold = playerGoods::count(gIDDef::GOLD);
  const Value entry = dressShopltCtrl::getShopId(kFrostForEver);
  EXPECT_EQ(shop().getShopOriginal(kFrostForEver), 6720);
  shop().buyInDressShop(entry, 1, true);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 4700);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kFrostForEver);
  tick(10 * 3600);  // the discount has ended
  EXPECT_TRUE(shop().getShopOriginal(kFrostForEver).isNothing());
  EXPECT_EQ(dressShopltCtrl::getCurrentPrice(entry), 6720);
  shop().buyInDressShop(dressShopltCtrl::getShopId(80510370), 1, true);  // not for sale
  EXPECT_FALSE(dresses().ownDress(80510370));
}

// The calendar announces these discounts, also for festivals that are weeks away.
TEST_F(DressTest, SomeCastlesCostLessWhileTheirFestivalIsOn) {
  for (const auto& [days, isOn] : {std::pair{0, true}, {8, true}, {4, false}, {9, true}}) {
    tick(days * kDay);
    ASSERT_EQ(
        module<activityShowCtrl>().isActivityOpen(gACtivityCenterUIEnum::GORGEOUS_CASTLE_ACTIVITY),
        isOn);
    int reduced = 0;
    for (const Value& good : shop().getDressShopList().lists[1].table().values())
      reduced += dressShopltCtrl::inDiscount(good["shopItemID"]);
    EXPECT_EQ(reduced >= 3, isOn) << reduced;
  }
}

TEST_F(DressTest, TakesOffWhatHasRunOut) {
  dresses().selectDress(kFrostForEver);  // the player doesn't own this look
  EXPECT_NE(dresses().getCurDressID(gDressType::CASTLE), kFrostForEver);
  dresses().selectDress(kGoldenPalaceDays);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kGoldenPalaceDays);
  listen("MESSAGE_ITEM_CASTLE_DRESS_CHANGE");
  tick(kDay);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kWorn) << "he has worn it before";
  EXPECT_FALSE(dresses().ownDress(kGoldenPalaceDays));
  EXPECT_FALSE(reply("MESSAGE_ITEM_CASTLE_DRESS_CHANGE").isEmpty());
}

TEST_F(DressTest, AWornLookLastsAsLongAsAnyOfItsDresses) {
  dresses().selectDress(kClassic);
  dresses().selectDress(kGoldenPalaceDays);
  playerGoods::gain(830017, 1);  // 30 days of the same look
  module<backpackCtrl>().reqUseItem(830017, 1);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kGoldenPalaceWeeks);
  dresses().selectDress(kGoldenPalaceDays);  // this dress has 21 hours left
  tick(kDay);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kGoldenPalaceWeeks);
  tick(30 * kDay);
  EXPECT_TRUE(dresses().getCurDressID(gDressType::CASTLE).isNothing());
}

// When the time of a look is over, the castle wears the look before it again. Otherwise the player
// would lose days that they have paid for.
TEST_F(DressTest, AMonthOfALookGoesOnWhenWeeksOfOthersAreOver) {
  constexpr int kEmeraldWeek = 80510201, kFrostWeek = 80510101;
  const auto worn = [] { return dresses().getCurDressID(gDressType::CASTLE); };
  for (int item : {830017, 830013, 830007}) {
    playerGoods::gain(item, 1);
    module<backpackCtrl>().reqUseItem(item, 1);
  }
  for (int look : {kGoldenPalaceWeeks, kEmeraldWeek, kFrostWeek}) dresses().selectDress(look);
  tick(7 * kDay);
  EXPECT_EQ(worn(), kGoldenPalaceWeeks);
  tick(30 * kDay);
  EXPECT_EQ(worn(), kWorn) << "his for ever";

  // A look that was replaced by one that the player owns for ever doesn't come back.
  playerGoods::gain(830017, 1);
  module<backpackCtrl>().reqUseItem(830017, 1);
  playerGoods::gain(830013, 1);
  module<backpackCtrl>().reqUseItem(830013, 1);
  for (int look : {kGoldenPalaceWeeks, kWorn, kEmeraldWeek}) dresses().selectDress(look);
  tick(7 * kDay);
  EXPECT_EQ(worn(), kWorn);
}

// The player has used the item for a month of a look while wearing another one.
TEST_F(DressTest, ALookComesBackForTheMonthThatFollowsItsWeek) {
  constexpr int kEmeraldWeek = 80510201, kEmeraldMonth = 80510202, kFrostWeek = 80510101,
                kForestWeek = 80510021;
  const auto use = [](int item) {
    playerGoods::gain(item, 1);
    module<backpackCtrl>().reqUseItem(item, 1);
  };
  use(830013);
  dresses().selectDress(kEmeraldWeek);
  tick(3 * kDay);
  use(830007);
  dresses().selectDress(kFrostWeek);
  use(830014);
  tick(4.5 * kDay);
  use(830004);
  dresses().selectDress(kForestWeek);
  tick(7 * kDay);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kEmeraldMonth);
}

// The player has gone back to the previous look, and has then used another item for the look that
// isn't worn now.
TEST_F(DressTest, ALookComesBackForTheTimeThatItHasGotUnworn) {
  constexpr int kEmeraldMonth = 80510202, kFrostMonth = 80510102, kForestWeek = 80510021;
  const auto use = [](int item) {
    playerGoods::gain(item, 1);
    module<backpackCtrl>().reqUseItem(item, 1);
  };
  use(830014);
  use(830008);
  for (int look : {kEmeraldMonth, kFrostMonth, kEmeraldMonth}) dresses().selectDress(look);
  use(830008);
  tick(30 * kDay);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kFrostMonth);

  // An older saved game, which remembers only one look.
  use(830004);
  dresses().selectDress(kForestWeek);
  records("dresses")["beforeTimed"].table().setById(gDressType::CASTLE, kFrostMonth);
  tick(7 * kDay);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), kFrostMonth);
}

TEST_F(DressTest, ALookThatIsHisForEverIsOwnedOnce) {
  const auto castles = [] { return dresses().getWardrobeOf(gDressType::CASTLE).size(); };
  dresses().selectDress(kGoldenPalaceDays);
  const int had = castles();
  playerGoods::gain(gIDDef::GOLD, 10000);
  shop().buyInDressShop(dressShopltCtrl::getShopId(80510210), 1, false);
  EXPECT_EQ(castles(), had) << "the days that were left tell him nothing any more";
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), 80510210);
}

TEST_F(DressTest, WhatNoScreenOffersIsWornWhenItIsUsed) {
  module<backpackCtrl>().reqUseItem(830059, 1);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE_EFFECT), 80570040);
  playerGoods::gain(830051, 1);
  module<backpackCtrl>().reqUseItem(830051, 1);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE_EFFECT), 80570021);
  tick(7 * kDay);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE_EFFECT), 80570040) << "it is his for ever";
  const Value castle = dresses().getCurDressID(gDressType::CASTLE);
  module<backpackCtrl>().reqUseItem(830013, 1);
  EXPECT_EQ(dresses().getCurDressID(gDressType::CASTLE), castle);
}

// In the edition `kest`, the player can change between two such effects only in the bag.
TEST_F(DressTest, AnEffectForEverReturnsToTheBagWhenAnotherReplacesIt) {
  constexpr int kRing = 830059, kRune = 830050, kOtherRuneForAWeek = 830051;
  const auto use = [](int item) { module<backpackCtrl>().reqUseItem(item, 1); };
  const auto worn = [] { return dresses().getCurDressID(gDressType::CASTLE_EFFECT); };
  playerGoods::gain(kRune, 1);
  playerGoods::gain(kOtherRuneForAWeek, 1);
  use(kRing);
  use(kOtherRuneForAWeek);
  EXPECT_EQ(playerGoods::count(kRing), 0) << "the ring comes back after the week";
  use(kRune);
  EXPECT_EQ(worn(), 80570010);
  EXPECT_EQ(playerGoods::count(kRing), 1);
  const double gold = playerGoods::count(gIDDef::GOLD);
  use(kRing);
  EXPECT_EQ(worn(), 80570040);
  EXPECT_EQ(playerGoods::count(kRing), 0);
  EXPECT_EQ(playerGoods::count(kRune), 1);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
}

// The player has days of the Golden Palace left, and gains weeks of it.
TEST_F(DressTest, ALookCountsOnceForAllItsLengths) {
  const auto bonuses = [] {
    double sum = 0;
    for (const Table::Entry& e : dresses().getAllDressBuff()) sum += e.value.num();
    return sum;
  };
  ASSERT_FALSE(dressltCtrl::getOwnBuff(kGoldenPalaceDays).isEmpty());
  const double before = bonuses();
  playerGoods::gain(830017, 1);
  module<backpackCtrl>().reqUseItem(830017, 1);
  ASSERT_TRUE(dresses().ownDress(kGoldenPalaceWeeks));
  EXPECT_EQ(bonuses(), before);
  tick(kDay);
  ASSERT_FALSE(dresses().ownDress(kGoldenPalaceDays));
  EXPECT_EQ(bonuses(), before) << "the weeks are left";
}

TEST_F(DressTest, ItemsGiveADressOrGold) {
  constexpr int kFrostWeek = 830007, kScarletWeek = 830010;
  skinCtrl& marks = module<skinCtrl>();
  EXPECT_TRUE(marks.isNewSkin(kFrostForEver));
  EXPECT_TRUE(marks.isNewDressType(gDressType::CASTLE));
  marks.readSkinRed(Table::list({kFrostWeek}));
  EXPECT_FALSE(marks.isNewSkin(kFrostForEver));

  playerGoods::gain(kFrostWeek, 1);
  module<backpackCtrl>().reqUseItem(kFrostWeek, 2);
  EXPECT_EQ(dresses().getRemainTimeOfDress(80510101), 14 * kDay);
  const double gold = playerGoods::count(gIDDef::GOLD);
  EXPECT_TRUE(dresses().ownDress(kScarletForEver));
  playerGoods::gain(kScarletWeek, 1);
  module<backpackCtrl>().reqUseItem(kScarletWeek, 1);
  EXPECT_FALSE(dresses().ownDress(80510121));
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 150);
}

TEST_F(DressTest, RewardsCastlesForEverOnce) {
  const double items = playerGoods::count(100104);
  dresses().receiveAward(3);  // the player owns only two castle looks
  dresses().receiveAward(1);  // already claimed
  EXPECT_EQ(dresses().getGatherReward().count(), 1);
  dresses().receiveAward(2);
  dresses().receiveAward(2);
  EXPECT_EQ(playerGoods::count(100104), items + 1);
}

TEST_F(DressTest, APlayerWhoHasAllCastlesForEverHasReachedEveryReward) {
  double castles = 0, points = 0;
  for (const Table::Entry& skin : dressltCtrl::getAllCastleDress()) {
    castles += !dressltCtrl::isClassic(skin.key);
    points += dressltCtrl::getPoints(skin.key);
  }
  for (const Value& honour : dressltCtrl::getHonourBuff().values())
    EXPECT_LE(honour["score"].num(), points);
  for (const Value& reward : dressltCtrl::getHaveCastleBuff().values())
    EXPECT_LE(reward["num"].num(), castles);
}

// The worn dress comes first, then the other owned ones, then those that are still in the bag.
TEST_F(DressTest, ListsTheWardrobe) {
  std::string castles;
  for (const Value& dress : dresses().getDressWardrobeData()[1].table().values())
    castles += dress["dressID"].text() + (dress["itemID"].isNothing() ? " " : "* ");
  EXPECT_EQ(castles, "80510010 80510211 80510120 80510021 80510000 80510101* 80510201* ");
  const shopCtrl::DressShop sold = shop().getDressShopList();
  EXPECT_EQ(sold.lists[1].table().size(), 18);
  EXPECT_EQ(sold.looks[1].table().count(), 8);
  EXPECT_EQ(sold.looks[1][8051021]["dressID"], 80510210);
}

}  // namespace
