#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/city/cityBuildings.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "clientTest.h"
#include "engine/pictures/sprite.h"

using VipCenterTest = ClientTest;

TEST_F(VipCenterTest, PointsRaiseTheLevel) {
  playerGoods::gain(gIDDef::VIP_POINT, 145);
  open("vipCenterViewV2");
  EXPECT_EQ(text("Text_level"), "VIP 6");
  tap("Button_points");
  tap("Button_use");
  step(0.5);
  EXPECT_EQ(module<vipCtrl>().getCurrentVipPoint(), 3805);
  EXPECT_EQ(text("Text_level"), "VIP 7");
}

TEST_F(VipCenterTest, AHigherLevelLeavesMoreOfAWorkFree) {
  const double free = buildLogic::getFreeSpeedUpTime();
  open("buildCreateInfoPanel");
  playerGoods::gain(gIDDef::VIP_POINT, 150);
  step(0.1);
  EXPECT_TRUE(reads(">8</font> minutes can be sped up for free")) << "what is open tells it, too";
  ASSERT_EQ(module<vipCtrl>().getCurrentVipLv(), 7);
  EXPECT_EQ(buildLogic::getFreeSpeedUpTime(), free + 60);
  tap("Button_free_info");
  EXPECT_EQ(dynamic_cast<Image&>(node("img_source")).frameName(), vipLocalData::getVipChatSprite(8))
      << "the level that brings one more";
  queues::start(gQueueTypeDef::free_build_queue, free + 30);
  module<queueCtrl>().speedUpQueueReq(gQueueTypeDef::free_build_queue, SPEEDUP_TYPE::FREE);
  EXPECT_FALSE(module<queueCtrl>().queryQueue(gQueueTypeDef::free_build_queue));
}

// Each level adds a permanent advantage, or a look in its gift.
TEST_F(VipCenterTest, EveryLevelBringsMoreThanTheLast) {
  using namespace vipLocalData;
  for (int lv = 2; lv <= VIP_MAX_LV; ++lv) {
    bool hasLook = false;
    for (const Value& id : getExclusiveGift(lv).values())
      hasLook |= backpackltCtrl::getResultType(id) == gItemEffectDef::DRESS;
    EXPECT_TRUE(hasLook || getFreeTime(lv) > getFreeTime(lv - 1) ||
                getMarchCount(lv) > getMarchCount(lv - 1) ||
                getArmyCompileCount(lv) > getArmyCompileCount(lv - 1))
        << lv;
  }
}

TEST_F(VipCenterTest, GoldBuysTimeAndGifts) {
  auto& vip = module<vipCtrl>();
  auto& lord = module<lordInfoCtrl>();
  playerGoods::gain(gIDDef::GOLD, 10000);
  double gold = lord.currency(gIDDef::GOLD), seconds = vip.activeSeconds();
  open("vipCenterViewV2");
  tap(beside("One more day", "Button_gold"));
  step(0.5);
  EXPECT_NEAR(vip.activeSeconds(), seconds + 24 * 3600, 2);
  EXPECT_EQ(lord.currency(gIDDef::GOLD), gold - 100);
  tap(beside("Buy", "Button_gold"));
  step(0.5);
  EXPECT_EQ(lord.currency(gIDDef::GOLD), gold - 100) << "asks first";
  tap("OK");
  step(0.5);
  EXPECT_EQ(lord.currency(gIDDef::GOLD), gold - 580);
  EXPECT_TRUE(reads("You have this pack."));
  tap("Button_next");
  EXPECT_TRUE(reads("On sale from VIP 7 on."));
}

TEST_F(VipCenterTest, TwoQuickTapsBuyOneDay) {
  auto& lord = module<lordInfoCtrl>();
  open("vipCenterViewV2");
  const double gold = lord.currency(gIDDef::GOLD);
  for (int days : {1, 2}) {
    for (int i = 0; i < 2; ++i) {
      tap(beside("One more day", "Button_gold"));
      step(0.1);
    }
    EXPECT_EQ(lord.currency(gIDDef::GOLD), gold - 100 * days);
    step(0.5);
  }
}

TEST_F(VipCenterTest, AHighLevelBringsTheSecondBuilder) {
  EXPECT_FALSE(gHasPersitChargeBuildQueue());
  playerGoods::gain(gIDDef::VIP_POINT, 1e5);
  EXPECT_TRUE(gHasPersitChargeBuildQueue());
}
