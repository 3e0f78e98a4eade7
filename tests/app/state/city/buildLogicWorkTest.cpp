/*
 * These tests check when a building may be upgraded or pulled down, what that costs and which work
 * counts for quests. The functions of `buildLogic` answer with an error code or with a
 * `BuildAbility`, whose cost data is filled in on request. The orders themselves go through
 * `playerCity()`, and the tests then look at levels, gold and states. Several tests depend on how
 * the two builders stand at the start: the first is busy and the second is hired for a limited
 * time.
 */
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "realmTest.h"

using namespace buildLogic;

namespace {
int works = 0;  // building work that counts for the player's quests
// Each finished piece of work adds one, whatever its amount. The counter is shared by the whole
// program, so a test sets it to 0 before it counts.
const FeatureEntry<DeedListener> counting({[](PlayerDeed deed, double) {
  if (deed == PlayerDeed::Build) ++works;
}});
}  // namespace

class BuildLogicWorkTest : public RealmTest {};

TEST_F(BuildLogicWorkTest, TellsWhatAnUpgradeLacks) {
  // The last argument asks for the details. The result is false as a condition, yet its `data`
  // tells which requirement is missing.
  BuildAbility castle = isCanUpgrade(BUILDID::CASTLE, 0, {}, true);
  EXPECT_FALSE(castle);
  ASSERT_TRUE(castle.data);
  const Value walls = castle.data->_retPreCond()[1];
  EXPECT_EQ(walls["bid"], BUILDID::WALLS);
  EXPECT_EQ(walls["blv"], 16);
  EXPECT_FALSE(walls["isreach"].isTrue());
  EXPECT_FALSE(isCanUpgrade(BUILDID::CASTLE, 0).data) << "only when asked for";

  const double food = playerGoods::count(1002);
  // With none of this resource left the upgrade is refused, but the prices in gold are still
  // worked out. The price for finishing at once contains the one for the missing resources, so it
  // must be higher.
  playerGoods::gain(1002, -food);
  BuildAbility farm = isCanUpgrade(BUILDID::WATCH_TOWER, 0, {}, true);
  ASSERT_TRUE(farm.data);
  EXPECT_FALSE(farm);
  EXPECT_GT(farm.data->_resToGold(), 0);
  EXPECT_GT(farm.data->_immediatelyGold(), farm.data->_resToGold());
}

TEST_F(BuildLogicWorkTest, AnUpgradeAtOnceCostsWhatIsTold) {
  const struct {
    int bid, luckyEffect;
  } cases[] = {{BUILDID::WATCH_TOWER, 0},
               {BUILDID::WATCH_TOWER, gLuckyDayActivityEffectType::BUILD_UPGRADE},
               {BUILDID::MIRACLE, 0},  // this building costs war badges
               {BUILDID::MIRACLE, gLuckyDayActivityEffectType::BUILD_UPGRADE}};
  // Lifts the castle out of the way, as it limits the other buildings and each of them is upgraded
  // twice here.
  playerCity().getBuildCell(BUILDID::CASTLE, 0)->info().lv(30);
  playerGoods::gain(gIDDef::GOLD, 1e6);
  for (const auto& c : cases) {
    module<luckyDayActivityCtrl>().setEffect(c.luckyEffect);
    // Empties the stocks, so that gold has to pay for everything the upgrade needs.
    for (int id : {gIDDef::FOOD, gIDDef::WOOD, gBadgeItemID::COMMON_BADGE_ID})
      playerGoods::pay(id, playerGoods::count(id));
    const Building building = playerCity().getBuildCell(c.bid, 0)->info();
    const int lv = building.lv();
    const double gold = playerGoods::count(gIDDef::GOLD);
    // The price has to be asked after the effect is set and the stocks are empty, but before the
    // order, which changes the level and with it the price.
    const BuildAbility upgrade = isCanUpgrade(c.bid, 0, {}, true);
    playerCity().upgradeBuildReq(building.index(), OPERATE_MODE::IMMEDIATELY, c.bid);
    EXPECT_EQ(building.lv(), lv + 1) << c.bid;
    EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - upgrade.data->_immediatelyGold()) << c.bid;
  }
}

TEST_F(BuildLogicWorkTest, HighWarLevelsTakeAdvancedBadgesToo) {
  for (const auto& [level, badges] : {std::pair{39, 1}, {40, 2}}) {
    playerCity().getBuildCell(BUILDID::MIRACLE, 0)->info().lv(level);
    const BuildAbility upgrade = isCanUpgrade(BUILDID::MIRACLE, 0, {}, true);
    ASSERT_TRUE(upgrade.data);
    const Table needed = upgrade.data->_retCostWEs();
    EXPECT_EQ(needed.size(), badges);
    // The list is read from 1, so this is its last entry: at level 39 the common badge, at level
    // 40 the one with the next id.
    EXPECT_EQ(needed[badges]["toolid"], gBadgeItemID::COMMON_BADGE_ID + badges - 1);
  }
}

TEST_F(BuildLogicWorkTest, ABuilderMustBeFreeForLongEnough) {
  // The endless work takes 1e7 seconds, about 115 days, far longer than the second builder is
  // hired for.
  const BuildData brief = Table{{"_costtime", 60}}, endless = Table{{"_costtime", 1e7}};
  const int slot = playerCity().getBuildCell(BUILDID::WATCH_TOWER, 0)->info().index();
  // `upgrade` only answers here and starts nothing: the tower stays idle through three calls,
  // until `upgradeBuildReq` really begins the work.
  auto order = [&](int mode, const BuildData& data) {
    return upgrade(slot, mode, data, false, BUILDID::WATCH_TOWER);
  };
  // The first builder is busy; the second is hired for a day.
  EXPECT_EQ(order(OPERATE_MODE::NORMAL, brief), gErrDef::Err_None);
  EXPECT_EQ(order(OPERATE_MODE::NORMAL, endless), gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH);
  // Work done at once needs no builder, so its length doesn't matter.
  EXPECT_EQ(order(OPERATE_MODE::IMMEDIATELY, endless), gErrDef::Err_None);
  playerCity().upgradeBuildReq(slot, OPERATE_MODE::NORMAL, BUILDID::WATCH_TOWER);
  EXPECT_EQ(order(OPERATE_MODE::NORMAL, brief), gErrDef::Err_BUILDSTATE_NOT_NORMAL);
  EXPECT_EQ(getIdleBuildQueue().qtype, 0);
  EXPECT_EQ(isCanDemolish(BUILDID::FARM, 0), gErrDef::Err_QUEUE_BUSY);
  // The castle is refused for what it is, even though both builders are busy as well.
  EXPECT_EQ(isCanDemolish(BUILDID::CASTLE, 0), gErrDef::Err_BUILD_CANNOT_DEMOLISH);
}

TEST_F(BuildLogicWorkTest, ADemolitionNeedsABuilderForItsWholeTime) {
  const auto hire = module<queueCtrl>().queryQueue(gQueueTypeDef::zym_build_tracker_time);
  ASSERT_TRUE(hire);
  EXPECT_EQ(isCanDemolish(BUILDID::FARM, 0), gErrDef::Err_None);
  // Leaves five seconds of the hire, too few for the demolition. Once those are gone, too, the
  // answer stays the same and not "busy".
  queues::shorten(gQueueTypeDef::zym_build_tracker_time, hire->getRemainTime() - 5);
  EXPECT_EQ(isCanDemolish(BUILDID::FARM, 0), gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH);
  queues::shorten(gQueueTypeDef::zym_build_tracker_time, 5);
  EXPECT_EQ(isCanDemolish(BUILDID::FARM, 0), gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH)
      << "the second builder can be hired";
}

TEST_F(BuildLogicWorkTest, WhatIsBuiltCountsAndWhatIsPulledDownDoesNot) {
  const auto slotOf = [](int bid) { return playerCity().getBuildCell(bid, 0)->info().index(); };
  works = 0;
  playerGoods::gain(gIDDef::GOLD, 1e6);
  playerCity().upgradeBuildReq(slotOf(BUILDID::WATCH_TOWER), OPERATE_MODE::IMMEDIATELY,
                               BUILDID::WATCH_TOWER);
  EXPECT_EQ(works, 1);
  playerCity().unlockBuildReq(slotOf(BUILDID::ELITE_PALACE), BUILDID::ELITE_PALACE);
  EXPECT_EQ(works, 2) << "the quest's way leads to locked buildings, too";
  playerCity().demolishBuildReq(slotOf(BUILDID::FARM), {});
  // Shows that the demolition has begun; otherwise the unchanged count below would prove nothing.
  EXPECT_EQ(playerCity().getBuildCell(BUILDID::FARM, 0)->info().state(), BUILD_STATE::DEMOLISHING);
  EXPECT_EQ(works, 2);
}
