/*
 * These tests check how soldiers and traps are trained, promoted, healed and counted. Questions
 * about what is allowed go to `armyLogic`, while orders go to `armyCtrl`, which changes the stock
 * at once or leaves the work to a queue. A queued order then ends through `tick` or is undone by
 * `cancelQueueReq`, and the tests compare counts from before and after. The exact numbers rest on
 * the player that `RealmTest` sets up, so a change to that player's levels or goods changes them
 * too.
 */
#include "app/common/tables/keyedTables.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "realmTest.h"

namespace {

// Both totals live as long as the test program, so a test that reads them has to set them to zero
// first.
double recruits = 0, healed = 0;  // soldiers that count for the player's quests
// The amounts are added up, not the calls: one order for 10 soldiers adds 10.
const FeatureEntry<DeedListener> counting({[](PlayerDeed deed, double amount) {
  if (deed == PlayerDeed::Recruit) recruits += amount;
  if (deed == PlayerDeed::Heal) healed += amount;
}});

using ArmyLogicTest = RealmTest;

TEST_F(ArmyLogicTest, SoldiersAreStrongAgainstWhomTheirTipNames) {
  constexpr std::pair<std::string_view, int> kFoes[] = {
      {"infantry", gArmySpeciality::infantryAkRestrain},
      {"cavalry", gArmySpeciality::cavalryRestrain},
      {"archers", gArmySpeciality::archerRestrain},
      {"walls", gArmySpeciality::cityWarAkPlus}};
  // The space at the end belongs to the prefix, because what follows it must equal a key of
  // `kFoes` exactly.
  constexpr std::string_view kStrong = "Strong against ";
  for (const Value& id : armyltCtrl::ids().values()) {
    const std::string tip = armyDesRead::getTip(id);
    if (!tip.starts_with(kStrong)) continue;
    // Cuts out the foe between the prefix and the final character. "Strong against cavalry." has
    // 23 characters, the prefix 15, so 23 - 15 - 1 = 7 characters remain: "cavalry".
    const auto foe = std::ranges::find(
        kFoes, std::string_view(tip).substr(kStrong.size(), tip.size() - kStrong.size() - 1),
        &std::pair<std::string_view, int>::first);
    // This has to stop the test, since `foe` is dereferenced below and the end of the array can't
    // be.
    ASSERT_NE(foe, std::end(kFoes)) << tip;
    const Table skills = armyltCtrl::armyAttr(id, ARMY_ATTR::SPECIALITY).table();
    EXPECT_TRUE(VornDisInList(foe->second, skills)) << id.text() << ": " << tip;
  }
}

TEST_F(ArmyLogicTest, ABuildingTrainsWhatItsLevelUnlocks) {
  // The player's barracks are at level 15.
  auto [kinds, best] = armyLogic::getCanTrainList(BUILDID::BARRACKS);
  // The list holds locked kinds as well and is read from index 1. `best` is the last index that
  // may be trained, so 6 is open and 7 is not.
  ASSERT_EQ(kinds.size(), 12);
  EXPECT_EQ(kinds[1].armyid(), 401);
  EXPECT_EQ(best, 6);
  EXPECT_TRUE(kinds[6].iscantrain());
  EXPECT_FALSE(kinds[7].iscantrain());
  // The castle trains nobody, which shows as an index of 0.
  EXPECT_EQ(armyLogic::getCanTrainList(BUILDID::CASTLE).maxIndex, 0);

  auto [isOk, cost] = armyLogic::isCanTrain(BUILDID::BARRACKS, 401);
  EXPECT_TRUE(isOk);
  EXPECT_NEAR(cost._costTime(), 6.15, 0.01);  // 8 without bonuses
  EXPECT_EQ(cost._costRes()[1].resid(), gIDDef::FOOD);
  // `rescount` is what one soldier costs and `curcount` what the player holds. The step below
  // takes away exactly those 842500, so that the stock is 0.
  EXPECT_EQ(cost._costRes()[1].rescount(), 40);
  EXPECT_EQ(cost._costRes()[1].curcount(), 842500);
  EXPECT_FALSE(cost._costElitePointInfo());
  EXPECT_FALSE(armyLogic::isCanTrain(BUILDID::BARRACKS, 412).isOk);
  // A refusal still carries the full cost, here four resources, so a caller can show the price of
  // a locked kind.
  EXPECT_EQ(armyLogic::isCanTrain(BUILDID::BARRACKS, 412).cost._costRes().size(), 4);
  EXPECT_FALSE(armyLogic::isCanTrain(BUILDID::RANGE, 401).isOk);

  playerGoods::gain(gIDDef::FOOD, -842500);
  auto withoutFood = armyLogic::isCanTrain(BUILDID::BARRACKS, 401);
  EXPECT_TRUE(withoutFood.isOk) << "food can be bought";
  EXPECT_EQ(withoutFood.cost._costRes()[1].curcount(), 0);
}

TEST_F(ArmyLogicTest, TrapsAreNeverWounded) {
  armyCtrl& army = module<armyCtrl>();
  const double traps = army.getArmyCount(801, gArmyOpType::normal);
  EXPECT_GT(traps, 0);
  EXPECT_EQ(army.getArmyCount(801, gArmyOpType::wounded), 0);
  EXPECT_EQ(army.getArmyCount(801, gArmyOpType::all), traps);
}

// A higher id alone doesn't allow a promotion: 405 is refused although 406 exists, while 404 can
// still rise.
TEST_F(ArmyLogicTest, PromotionLeadsToTheBestOfTheSameType) {
  const struct {
    int armyId;
    bool canBePromoted;
  } cases[] = {{401, true}, {402, true}, {403, true}, {404, true}, {405, false}, {406, false}};
  for (const auto& c : cases)
    EXPECT_EQ(armyLogic::isCanPromotion(c.armyId), c.canBePromoted) << c.armyId;
}

TEST_F(ArmyLogicTest, NoTrainingHoldsMoreThanTheBuildingsAllow) {
  armyCtrl& army = module<armyCtrl>();
  const double most = armyLogic::getMaxTrainCount(BUILDID::RANGE).total;
  // With this much gold, a refusal below can only come from the limit or the lock, not from the
  // price.
  playerGoods::gain(gIDDef::GOLD, 1e9);
  // Orders at once and returns how many soldiers really joined. A refused order shows up as 0, as
  // the request itself returns nothing that is looked at here.
  auto trained = [&](int armyId, double count) {
    const double before = army.getArmyCount(armyId, gArmyOpType::normal);
    army.trainArmyReq(BUILDID::RANGE, armyId, count, OPERATE_MODE::IMMEDIATELY);
    return army.getArmyCount(armyId, gArmyOpType::normal) - before;
  };
  EXPECT_GT(most, 500);
  // An order that is too large is dropped as a whole and not cut down to the limit.
  EXPECT_EQ(trained(601, most + 1), 0);
  EXPECT_EQ(trained(601, most), most);
  EXPECT_EQ(trained(612, 1), 0) << "still locked";
}

TEST_F(ArmyLogicTest, ADrillPlanMakesOneTrainingLarger) {
  armyCtrl& army = module<armyCtrl>();
  // Asks again at each call, because the limit changes whenever a plan is used up or given back.
  const auto most = [] { return armyLogic::getMaxTrainCount(BUILDID::RANGE).total; };
  const auto train = [&](double count) {
    army.trainArmyReq(BUILDID::RANGE, 601, count, OPERATE_MODE::IMMEDIATELY);
  };
  // The limit already contains the next plan's 300, so taking them off leaves what the building
  // allows by itself.
  playerGoods::gain(gIDDef::GOLD, 1e9);
  // The player has used two plans for 300 soldiers each, and now uses one for 100.
  const double usual = most() - 300;
  module<backpackCtrl>().reqUseItem(406201, 1);
  EXPECT_EQ(army.getSingleAddInfo()["itemCount"].num(), 3);
  train(usual);
  EXPECT_EQ(most(), usual + 300) << "not needed";
  // One soldier above the usual limit is enough to use up a whole plan of 300. The second such
  // plan takes its place, so `most()` stays at `usual + 300`.
  train(usual + 1);
  army.trainArmyReq(BUILDID::RANGE, 601, usual + 300, OPERATE_MODE::NORMAL);
  // The queued training holds the second plan of 300, which leaves the one for 100 to raise the
  // limit.
  EXPECT_EQ(most(), usual + 100);
  const auto qtype = buildDescribeRead::getQueueType(BUILDID::RANGE);
  // Cancelling gives the plan back, so the same 300 can be spent again by the order at once below.
  // After that the plan for 100 is used, and none is left.
  module<queueCtrl>().cancelQueueReq(*qtype);
  EXPECT_EQ(most(), usual + 300) << "it wasn't held";
  train(usual + 300);
  EXPECT_EQ(most(), usual + 100);
  train(usual + 100);
  EXPECT_EQ(most(), usual);
  EXPECT_EQ(army.getSingleAddInfo()["itemCount"].num(), 0);
}

TEST_F(ArmyLogicTest, SoldiersCountOnceTheyCanFight) {
  const int works[] = {*buildDescribeRead::getQueueType(BUILDID::RANGE),
                       gQueueTypeDef::hostpital_queue};
  // Starts one training and one healing. It can be called a second time only because the first
  // round was cancelled and both queues are free again.
  const auto order = [] {
    module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 601, 10, OPERATE_MODE::NORMAL);
    module<armyCtrl>().cureWoundedArmyReq({{"404", 100}}, OPERATE_MODE::NORMAL);
  };
  recruits = healed = 0;
  order();
  for (int qtype : works) module<queueCtrl>().cancelQueueReq(qtype);
  order();
  // Covers the cancelled round and the one just ordered: neither may count before its work is
  // done.
  EXPECT_EQ(recruits + healed, 0);
  // Shortening takes away the remaining time, and the tick after it lets the finished work be
  // handed over.
  for (int qtype : works) queues::shorten(qtype, 1e6);
  tick(1);
  EXPECT_EQ(recruits, 10);
  EXPECT_EQ(healed, 100);
}

TEST_F(ArmyLogicTest, EliteSoldiersThatWereTrainedCanFight) {
  // `Building` is a handle on the city's data, so setting the level on the loop's copy changes the
  // real building.
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::ELITE_PALACE) building.lv(6);
  armyCtrl& army = module<armyCtrl>();
  const double before = army.getArmyCount(906, gArmyOpType::normal);
  army.trainArmyReq(BUILDID::ELITE_PALACE, 906, 10, OPERATE_MODE::NORMAL);
  tick(30 * 86400);
  tick(1);
  EXPECT_EQ(army.getArmyCount(906, gArmyOpType::normal), before + 10);
}

TEST_F(ArmyLogicTest, HalfTheElitePointsOfATrainingComeBack) {
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::ELITE_PALACE) building.lv(6);
  armyCtrl& army = module<armyCtrl>();
  const double before = army.getElitePoint();
  army.trainArmyReq(BUILDID::ELITE_PALACE, 906, 10, OPERATE_MODE::NORMAL);
  const double cost = before - army.getElitePoint();
  // Guards the check at the end: had the order been refused, the cost would be 0 and half of it
  // would match without proving anything.
  EXPECT_GT(cost, 0);
  module<queueCtrl>().cancelQueueReq(gQueueTypeDef::elite_queue);
  EXPECT_EQ(army.getElitePoint(), before - cost / 2);
}

TEST_F(ArmyLogicTest, LevelsComeFromTheIds) {
  // The last two digits give the level: 412 gives 12 and 10002405 gives 5.
  EXPECT_EQ(armyLogic::getArmyLV(412), 12);
  EXPECT_EQ(armyLogic::getArmyLV(10002405), 5);
  EXPECT_EQ(armyLogic::getArmyOrTrapLv(803), 3);
  EXPECT_EQ(armyLogic::getArmyClassByArmyId(604), gArmyClass::archer);
}

TEST_F(ArmyLogicTest, TheLuckyDayMakesTrainingCheaper) {
  auto& day = module<luckyDayActivityCtrl>();
  // Measures the price by the food that really leaves the stock, so it needs an order that is
  // accepted.
  auto paidFor = [&](double count) {
    const double before = playerGoods::count(gIDDef::FOOD);
    module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 601, count, OPERATE_MODE::NORMAL);
    return before - playerGoods::count(gIDDef::FOOD);
  };
  day.setEffect(gLuckyDayActivityEffectType::BUILD_UPGRADE);
  // A fifth is taken off and the result is a whole number: 101 * 0.8 = 80.8 becomes 81. The effect
  // for building leaves the price of training at 101.
  EXPECT_EQ(day.getResultCost(gIDDef::FOOD, 101, gLuckyDayActivityEffectType::BUILD_UPGRADE), 81);
  EXPECT_EQ(day.getResultCost(gIDDef::FOOD, 101, gLuckyDayActivityEffectType::TRAIN_SOLDIERS), 101);
  day.setEffect(gLuckyDayActivityEffectType::TRAIN_SOLDIERS);
  // Ten soldiers cost 40 food each, so 400 becomes 320.
  EXPECT_EQ(paidFor(10), 320);
  // The day ends the effect and also the first training, so the second order finds the range free
  // and pays the full 400.
  tick(86400);
  EXPECT_EQ(day.getCurEffectType(), 0);
  EXPECT_EQ(paidFor(10), 400);
}

}  // namespace
