// The player gets what research, buffs and the alliance promise, and pays what the screen shows.
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/digging.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "realmTest.h"

namespace {

class PlayerBonusTest : public RealmTest {
 protected:
  void SetUp() override {
    RealmTest::SetUp();
    playerGoods::gain(gIDDef::GOLD, 1e6);
    playerCity().getBuildCell(BUILDID::COLLEGE, 0)->info().lv(30);
  }

  // Researches a technology, and everything that it needs first.
  static void research(int tid, int level = 1) {
    const Table needed = collegeDesRead::row(tid)["needTech"].table();
    for (int i = 1; i < needed.size(); i += 2)
      research(needed[i].integer(), needed[i + 1].integer());
    technologyCtrl& college = module<technologyCtrl>();
    const int has = college.getTechnoDataByID(tid)->currentLevel();
    for (int i = has; i < level; ++i) college.instantResearch(tid);
    EXPECT_GE(college.getTechnoDataByID(tid)->currentLevel(), level) << tid;
  }

  MarchQueue armyAtField(int kind = 2);
  // Returns the army's load, including what it gains by digging faster.
  static double loadOf(const MarchQueue& march) {
    return march.data()["load"].num() * (1 + march.data()["haste"].num());
  }

  static double costOf(int tid) {
    const technologyCtrl& college = module<technologyCtrl>();
    const int level = college.getTechnoDataByID(tid)->currentLevel();
    return college.getTechnologyDetails(tid, level).resources()[1]["consumeResource"].num();
  }
};

TEST_F(PlayerBonusTest, CheaperBuildingsCostWhatTheyShow) {
  const auto shown = [] {
    return buildLogic::isCanUpgrade(BUILDID::WATCH_TOWER, 0, {}, true)
        .data->_retCostRes()[1]["rescount"]
        .num();
  };
  const Building tower = playerCity().getBuildCell(BUILDID::WATCH_TOWER, 0)->info();
  const double before = shown();
  research(22006, 2);
  EXPECT_EQ(shown(), std::ceil(before * 0.98));
  const double wood = playerGoods::count(gIDDef::WOOD), price = shown();
  playerCity().upgradeBuildReq(tower.index(), OPERATE_MODE::NORMAL, BUILDID::WATCH_TOWER);
  EXPECT_EQ(wood - playerGoods::count(gIDDef::WOOD), price);
}

TEST_F(PlayerBonusTest, ALibraryMakesItsOwnTreeCheaper) {
  const double resources = costOf(21003), military = costOf(23002);
  research(22007);
  EXPECT_EQ(costOf(21003), std::ceil(resources * 0.99));
  EXPECT_EQ(costOf(23002), military);
}

// A lucky day lowers the price further, both the one that is shown and the one that is paid.
TEST_F(PlayerBonusTest, GoldForAWorkAtOnceIsWhatItsScreenShows) {
  playerGoods::gain(gIDDef::WOOD, -playerGoods::count(gIDDef::WOOD));
  const auto spent = [](auto&& work) {
    const double before = playerGoods::count(gIDDef::GOLD);
    work();
    return before - playerGoods::count(gIDDef::GOLD);
  };
  using namespace gLuckyDayActivityEffectType;
  for (int effect : {0, int(BUILD_UPGRADE), int(TECHNOLOGY_RESEARCH)}) {
    module<luckyDayActivityCtrl>().setEffect(effect);
    technologyCtrl& college = module<technologyCtrl>();
    const int level = college.getTechnoDataByID(23002)->currentLevel();
    const double research = college.getTechnologyDetails(23002, level, true).cost();
    EXPECT_EQ(spent([&] { college.instantResearch(23002); }), research) << effect;

    const auto tower = buildLogic::isCanUpgrade(BUILDID::WATCH_TOWER, 0, {}, true).data;
    const int slot = playerCity().getBuildCell(BUILDID::WATCH_TOWER, 0)->info().index();
    EXPECT_EQ(spent([&] {
                playerCity().upgradeBuildReq(slot, OPERATE_MODE::IMMEDIATELY, BUILDID::WATCH_TOWER);
              }),
              tower->_immediatelyGold())
        << effect;
  }
}

TEST_F(PlayerBonusTest, VipTimeBringsItsBonusesAndTakesThemAlong) {
  const double fast = bonusOf(PlayerBonus::Building);
  records("vip").set("activeUntil", 0);
  const double slow = bonusOf(PlayerBonus::Building);
  EXPECT_NEAR(fast - slow, 0.1, 1e-6);
  module<vipCtrl>().reqBuyActiveDay();
  tick();
  EXPECT_NEAR(bonusOf(PlayerBonus::Building), fast, 1e-6);
}

TEST_F(PlayerBonusTest, CellarsKeepMore) {
  // The cellars keep 4 % more by research, 1 % by a dress and 13 % by the watch tower.
  EXPECT_EQ(playerCity().getSafeRes(gIDDef::FOOD), 354000);
  research(21006, 3);
  EXPECT_EQ(playerCity().getSafeRes(gIDDef::FOOD), 360000);
}

TEST_F(PlayerBonusTest, AnItemHalvesWhatTheArmyEats) {
  const double before = module<armyCtrl>().getTotalArmyCostFood();
  const double saved = bonusOf(PlayerBonus::ArmyFood);
  playerGoods::gain(300341, 1);
  module<backpackCtrl>().reqUseItem(300341, 1, {});
  EXPECT_NEAR(module<armyCtrl>().getTotalArmyCostFood(), before * (0.5 - saved) / (1 - saved),
              0.01);
}

TEST_F(PlayerBonusTest, StaminaComesBackUntilItIsFull) {
  const auto stamina = [] { return module<lordInfoCtrl>().getBaseInfo().physical(); };
  EXPECT_EQ(stamina(), 74);
  tick(355);
  EXPECT_EQ(stamina(), 74);
  tick(10);
  EXPECT_EQ(stamina(), 75);
  research(22008);
  tick(3600);
  EXPECT_EQ(stamina(), 85);
  tick(86400);
  EXPECT_EQ(stamina(), 102) << "research that hurries it makes room for more";
  playerGoods::gain(gIDDef::STAMINA, 50);
  tick(86400);
  EXPECT_EQ(stamina(), 152);
}

// Sends an army to a field, and returns it when it has just begun to dig. Fields of kind 2 hold
// food, those of kind 1 gold.
MarchQueue PlayerBonusTest::armyAtField(int kind) {
  std::optional<MapObject> field;
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapObjTypeResource && object.objId() == kind)
      field = object;
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeCollResource,
                .toPoint = {field->x(), field->y()},
                .army = Table::list({Table{{"id", 404}, {"num", 1000}}})});
  const MarchQueue march = map.getMapEventList()[map.getDispatchQueueCount()];
  tick(march.moveTime() + 2);
  EXPECT_TRUE(march.isWorking());
  return march;
}

// An army digs until it is fully loaded, and is faster with more research. If it is called back, it
// brings what it has dug so far.
TEST_F(PlayerBonusTest, AnArmyBringsHomeWhatItDug) {
  const MarchQueue march = armyAtField();
  const double whole = march.getStatusRemainTime();
  EXPECT_GT(whole, 600);
  tick(whole / 2);
  module<kingdomMapCtrl>().reqBackQueueById(march.id());
  const Value dug = march.data()["gathered"][1];
  EXPECT_EQ(dug["id"], gIDDef::FOOD);
  EXPECT_NEAR(dug["num"].num(), loadOf(march) / 2, 100);
  tick(march.moveTime() - 5);  // the city may have been plundered meanwhile
  const double food = playerGoods::count(gIDDef::FOOD);
  tick(7);
  EXPECT_GE(playerGoods::count(gIDDef::FOOD), food + dug["num"].num());
}

// An army brings only a few pieces of gold. The fractions must add up to another piece after some
// time.
TEST_F(PlayerBonusTest, NoGrainOfGoldIsLost) {
  constexpr int kArmies = 6;
  double brought = 0, dug = 0;
  for (int i = 0; i < kArmies; ++i) {
    const MarchQueue march = armyAtField(1);
    const Table work = march.data();
    dug += std::min(work["load"].num(), march.to()["lv"].num() * 20000) *
           (1 + work["haste"].num()) / 5000;
    tick(march.getStatusRemainTime() + 1);
    brought += work["gathered"][1]["num"].num();
    tick(march.moveTime() + 5);
  }
  ASSERT_GT(dug / kArmies - std::floor(dug / kArmies), 0.2) << "else none could be lost";
  EXPECT_EQ(brought, std::floor(dug + 1e-6));
}

// A player who looks in once a day gains nothing from work that ends earlier in the night. So
// whatever is done faster also brings more at a time.
TEST_F(PlayerBonusTest, WhatIsFasterBringsMoreToWhoComesOnceADay) {
  // Removes what drill plans add, a fixed number of soldiers.
  module<armyCtrl>().getSingleAddInfo().set("addCount", 0);
  const auto batch = [](int bid) { return armyLogic::getMaxTrainCount(bid).total; };
  const auto dug = [](double load, int field) {
    const Table to{{"objType", gMapObjTypeDef::mapObjTypeResource}, {"objId", field}, {"lv", 5}};
    const MarchQueue army = Table{{"uid", ownUid()},
                                  {"totalNum", 5000},
                                  {"statusEndTime", 1},  // the army has finished digging
                                  {"to", to},
                                  {"data", Table{{"load", load}}}};
    return fieldDigging::dugBy(army)[1]["num"].num();
  };
  const auto restedFor = [this](double seconds) {
    LordBase lord = records("lordInfo")["base"];
    lord.physical(0);
    tick(seconds);
    return lord.physical();
  };
  struct Work {
    const char* name;
    PlayerBonus bonus;
    int buff;
    std::function<double()> ofADay;
  };
  using enum PlayerBonus;
  const Work works[] = {
      {"soldiers", Training, gBuffEffect::TRAIN_SPEED_BOOST, [&] { return batch(BUILDID::RANGE); }},
      {"traps", TrapBuilding, gBuffEffect::MAKE_TRAP_SPEED_BOOST,
       [&] { return batch(BUILDID::FORTRESS); }},
      {"a full load", Gathering, gBuffEffect::GATHER_SPEED_BOOST, [&] { return dug(50000, 2); }},
      {"a whole field", Gathering, gBuffEffect::GATHER_SPEED_BOOST, [&] { return dug(1e9, 4); }},
      {"stamina", Stamina, gBuffEffect::STAMINA_RECOVER_SPEED_BOOST,
       [&] { return restedFor(86400); }},
  };
  for (const Work& work : works) {
    const double before = work.ofADay(), usual = 1 + bonusOf(work.bonus);
    records("buffs")["effects"].table().setById(gBuffSource::OFFICIAL,
                                                Table{{std::to_string(work.buff), 300}});
    EXPECT_NEAR(work.ofADay() / before, (usual + 0.3) / usual, 0.01) << work.name;
    records("buffs")["effects"].table().setById(gBuffSource::OFFICIAL, {});
  }
}

TEST_F(PlayerBonusTest, AGatheringBoostHelpsThoseWhoAreAtWork) {
  records("buffs")["city"].table().setById(gBuffEffect::GATHER_SPEED_BOOST, {});
  const MarchQueue march = armyAtField();
  tick(march.getStatusRemainTime() / 2);
  const double left = march.getStatusRemainTime(), bonus = bonusOf(PlayerBonus::Gathering);
  playerGoods::gain(300311, 1);
  module<backpackCtrl>().reqUseItem(300311, 1);
  tick(1);
  EXPECT_NEAR(bonusOf(PlayerBonus::Gathering), bonus + 0.5, 1e-9);
  const double quicker = left * (1 + bonus) / (1.5 + bonus);
  EXPECT_NEAR(march.getStatusRemainTime(), quicker, 3);
  tick(5);
  module<kingdomMapCtrl>().reqBackQueueById(march.id());
  EXPECT_NEAR(march.data()["gathered"][1]["num"].num(), loadOf(march) / 2, 100);
}

TEST_F(PlayerBonusTest, AGatheringBoostHelpsInAMineAsLongAsItLasts) {
  constexpr double kHour = 3600, kDay = 24 * kHour;
  records("buffs")["city"].table().setById(gBuffEffect::GATHER_SPEED_BOOST, {});
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeSuperResource,
                .toPoint = {404, 411},
                .army = Table::list({Table{{"id", 404}, {"num", 1000}}})});
  const MarchQueue march = map.getMapEventList()[map.getDispatchQueueCount()];
  tick(march.moveTime() + 1);
  ASSERT_TRUE(march.isWorking());
  const auto dug = [&] { return module<allianceBuild>().dugBy(march)[1]["num"].num(); };
  tick(10 * kHour);
  const double byTheHour = dug() / 10;
  playerGoods::gain(300311, 1);
  module<backpackCtrl>().reqUseItem(300311, 1);
  tick(1);
  EXPECT_NEAR(dug(), 10 * byTheHour, 5) << "what was dug before stays as it is";
  tick(2 * kDay);
  const double boosted = byTheHour + 0.5 * 1000 * kingdomMapCtrl::kDiggingPerSoldier;
  EXPECT_NEAR(dug(), 34 * byTheHour + 24 * boosted, 10) << "it lasted a day";
}

TEST_F(PlayerBonusTest, AGatheringBoostHelpsWhoComesToAMineWhileThePlayerIsAway) {
  constexpr double kHour = 3600;
  const auto digFor = [](double seconds) {
    return 1000 * kingdomMapCtrl::kDiggingPerSoldier * seconds / kHour;
  };
  records("buffs")["city"].table().setById(gBuffEffect::GATHER_SPEED_BOOST, {});
  const double bonus = bonusOf(PlayerBonus::Gathering) + bonusOf(PlayerBonus::FoodGathering);
  playerGoods::gain(300311, 1);
  module<backpackCtrl>().reqUseItem(300311, 1);
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  map.dispatch({.queueType = gMapMoveLineServerType::moveLineTypeSuperResource,
                .toPoint = {404, 411},
                .army = Table::list({Table{{"id", 404}, {"num", 1000}}})});
  const MarchQueue march = map.getMapEventList()[map.getDispatchQueueCount()];
  const double way = march.moveTime();
  tick(1);
  tick(48 * kHour);
  ASSERT_TRUE(march.isWorking());
  const double num = module<allianceBuild>().dugBy(march)[1]["num"].num();
  EXPECT_NEAR(num, digFor(48 * kHour - way) * (1 + bonus) + digFor(24 * kHour - way) * 0.5, 10);
}

TEST_F(PlayerBonusTest, AnArmyIsAsFastAsThePageOfItsSlowestSoldierTells) {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  const auto speedOf = [&](const Table& army) {
    const double onFoot = map.getArmyMoveTime(0, 0, {}, {900, 900});
    return std::round(8 * onFoot / map.getArmyMoveTime(0, 0, army, {900, 900}));
  };
  const Table rider{{"id", 504}, {"num", 100}}, cannon{{"id", 704}, {"num", 1}};
  EXPECT_EQ(speedOf(Table::list({rider})), 14);
  EXPECT_EQ(speedOf(Table::list({rider, cannon})), 5);
}

TEST_F(PlayerBonusTest, HeroesHurryTheArmiesThatTheyLead) {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  const Table heroes = Table::list({1402});
  const double alone = map.getArmyMoveTime(0, 0, {}, {900, 900});
  const double led = map.getArmyMoveTime(0, 0, {}, {900, 900}, heroes);
  EXPECT_LT(led, alone);
  const Table army = Table::list({Table{{"id", 406}, {"num", 100}}});
  module<kingdomMapCtrl>().dispatch({.toPoint = {900, 900}, .army = army, .heroes = heroes});
  const List<MarchQueue> marches = map.getMapEventList();
  const MarchQueue march = marches[marches.size()];
  EXPECT_EQ(march.moveTime(), led);
  EXPECT_EQ(march.from()["heros"][march.from()["uid"].text()][1]["id"], 1402);
}

}  // namespace

TEST_F(PlayerBonusTest, WhatHurriesHuntersHurriesThemToBosses) {
  const auto timeTo = [](int target) {
    return module<kingdomMapCtrl>().getArmyMoveTime(target, 0, {}, {900, 900});
  };
  research(28001);
  for (int monster : {gMapObjTypeDef::mapObjTypeNpc, gMapObjTypeDef::mapObjTypeBoss})
    EXPECT_LT(timeTo(monster), timeTo(gMapObjTypeDef::mapObjTypePlayer)) << monster;
}
