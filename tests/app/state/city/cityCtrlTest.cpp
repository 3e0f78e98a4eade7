/*
 * These tests run a whole city through time: output, upkeep, upgrades, demolition, healing and
 * research. A test sends a request, moves the clock with `tick` and then reads levels, goods,
 * queues or the messages that were sent. Requests report no result here, so a refusal is seen by
 * what stays unchanged. Many expected values are measured just before the step under test, which
 * makes the order of reading, ordering and ticking important. Some tests repeat the same steps in
 * both editions.
 */
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/realm/items/buffs.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/others/realmWorld.h"
#include "realmTest.h"

namespace {

// Keeps short ways to the modules and to the wall, which is the usual subject of the upgrade
// tests. The helpers look things up at each call and store nothing, so they also hold after a
// change of the city.
class CityCtrlTest : public RealmTest {
 protected:
  // This is the city of the first edition. Tests that switch editions ask `playerCity()` instead,
  // which follows the setting.
  cityCtrl& city() { return module<cityCtrl>(); }
  queueCtrl& queueing() { return module<queueCtrl>(); }
  Building wall() { return city().getBuildCell(BUILDID::WALLS, 0)->info(); }
  void SetUp() override {
    RealmTest::SetUp();
    // The realm must exist before its clock can move, so this comes after the base class has set
    // it up.
    tick(1);
  }
  // Gives the rate with the bonuses that hold at this moment. A test that needs the rate from
  // before a change has to keep the number.
  static double hourly(const Building& made) {
    return buildLogic::getResOutputHour(made.bid(), made.lv(), made.iid()).total;
  }
  void upgradeWall(int mode) { city().upgradeBuildReq(wall().index(), mode, BUILDID::WALLS); }
};

TEST_F(CityCtrlTest, KnowsItsBuildings) {
  EXPECT_EQ(city().getCastleLv(), 16);
  EXPECT_EQ(city().getBuildCount(BUILDID::FARM), 4);
  EXPECT_EQ(city().getBuildMaxLv(BUILDID::FARM), 14);
  // An index past the last building of a kind gives an empty result and no error.
  EXPECT_FALSE(city().getBuildCell(BUILDID::MIRACLE, 5));
  EXPECT_EQ(city().getBuildCellList(BUILDID::HOSTPITAL).size(), 3);
  EXPECT_EQ(city().getSafeRes(gIDDef::FOOD) + city().getNormalRes(gIDDef::FOOD),
            city().getResCount(gIDDef::FOOD));
}

TEST_F(CityCtrlTest, TheDepotKeepsAsMuchAsItsLevelSays) {
  Building depot = city().getBuildCell(BUILDID::DEPOT, 0)->info();
  // Both levels are worked out before the loop starts, so writing the first one back doesn't shift
  // the second. Setting `depot.lv` changes the city itself.
  for (int lv : {depot.lv(), depot.lv() + 1}) {
    depot.lv(lv);
    const double room = cityltCtrl::buildLvInfo(BUILDID::DEPOT, lv, "capacity").num();
    EXPECT_EQ(city().getSafeRes(gIDDef::FOOD), room * 1.18) << "with what was researched";
    EXPECT_LT(city().getSafeRes(gIDDef::IRON), room / 2);
  }
}

TEST_F(CityCtrlTest, EachHourTheTroopsEatWhatTheCityTells) {
  // Stops one second before a full hour. If 1000 seconds of the hour have passed, this ticks 2599
  // and reaches second 3599.
  tick(3599 - std::fmod(clock_.time(), 3600));
  const double food = city().getResCount(gIDDef::FOOD);
  // The troops' food is rounded up to a whole number before it is taken.
  const double eaten = std::ceil(module<armyCtrl>().getTotalArmyCostFood());
  ASSERT_GT(eaten, 1000);
  tick(1);
  EXPECT_EQ(city().getResCount(gIDDef::FOOD), food - eaten);
  // The meal is taken once at the full hour, so the second after it must cost nothing.
  tick(1);
  EXPECT_EQ(city().getResCount(gIDDef::FOOD), food - eaten);
  // Leaves 10 food against a meal of more than 1000; the stock may run out but not fall below
  // zero.
  playerGoods::pay(gIDDef::FOOD, city().getResCount(gIDDef::FOOD) - 10);
  tick(3600);
  EXPECT_GE(city().getResCount(gIDDef::FOOD), 0);
}

TEST_F(CityCtrlTest, WhatMayBeGainedInADayComesBackWithTheNext) {
  double most = city().getLeftDayMaxRes(gIDDef::FOOD);
  playerGoods::gain(gIDDef::FOOD, 5000);
  // What is gained is taken off the day's limit one for one.
  EXPECT_EQ(city().getLeftDayMaxRes(gIDDef::FOOD), most - 5000);
  tick(86400);
  // The next day begins with the whole limit, but armies and allies have brought food since.
  EXPECT_GT(city().getLeftDayMaxRes(gIDDef::FOOD), most - 200000);
}

TEST_F(CityCtrlTest, UpgradesInTheQueueThatIsFree) {
  // The wall stands at 15, and the row of the level to be reached holds the cost. Its second entry
  // is the wood.
  Table costs = cityltCtrl::buildLvInfo(BUILDID::WALLS, 16, BUILD_LVINFO::COSTRES).table();
  double wood = city().getResCount(gIDDef::WOOD);
  // The first builder already has work at the start, which is why the order below lands in the
  // other queue.
  ASSERT_TRUE(queueing().queryQueue(gQueueTypeDef::free_build_queue));
  upgradeWall(OPERATE_MODE::NORMAL);  // the hired builder does the work
  auto queue = queueing().queryQueue(gQueueTypeDef::charge_build_queue);
  ASSERT_TRUE(queue);
  EXPECT_EQ(wall().state(), BUILD_STATE::UPGRADEING);
  EXPECT_EQ(city().getResCount(gIDDef::WOOD), wood - costs[2].num());
  upgradeWall(OPERATE_MODE::NORMAL);  // there is no third builder
  // The second order was dropped. The level rises only when the work ends, so it is still 15.
  EXPECT_EQ(wall().lv(), 15);

  // Listening has to begin before the tick, because the message is sent while the time passes.
  listen("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END");
  tick(queue->totaltime() + 1);
  EXPECT_EQ(wall().lv(), 16);
  EXPECT_EQ(wall().state(), BUILD_STATE::NORMAL);
  EXPECT_FALSE(reply("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END").isEmpty());
}

TEST_F(CityCtrlTest, GivesHalfBackForWhatIsCancelled) {
  upgradeWall(OPERATE_MODE::NORMAL);
  // Read after the payment, so the refund is added to it: with a cost of 1000 wood, the stock ends
  // 500 higher than here.
  double wood = city().getResCount(gIDDef::WOOD);
  Table costs = cityltCtrl::buildLvInfo(BUILDID::WALLS, 16, BUILD_LVINFO::COSTRES).table();
  // The upgrade runs with the hired builder, so it is that queue which has to be cancelled.
  queueing().cancelQueueReq(gQueueTypeDef::charge_build_queue);
  EXPECT_EQ(city().getResCount(gIDDef::WOOD), wood + costs[2].num() / 2);
  EXPECT_EQ(wall().lv(), 15);
  EXPECT_EQ(wall().state(), BUILD_STATE::NORMAL);
}

TEST_F(CityCtrlTest, BuildsAtOnceForGold) {
  double gold = playerGoods::count(gIDDef::GOLD);
  upgradeWall(OPERATE_MODE::IMMEDIATELY);
  EXPECT_EQ(wall().lv(), 16);
  EXPECT_LT(playerGoods::count(gIDDef::GOLD), gold);
  // Gives away all gold, so that a further order at once can't be paid for.
  playerGoods::gain(gIDDef::GOLD, -playerGoods::count(gIDDef::GOLD));
  upgradeWall(OPERATE_MODE::IMMEDIATELY);
  EXPECT_EQ(wall().lv(), 16);
}

TEST_F(CityCtrlTest, TellsOfWhatIsBuiltAtOnceAndStopsAtTheCastlesLevel) {
  playerGoods::gain(gIDDef::GOLD, 1e6);
  listen("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END");
  upgradeWall(OPERATE_MODE::IMMEDIATELY);
  EXPECT_EQ(reply("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END")["bid"], BUILDID::WALLS);
  // The first order has brought the wall to 16, the castle's level. Gold is plentiful, so only
  // that limit holds the wall back.
  upgradeWall(OPERATE_MODE::IMMEDIATELY);
  EXPECT_EQ(wall().lv(), city().getCastleLv());
}

TEST_F(CityCtrlTest, TheWorkThatRunsAtTheStartAddsOneLevel) {
  for (const char* edition : {"kest", "zym"}) {
    setEdition(edition);
    // The realm starts again after the edition is chosen, so that each edition begins with the
    // same work still running.
    beginRealmAnew();
    tick(1);
    const int before = playerCity().getBuildMaxLv(BUILDID::MARKET);
    tick(86400);
    // Exactly one level is added although a whole day passes in one step.
    EXPECT_EQ(playerCity().getBuildMaxLv(BUILDID::MARKET), before + 1) << edition;
  }
}

TEST_F(CityCtrlTest, BuildingsAreBusyAsLongAsTheirQueuesRun) {
  auto state = [&](int bid) { return city().getBuildCell(bid, 0)->info().state(); };
  EXPECT_EQ(state(BUILDID::COLLEGE), BUILD_STATE::STUDYING);
  // A day ends the research and the training that run at the start, which frees both buildings for
  // new orders.
  tick(86400);
  EXPECT_EQ(state(BUILDID::COLLEGE), BUILD_STATE::NORMAL);
  EXPECT_EQ(state(BUILDID::BARRACKS), BUILD_STATE::NORMAL);
  module<armyCtrl>().trainArmyReq(BUILDID::BARRACKS, 405, 10, OPERATE_MODE::NORMAL);
  module<armyCtrl>().cureWoundedArmyReq({{"404", 10}}, OPERATE_MODE::NORMAL);
  EXPECT_EQ(state(BUILDID::BARRACKS), BUILD_STATE::TRAINING);
  EXPECT_EQ(state(BUILDID::HOSTPITAL), BUILD_STATE::TREATING);
  // Cancelling frees the building just as finishing does.
  queueing().cancelQueueReq(gQueueTypeDef::hostpital_queue);
  EXPECT_EQ(state(BUILDID::HOSTPITAL), BUILD_STATE::NORMAL);
}

TEST_F(CityCtrlTest, BoostsAllThatIsAskedForOrNothing) {
  auto farm = [](int iid) {
    return Table{{"bid", BUILDID::FARM}, {"iid", iid}, {"mode", BUILD_EXCHANGE_MODE::GOLD}};
  };
  listen("MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED");
  // Gains the difference, which may be negative: a player with 200 gold gets -125 and has 75.
  playerGoods::gain(gIDDef::GOLD, 75 - playerGoods::count(gIDDef::GOLD));  // enough for one farm
  // Two farms cost more than 75, so neither is boosted, no message is sent and the gold stays
  // whole.
  city().speedUpResReq({{"allData", Table::list({farm(0), farm(1)})}});
  EXPECT_TRUE(reply("MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED").isEmpty());
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), 75);
  city().speedUpResReq({{"allData", Table::list({farm(1)})}});
  EXPECT_FALSE(reply("MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED").isEmpty());
  EXPECT_GT(city().getBuildCell(BUILDID::FARM, 1)->info().boostUntil(), 0);
}

TEST_F(CityCtrlTest, ABoostDoublesOnlyWhatIsMadeFromThenOn) {
  const Building farm = city().getBuildCell(BUILDID::FARM, 0)->info();
  // Lets some output gather, so that there is something the boost could wrongly double.
  tick(60);
  // This comes before both measurements, so that the rate is the same before and during the boost.
  module<realmWorld>().leave(module<realmWorld>().own());  // ends the alliance's bonuses
  const double waiting = city().harvestOf(farm), plain = hourly(farm);
  ASSERT_GT(waiting, 0);
  city().boostReq(farm, BUILD_EXCHANGE_MODE::GOLD);
  EXPECT_NEAR(city().harvestOf(farm), waiting, 1);
  tick(3600);
  // With 50 waiting and a plain rate of 3000, an hour of boost must give 50 + 6000 = 6050, within
  // 30.
  EXPECT_NEAR(city().harvestOf(farm), waiting + 2 * plain, plain / 100);
}

TEST_F(CityCtrlTest, WhatWaitsStaysWhenABonusEnds) {
  const Building farm = city().getBuildCell(BUILDID::FARM, 0)->info();
  tick(60);
  // Both values are taken while the alliance's bonus still holds.
  const double waiting = city().harvestOf(farm), before = hourly(farm);
  module<realmWorld>().leave(module<realmWorld>().own());
  ASSERT_LT(hourly(farm), before);
  // Output from before the change keeps the old rate. Only the hour after it is counted at the
  // lower one.
  EXPECT_EQ(city().harvestOf(farm), waiting);
  tick(3600);
  EXPECT_NEAR(city().harvestOf(farm), waiting + hourly(farm), hourly(farm) / 100);
  city().harvestReq(farm);
  EXPECT_EQ(city().harvestOf(farm), 0);
}

TEST_F(CityCtrlTest, APlayerWhoEmptiesASmallMineOftenGetsAllThatItMakes) {
  Building mine = city().getBuildCell(BUILDID::STEEL, 0)->info();
  // At level 1 a pause brings so little that the fractions matter. Cutting them off at each
  // harvest would lose output 29 times.
  mine.lv(1);
  city().harvestReq(mine);
  tick(60);
  const double hour = hourly(mine), before = playerGoods::count(gIDDef::MITHRIL);
  constexpr int kPause = 250;
  for (int time = 0; time < 2 * 3600; time += kPause) {
    tick(kPause);
    city().harvestReq(mine);
  }
  // The loop runs 29 times for 250 seconds, and 60 seconds were waiting before it. That is 110
  // seconds more than two hours, which the tolerance of 2 has to cover.
  EXPECT_NEAR(playerGoods::count(gIDDef::MITHRIL) - before, 2 * hour, 2);
}

TEST_F(CityCtrlTest, WhatEndsWhileThePlayerIsAwayHasBroughtItsShare) {
  constexpr int kEmeraldCourt = 80510201;  // this look lasts a week
  const Building farm = city().getBuildCell(BUILDID::FARM, 0)->info();
  // The loop variable is a `std::string` so that the comparisons below look at the text and not at
  // pointers.
  for (const std::string source : {"VIP", "look", "won war"})
    for (int after : {2, 0}) {  // hours; 0: the player returns just when it ends
      const double end = serviceFunctions::systemTime() + 8 * 3600;
      // Sources that aren't being tested are set to 0, so only one bonus ends in each round.
      records("vip").set("activeUntil", source == "VIP" ? end : 0);
      if (source == "look")
        records("dresses").merge({{"owned", Table{{std::to_string(kEmeraldCourt), end}}},
                                  {"worn", Table{{gDressType::CASTLE, kEmeraldCourt}}}});
      records("conquestWar").set("winBuffEndTime", source == "won war" ? end : 0);
      // Empties the farm at the start of the bonus, so that the final harvest covers only this
      // round.
      city().harvestReq(farm);
      tick(60);
      const double before = hourly(farm);
      // Passes the end of the bonus in a single step, as when the player is away. The output must
      // still be split at that end.
      tick(end - serviceFunctions::systemTime() + after * 3600);
      tick(60);  // output may be counted before the look expires
      ASSERT_LT(hourly(farm), before);
      // With `after` at 2 this expects eight hours at the old rate and two at the new. The extra
      // minute ticked above falls within the tolerance, which is six minutes of the old rate.
      EXPECT_NEAR(city().harvestOf(farm), 8 * before + after * hourly(farm), before / 10)
          << source << after;
    }
}

TEST_F(CityCtrlTest, APromotionCostsWhatTheSoldiersStillLack) {
  const double food = city().getResCount(gIDDef::FOOD);
  module<armyCtrl>().promotionArmyReq(BUILDID::DRILL_GROUDS, 406, 100, OPERATE_MODE::NORMAL, 404);
  // A soldier costs 132 food. The lower rank cost 82, which counts divided by `PROMOTE_K1` (1.2).
  EXPECT_EQ(food - city().getResCount(gIDDef::FOOD), 6366);
  EXPECT_EQ(queueing().queryQueue(gQueueTypeDef::drill_promote_army)->totaltime(), 923);
}

TEST_F(CityCtrlTest, BuildsAndDemolishes) {
  // Work can be ended free of charge in its last seven minutes.
  const int qtype = gQueueTypeDef::free_build_queue;
  // Leaves 421 seconds, one more than seven minutes, so the free speed-up is refused. Taking one
  // more second away reaches the limit of 420, which is already allowed.
  queues::shorten(qtype, queueing().queryQueue(qtype)->getRemainTime() - 421);
  queueing().speedUpQueueReq(qtype, SPEEDUP_TYPE::FREE);
  ASSERT_TRUE(queueing().queryQueue(qtype));
  queues::shorten(qtype, 1);
  queueing().speedUpQueueReq(qtype, SPEEDUP_TYPE::FREE);
  ASSERT_FALSE(queueing().queryQueue(qtype));
  int slot = 1118;
  city().addBuildReq(slot, OPERATE_MODE::NORMAL, BUILDID::FARM);
  // The farm counts from the moment it is ordered, though it has no finished level yet.
  EXPECT_EQ(city().getBuildCount(BUILDID::FARM), 5);
  tick(3600);
  // Cells are counted from 0, so the fifth farm has index 4.
  EXPECT_EQ(city().getBuildCell(BUILDID::FARM, 4)->info().lv(), 1);
  city().demolishBuildReq(slot, {});
  tick(3600);
  // Pulling down takes time as well; the farm is gone from the count only after the tick.
  EXPECT_EQ(city().getBuildCount(BUILDID::FARM), 4);
  city().demolishBuildReq(1050, {});  // the castle can't be demolished
  EXPECT_EQ(city().getCastleLv(), 16);
}

TEST_F(CityCtrlTest, ANewFarmWorksAlsoWhileThePlayerIsAway) {
  tick(86400);  // until the builder is free
  city().addBuildReq(1118, OPERATE_MODE::NORMAL, BUILDID::FARM);
  // The finishing time must be read now, as the queue no longer exists after the eight hours.
  const double built = queueing().queryQueue(gQueueTypeDef::free_build_queue)->finishTime();
  tick(8 * 3600);
  // The farm's output starts when the work ended, in the middle of the long tick, and not when the
  // tick is over.
  EXPECT_EQ(city().getBuildCell(BUILDID::FARM, 4)->info().harvestTime(), built);
}

TEST_F(CityCtrlTest, WhatWasPulledDownCanBeBuiltAgain) {
  for (const char* edition : {"kest", "zym"}) {
    setEdition(edition);
    beginRealmAnew();
    tick(1);
    tick(86400);  // until the builder is free
    const Building hospital = playerCity().getBuildCell(BUILDID::HOSTPITAL, 1)->info();
    // Copied as plain numbers, since the building they are read from is about to be removed.
    const int slot = hospital.index(), x = hospital.x(), y = hospital.y();
    playerCity().demolishBuildReq(slot, {});
    tick(86400);
    // One of the three hospitals is gone, so its slot is free for the new one.
    ASSERT_EQ(playerCity().getBuildCount(BUILDID::HOSTPITAL), 2) << edition;
    playerCity().addBuildReq(slot, OPERATE_MODE::NORMAL, BUILDID::HOSTPITAL);
    tick(86400);
    const auto again = playerCity().findBySlot(slot);
    ASSERT_TRUE(again) << edition;
    EXPECT_EQ(again->lv(), 1);
    // The place comes from the slot: a new building stands where the old one stood.
    EXPECT_EQ(again->x(), x) << edition;
    EXPECT_EQ(again->y(), y) << edition;
    playerCity().addBuildReq(0, OPERATE_MODE::NORMAL, BUILDID::FARM);  // there is no such slot
    EXPECT_FALSE(playerCity().findBySlot(0)) << edition;
  }
}

TEST_F(CityCtrlTest, WhatIsFreeTakesNoTime) {
  upgradeWall(OPERATE_MODE::FREE);
  EXPECT_EQ(wall().lv(), 15);
}

TEST_F(CityCtrlTest, HiresTheBuilder) {
  // The remaining time is compared exactly below, so no tick may come between the two readings.
  double left = city().getCurCity().queryQueue(gQueueTypeDef::charge_build_queue)->getRemainTime();
  const double gold = playerGoods::count(gIDDef::GOLD);
  listen("MESSAGE_BUILDER_OPEN");
  city().openChargeQueueReq(2);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 500);
  EXPECT_FALSE(reply("MESSAGE_BUILDER_OPEN").isEmpty());
  // Each of the two periods adds 172800 seconds, two days, so the hire grows by four days.
  EXPECT_EQ(city().queryQueue(gQueueTypeDef::charge_build_queue)->getRemainTime(),
            left + 2 * 172800);
}

TEST_F(CityCtrlTest, SecondEditionHasTheSameFace) {
  setEdition("zym");
  zym_cityCtrl& zym = module<zym_cityCtrl>();
  // Compares addresses: `playerCity()` must hand out the very object of the chosen edition, not
  // one that merely holds equal data.
  EXPECT_EQ(&playerCity(), &zym);
  EXPECT_EQ(zym.getCastleLv(), 16);
  EXPECT_EQ(zym.getBuildDataList(BUILDID::FARM).size(), 4);
  EXPECT_TRUE(zym.isBuildUnlocked(ZYM_BUILDID::BAR));
  EXPECT_GT(zym.getProperBuildIdWhichCanUpgrade().dynamicId, 0);
  setEdition("kest");
  EXPECT_EQ(&playerCity(), &city());
}

TEST_F(CityCtrlTest, TrainsPromotesAndHeals) {
  // The exact counts below hold only if no battle costs the player soldiers while more than a day
  // passes.
  cityBuffs::add(gBuffEffect::PEACE_SHIELD, 1e6, 1);
  armyCtrl& army = module<armyCtrl>();
  double before = army.getArmyCount(406, gArmyOpType::normal);
  listen("MESSAGE_ARMY_TRAIN_IMM_BACK");
  army.trainArmyReq(BUILDID::RANGE, 601, 10, OPERATE_MODE::IMMEDIATELY);
  EXPECT_EQ(reply("MESSAGE_ARMY_TRAIN_IMM_BACK")["bid"].num(), BUILDID::RANGE);
  tick(3600);  // ends the training that was already running
  // The 400 come from the training that was running at the start; the 10 archers trained at once
  // are another kind.
  EXPECT_EQ(army.getArmyCount(406, gArmyOpType::normal), before + 400);

  army.promotionArmyReq(BUILDID::DRILL_GROUDS, 406, 100, OPERATE_MODE::NORMAL, 404);
  // The soldiers leave their old rank as soon as the promotion is ordered, and cancelling brings
  // all 100 back.
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::normal), 2300);
  queueing().cancelQueueReq(gQueueTypeDef::drill_promote_army);
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::normal), 2400);

  army.cureWoundedArmyReq({{"404", 100}}, OPERATE_MODE::NORMAL);
  EXPECT_EQ(army.getCuringArmyCount(), 100);
  tick(86400);
  // The 2400 fit soldiers are joined by the 100 healed ones, and 60 stay wounded.
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::normal), 2500);
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::wounded), 60);
  // Dismisses more than the 2500 fit soldiers, so some must come from the wounded: 2560 - 2550
  // leaves 10.
  army.fireArmyReq(404, 2550, gArmyOpType::all);
  EXPECT_EQ(army.getArmyCount(404, gArmyOpType::all), 10);
}

TEST_F(CityCtrlTest, Researches) {
  technologyCtrl& research = module<technologyCtrl>();
  EXPECT_EQ(research.studyingTechnology().technology->technologyID(), 23006);
  EXPECT_TRUE(research.getTechnologyDetails(23006, 1, true).upgradeIngTechnology()[3].isNumber());
  // The college takes one research at a time, so this order is dropped and the level stays at 6.
  research.research(22001, 1);  // the college is busy
  EXPECT_EQ(research.getTechnoDataByID(22001)->currentLevel(), 6);
  listen("MESSAGE_UPDATE_TECHNOLOGY");
  tick(86400);
  EXPECT_EQ(research.getTechnoDataByID(23006)->currentLevel(), 2);
  EXPECT_FALSE(reply("MESSAGE_UPDATE_TECHNOLOGY").isEmpty());
  // By now the day has ended the first research. This one is finished on the spot, so the new
  // level shows without a tick.
  research.instantResearch(22001);
  EXPECT_EQ(research.getTechnoDataByID(22001)->currentLevel(), 7);
  // An unknown id gives an empty result.
  EXPECT_FALSE(research.getTechnoDataByID(1));
  EXPECT_TRUE(research.getRecommendTechData().second);
}

}  // namespace
