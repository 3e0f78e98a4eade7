#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/costs/giftOffers.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/widgets/scrollView.h"
#include "gameTest.h"

using StoreTest = GameTest;

TEST_F(StoreTest, WhatCantBeBoughtAnyMoreIsOfferedNoMore) {
  constexpr int kOfLevel17 = 8501;
  const std::string name = rechargeRead::getGiftName(kOfLevel17);
  Building castle = *playerCity().findMeant(BUILDID::CASTLE, {}, {});
  castle.lv(17);
  VornDOpenCastleGiftView(kOfLevel17, gRechargeEntranceEnumV3::ROAD31);
  step(1);
  castle.lv(18);
  tap(beside(name, "Button_buy"));
  step(1);
  EXPECT_FALSE(reads(name));
}

TEST_F(StoreTest, NobodyPaysMoneyForWhatHisCastleIsTooLowFor) {
  Building castle = *playerCity().findMeant(BUILDID::CASTLE, {}, {});
  constexpr int kLifeWater = 70529, kBadges = 8104;
  for (const auto& [pack, level, isOffered] :
       {std::tuple{kBadges, 14, false}, {kBadges, 15, true}, {kLifeWater, 5, true}}) {
    castle.lv(level);
    VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD25, {{"giftId", pack}});
    step(1);
    EXPECT_EQ(reads(rechargeRead::getGiftName(pack)), isOffered) << pack << " " << level;
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(StoreTest, APackShowsAllThatIsInIt) {
  for (const char* language : {"en", "ar"}) {
    play({.edition = "zym", .language = language});
    playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(17);
    for (auto [pack, count] : {std::pair{8501, 7}, {8103, 5}}) {
      VornDOpenCastleGiftView(pack, gRechargeEntranceEnumV3::ROAD31);
      step(1);
      auto& goods =
          static_cast<ScrollView&>(beside(rechargeRead::getGiftName(pack), "ScrollView_goods"));
      EXPECT_GE(goods.innerSize().width, count * goods.inner().children()[0]->width());
      drag(goods, {VornDFIsRA() ? 400.0 : -400.0, 0});
      step(1);
      EXPECT_NEAR(goods.percent(), VornDFIsRA() ? 0 : 100, 1) << "the last one is seen";
    }
  }
}

// The desktop's own store says that it takes no money.
TEST_F(StoreTest, FromTheGoldButtonToTheGoods) {
  for (auto [language, notice] : {std::pair{"en", "no money is paid"}, {"ar", "لا يُدفع أي مال"}}) {
    play({.language = language});
    const double gold = playerGoods::count(gIDDef::GOLD);
    tap("Button_gold");
    step(1);
    const std::string name = rechargeRead::getGiftName(8001);
    tap(beside(name, "Button_buy"));
    step(0.5);
    EXPECT_TRUE(reads(notice));
    EXPECT_TRUE(reads("US $0.99"));
    tap("Button_no");
    step(0.5);
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold);
    tap(beside(name, "Button_buy"));
    step(0.5);
    tap("Button_yes");
    step(1);
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold + 200);
    EXPECT_TRUE(reads(i18n("reward_get_title"))) << "what came is shown";
  }
}

TEST_F(StoreTest, TheRewardOfTheDaysFirstPurchaseWaitsAmongTheEvents) {
  const auto waiting = [] {
    return module<activityShowCtrl>()
        .getReceiveStatusAndNum(gACtivityCenterUIEnum::DAILY_LOGIN)
        .count;
  };
  const int before = waiting();
  for (int i = 0; i < 2; ++i) {
    tap("Button_gold");
    step(1);
    tap(beside(rechargeRead::getGiftName(8001), "Button_buy"));
    step(0.5);
    forget();
    tap("Button_yes");
    step(1);
    EXPECT_EQ(waiting(), i ? before : before + 1);
    EXPECT_FALSE(sent("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH").empty());
    VornDRemoveAllPanelFromManager();
    module<rechargeActivityCtrl>().getDialyFirstRechargeRewards();
    step(1);
    EXPECT_EQ(waiting(), before);
    VornDRemoveAllPanelFromManager();
    step(1);
  }
}
