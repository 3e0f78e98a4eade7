#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "realmTest.h"

using namespace gAllianceBuildingStatus;

class RoseGardens : public RealmTest {
 protected:
  allianceRoseGardenCtrl& gardens() { return module<allianceRoseGardenCtrl>(); }
  int statusOf(int bid) {
    for (const RoseGarden& garden : gardens().getBuildList())
      if (garden.bid() == bid) return garden.status();
    return -1;
  }
  void march(int count) {
    module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeRoseGarden,
                                       .toPoint = {385, 413},
                                       .army = Table::list({Table{{"id", 404}, {"num", count}}})});
  }
};

TEST_F(RoseGardens, OneIsPaidForBuiltPickedAndGone) {
  EXPECT_EQ(statusOf(3731), COMPLETE);
  EXPECT_EQ(statusOf(3732), FREE);
  EXPECT_EQ(statusOf(3733), LOCK);
  EXPECT_EQ(statusOf(3741), FREE);
  gardens().placeRoseGarden(3732, {385, 413});
  EXPECT_EQ(statusOf(3732), FREE) << "one of its class stands already";
  gardens().placeRoseGarden(3741, {385, 413});
  EXPECT_EQ(gardens().getRoseSeed(), 740);
  RoseGarden garden = *gardens().getBuilding(3741, 1);
  EXPECT_EQ(garden.status(), BUILD);
  EXPECT_EQ(module<realmMap>().at(385, 413)->objType(), gMapObjTypeDef::mapTypeRoseGarden);

  march(1000);
  EXPECT_TRUE(module<kingdomMapCtrl>().hasQueue2RoseGarden(garden.iid()));
  EXPECT_FALSE(garden.getBuildRemainTime()) << "nobody builds yet";
  tick(120);
  EXPECT_EQ(garden.getCurNumOfSoldier(), 1000);
  EXPECT_EQ(gardens().canBuildingMarch(garden.iid()).soldiers, 99000);
  garden.built(2999.99);
  tick(2);
  ASSERT_EQ(garden.status(), COMPLETE);
  EXPECT_EQ(statusOf(3742), FREE);

  // Allies who come home from the other garden bring seeds, too.
  double before = gardens().getRoseSeed();
  marches::turnBackFrom({392, 420}, serviceFunctions::systemTime());
  EXPECT_GT(gardens().getRoseSeed(), before);
  before = gardens().getRoseSeed();
  tick(6001);
  EXPECT_NEAR(garden.getPickValueInfo().value, 600, 1);
  tick(garden.getRemainLifeTime() + 1);
  EXPECT_FALSE(gardens().getBuildingByIID(2));
  tick(120);
  EXPECT_EQ(gardens().getRoseSeed(), before + 24) << "four hours of a tenth a second";
}

// A player who leaves the alliance while picking also brings the roses home.
TEST_F(RoseGardens, SoldiersWhoPickRosesBringThemHome) {
  constexpr int kRose = 500606;
  const auto roses = [] { return module<backpackCtrl>().getItemCount(kRose); };
  const auto pick = [&] {
    module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeRoseGarden,
                                       .toPoint = {392, 420},
                                       .army = Table::list({Table{{"id", 404}, {"num", 2000}}})});
    tick(600);  // the way there
    tick(6000);
  };
  const double before = roses();
  pick();
  marches::turnBackFrom({392, 420}, serviceFunctions::systemTime());
  tick(600);
  EXPECT_EQ(roses(), before + 1) << "a fifth a second, a thousand for one";
  pick();
  module<allianceMgr>().reqQuitAlliance();
  tick(1);
  tick(600);
  EXPECT_EQ(roses(), before + 2);
}

TEST_F(RoseGardens, AlliesRaiseOneAndPickThereWhileThePlayerIsAway) {
  // Stronger allies would pick the garden clean too soon.
  const realmWorld& world = module<realmWorld>();
  for (const Member& ally : world.members(*world.alliance(world.own().minfo().aid())))
    ally.uinfo().totalFc(140000);
  gardens().placeRoseGarden(3741, {385, 413});
  tick(600);  // the allies set out

  // Sends everybody home from the other garden.
  marches::turnBackFrom({392, 420}, serviceFunctions::systemTime());
  const double seeds = gardens().getRoseSeed();
  tick(5 * 3600);
  EXPECT_EQ(statusOf(3741), COMPLETE) << "though they have gone home since";
  EXPECT_GT(gardens().getRoseSeed(), seeds);
}

// A garden that is picked clean disappears before its time is up.
TEST_F(RoseGardens, OneTellsWhenItWillBeGone) {
  const RoseGarden garden = gardens().getPlaced()[1];
  EXPECT_LT(garden.getRemainLifeTime(), garden.endTime() - serviceFunctions::systemTime() - 7200)
      << "all are picked";
  tick(garden.getRemainLifeTime() - RoseGarden::kWatch);
  EXPECT_TRUE(gardens().getBuildingByIID(1));
  tick(RoseGarden::kWatch);
  tick(1);
  EXPECT_FALSE(gardens().getBuildingByIID(1));

  Countdown event =
      *module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROSE_GARDEN);
  tick(event.getRemainTime() - 3600);
  gardens().placeRoseGarden(3741, {385, 413});
  RoseGarden late = *gardens().getBuilding(3741, 1);
  {
    const RealmActs acts;
    playerGoods::gain(404, 1000);  // makes up for losses to raiders
  }
  march(1000);
  late.built(2999.99);
  tick(120);
  tick(2);
  ASSERT_EQ(late.status(), COMPLETE);
  EXPECT_EQ(late.getRemainLifeTime(), event.getRemainTime()) << "of four hours";
}

TEST_F(RoseGardens, AllGoWithTheEvent) {
  ASSERT_EQ(gardens().getPlaced().size(), 1);
  const double most = gardens().getPlaced()[1].getPickValueInfo().total;
  const double before = gardens().getRoseSeed();
  clock_.step(3 * 86400);  // the player is away
  module<activityShowCtrl>().setState(gActivityTimeActivityID::ROSE_GARDEN, gActivityState::CLOSE);
  tick(1);
  tick(1);
  EXPECT_EQ(gardens().getPlaced().size(), 0);
  EXPECT_EQ(statusOf(3731), UNSET);
  EXPECT_LE(gardens().getRoseSeed(), before + most / 60) << "no more than grew there";
}

TEST_F(RoseGardens, SoldiersWhoPickRosesComeHomeWhenTheEventEnds) {
  const Countdown event =
      *module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROSE_GARDEN);
  tick(event.getRemainTime() - 3600);
  gardens().placeRoseGarden(3741, {385, 413});
  const auto atHome = [] {  // raiders may have wounded some
    return module<armyCtrl>().getArmyCount(404, gArmyOpType::normal) +
           module<armyCtrl>().getArmyCount(404, gArmyOpType::wounded);
  };
  const double before = atHome();
  march(1000);
  RoseGarden(*gardens().getBuilding(3741, 1)).built(2999.99);
  tick(120);
  EXPECT_EQ(atHome(), before - 1000);
  tick(2 * 3600);
  tick(1);
  EXPECT_EQ(gardens().getPlaced().size(), 0);
  EXPECT_EQ(atHome(), before);
}

TEST_F(RoseGardens, APlayerWhoWasAwayUntilTheNextEventCanPlantInIt) {
  const Countdown event =
      *module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROSE_GARDEN);
  {
    const RealmActs acts;
    records("roseGarden").merge({{"seeds", 20}, {"gardens", Table()}});
  }
  tick(1);
  tick(event.getRemainTime() + 9 * 86400);
  ASSERT_TRUE(gardens().isOpen());
  gardens().placeRoseGarden(3731, {385, 413});
  EXPECT_EQ(gardens().getPlaced().size(), 1);
}

TEST_F(RoseGardens, AnAllianceCanPlantInTheNextEventThoughThePlayerWasInNoneMeanwhile) {
  const Countdown event =
      *module<activityShowCtrl>().getTimeInfoByID(gActivityTimeActivityID::ROSE_GARDEN);
  {
    const RealmActs acts;
    records("roseGarden").set("seeds", 20);
  }
  allianceMgr& alliances = module<allianceMgr>();
  const long long own = alliances.getOwnAid();
  alliances.reqQuitAlliance();
  tick(event.getRemainTime() + 9 * 86400);
  alliances.reqApplyJion(own);
  tick(3600);
  ASSERT_EQ(alliances.getOwnAid(), own);
  tick(3600);
  ASSERT_TRUE(gardens().isOpen());
  EXPECT_GT(gardens().getPlaced().size(), 0) << "an officer has planted";
}

TEST_F(RoseGardens, ANewAllianceCanPlantItsFirst) {
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  const auto plant = [&] {
    gardens().placeRoseGarden(3731, {385, 413});
    gardens().placeRoseGarden(3741, {385, 416});
    return gardens().getPlaced().size();
  };
  EXPECT_EQ(plant(), 2);
  for (int state : {gActivityState::CLOSE, gActivityState::OPEN}) {
    module<activityShowCtrl>().setState(gActivityTimeActivityID::ROSE_GARDEN, state);
    tick(1);
    tick(1);
  }
  EXPECT_EQ(plant(), 2) << "the next time, though none were picked";
}
