#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "clientTest.h"

namespace {

constexpr int kAtOnce = OPERATE_MODE::IMMEDIATELY;

const std::pair<const char*, void (*)()> works[] = {
    {"build", [] { playerCity().addBuildReq(1118, kAtOnce, BUILDID::HOSTPITAL); }},
    {"upgrade",
     [] {
       const int slot = playerCity().find(BUILDID::WATCH_TOWER, 0)->index();
       playerCity().upgradeBuildReq(slot, kAtOnce, BUILDID::WATCH_TOWER);
     }},
    {"research", [] { module<technologyCtrl>().instantResearch(22001, {}); }},
    {"train", [] { module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 601, 10, kAtOnce); }},
    {"promote",
     [] { module<armyCtrl>().promotionArmyReq(BUILDID::DRILL_GROUDS, 406, 100, kAtOnce, 404); }},
    {"heal", [] {
       module<armyCtrl>().cureWoundedArmyReq({{"404", 100}}, kAtOnce);
     }}};

double gold() { return playerGoods::count(gIDDef::GOLD); }

void spendResources() {
  const ActsAtOnce another;
  for (int id : {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
    playerGoods::pay(id, playerGoods::count(id));
}

}  // namespace

using WorkPricesTest = ClientTest;

// On a slow network, earlier work may use up resources that were there when the player saw the
// price.
TEST_F(WorkPricesTest, GoldOnlyReplacesWhatWasMissingWhenItWasOffered) {
  for (const auto& [name, order] : works) {
    SCOPED_TRACE(name);
    begin({.edition = "kest"});
    const InGame game(*this);
    const double before = gold();
    replies({.seconds = 2});
    order();
    step(1);
    spendResources();
    step(1.5);
    EXPECT_TRUE(reads("changed in the meantime"));
    EXPECT_EQ(gold(), before);
  }
}

// The work ended by itself before the order arrived, and the player has begun new work.
TEST_F(WorkPricesTest, ALateOrderForFinishedWorkDoesNotAffectTheNextWork) {
  constexpr int kQueue = gQueueTypeDef::technology_upgrade_queue, kSpeedUp = 200104;
  void (*const orders[])() = {
      [] { module<queueCtrl>().speedUpQueueReq(kQueue, SPEEDUP_TYPE::GOLD); },
      [] { module<queueCtrl>().cancelQueueReq(kQueue); },
      [] {
        module<backpackCtrl>().reqUseItem(kSpeedUp, 1, Table{{"qtype", kQueue}});
      }};
  for (const auto order : orders) {
    begin({.edition = "kest"});
    const InGame game(*this);
    step(0.1);
    clock_.step(module<queueCtrl>().queryQueue(kQueue)->getRemainTime() - 1);
    replies({.seconds = 4});
    order();
    step(2);
    {
      const ActsAtOnce next;
      module<technologyCtrl>().research(22001, UPGRADE_CONDITION::RESOURCES_ENOUGH);
    }
    ASSERT_TRUE(module<queueCtrl>().queryQueue(kQueue));
    const double before = gold(), items = playerGoods::count(kSpeedUp),
                 end = module<queueCtrl>().queryQueue(kQueue)->finishTime();
    step(3);
    ASSERT_TRUE(module<queueCtrl>().queryQueue(kQueue));
    EXPECT_EQ(module<queueCtrl>().queryQueue(kQueue)->finishTime(), end);
    EXPECT_EQ(gold(), before);
    EXPECT_EQ(playerGoods::count(kSpeedUp), items);
  }
}

// An impatient player taps "Upgrade now" and then "Upgrade".
TEST_F(WorkPricesTest, APlayerWhoOrdersALevelInTwoWaysPaysOnce) {
  const std::pair<const char*, void (*)(int mode)> ways[] = {
      {"upgrade",
       [](int mode) {
         const int slot = playerCity().find(BUILDID::WATCH_TOWER, 0)->index();
         playerCity().upgradeBuildReq(slot, mode, BUILDID::WATCH_TOWER);
       }},
      {"research", [](int mode) {
         technologyCtrl& college = module<technologyCtrl>();
         mode == kAtOnce ? college.instantResearch(22001)
                         : college.research(22001, UPGRADE_CONDITION::RESOURCES_ENOUGH);
       }}};
  for (const auto& [name, order] : ways) {
    SCOPED_TRACE(name);
    begin({.edition = "kest"});
    {
      const ActsAtOnce ended;
      module<queueCtrl>().cancelQueueReq(gQueueTypeDef::technology_upgrade_queue);
    }
    const InGame game(*this);
    replies({.seconds = 2});
    order(kAtOnce);
    step(1);
    order(OPERATE_MODE::NORMAL);
    step(1.2);
    const double wood = playerGoods::count(gIDDef::WOOD);
    step(1);
    EXPECT_GE(playerGoods::count(gIDDef::WOOD), wood);
    EXPECT_TRUE(reads("changed in the meantime"));
  }
}

TEST_F(WorkPricesTest, AnOrderThatIsRepeatedAfterALostAnswerIsPaidOnceEvenIfThePriceRose) {
  for (const auto& [name, order] : works) {
    SCOPED_TRACE(name);
    begin({.edition = "kest"});
    // While a builder is idle, a new building costs no gold.
    if (const int idle = buildLogic::getIdleBuildQueue().qtype)
      queues::start(idle, 7200, {{"bid", BUILDID::WALLS}, {"iid", 0}});
    const InGame game(*this);
    const double before = gold();
    replies({.isAnswerLost = true});
    order();
    step(1);
    const double after = gold();
    EXPECT_LT(after, before);
    spendResources();
    replies({});
    order();
    step(1);
    EXPECT_EQ(gold(), after);
  }
}

// The player saw the ordered work begin and end, and orders the same again.
TEST_F(WorkPricesTest, APlayerWhoGotNoAnswerCanOrderTheSameAgainAfterTheWork) {
  const std::tuple<const char*, int, void (*)()> orders[] = {
      {"upgrade", gQueueTypeDef::free_build_queue,
       [] {
         const int slot = playerCity().find(BUILDID::WATCH_TOWER, 0)->index();
         playerCity().upgradeBuildReq(slot, OPERATE_MODE::NORMAL, BUILDID::WATCH_TOWER);
       }},
      {"research", gQueueTypeDef::technology_upgrade_queue,
       [] { module<technologyCtrl>().research(22001, UPGRADE_CONDITION::RESOURCES_ENOUGH); }},
      {"train", gQueueTypeDef::range_queue,
       [] { module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 601, 10, OPERATE_MODE::NORMAL); }},
      {"heal", gQueueTypeDef::hostpital_queue, [] {
         module<armyCtrl>().cureWoundedArmyReq({{"404", 10}}, OPERATE_MODE::NORMAL);
       }}};
  for (const auto& [name, qtype, order] : orders) {
    SCOPED_TRACE(name);
    begin({.edition = "kest"});
    const auto isBusy = [qtype = qtype] {
      return module<queueCtrl>().queryQueue(qtype).has_value();
    };
    const auto hurry = [qtype = qtype] {
      module<queueCtrl>().speedUpQueueReq(qtype, SPEEDUP_TYPE::GOLD);
    };
    if (isBusy()) hurry();
    const InGame game(*this);
    replies({.isAnswerLost = true});
    for (int i = 0; i < 2; ++i) {
      order();
      step(0.5);
      EXPECT_TRUE(isBusy()) << i;
      hurry();
      step(0.5);
      EXPECT_FALSE(isBusy()) << i;
    }
  }
}

// On a slow network, the player taps "Upgrade" on a farm twice. Another builder finishes a
// different farm in between, which mustn't turn the second tap into a new order.
TEST_F(WorkPricesTest, ASecondTapIsNoNewOrderWhenAnotherBuilderFinishes) {
  begin({.edition = "kest"});
  {
    const ActsAtOnce before;
    module<queueCtrl>().speedUpQueueReq(gQueueTypeDef::free_build_queue, SPEEDUP_TYPE::GOLD);
    const int farm = BUILDID::FARM;
    queues::start(gQueueTypeDef::charge_build_queue, 2,
                  {{"bid", farm}, {"build_type", farm}, {"iid", 1}});
  }
  const InGame game(*this);
  replies({.seconds = 4});
  for (int i = 0; i < 2; ++i) {
    const int slot = playerCity().find(BUILDID::FARM, 0)->index();
    playerCity().upgradeBuildReq(slot, OPERATE_MODE::NORMAL, BUILDID::FARM);
    step(3);
  }
  step(2);
  EXPECT_TRUE(module<queueCtrl>().queryQueue(gQueueTypeDef::free_build_queue));
  EXPECT_FALSE(reads("This building is busy."));
}
