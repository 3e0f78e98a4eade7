/*
 * Asks the city about its buildings, builders and resources, and follows the way to the castle.
 * Each test starts from the client's prepared city and calls begin again to get the other edition,
 * since the two hold their buildings differently but must give the same kind of answers. Where
 * something takes time, the clock or the client is stepped before the next question.
 */
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/cityResources.h"
#include "clientTest.h"

namespace {

constexpr int kNoBuilding = 987654;

}  // namespace

TEST_F(ClientTest, TheCityAnswersAlikeInBothEditions) {
  for (const char* edition : {"kest", "zym"}) {
    SCOPED_TRACE(edition);
    begin({.edition = edition});
    EXPECT_EQ(gGetCastleLv(), gGetBuildLv(BUILDID::CASTLE));
    EXPECT_TRUE(gHasBuiltCollege());
    EXPECT_TRUE(gIsBuildUpgrading(BUILDID::MARKET));
    EXPECT_FALSE(gHasIdleBuilding(BUILDID::MARKET));
    EXPECT_TRUE(gHasIdleBuilding(BUILDID::DEPOT));
    // A locked building of level 0 exists, but it is neither built nor idle.
    EXPECT_TRUE(gIsBuildLocked(BUILDID::ELITE_PALACE));
    EXPECT_TRUE(gHasBuilding(BUILDID::ELITE_PALACE));
    EXPECT_FALSE(gHasBuiltBuilding(BUILDID::ELITE_PALACE));
    EXPECT_FALSE(gHasIdleBuilding(BUILDID::ELITE_PALACE));

    // An unknown id is no error: each question is answered with false and the list is empty, so
    // callers needn't check the id first.
    EXPECT_FALSE(gHasBuilding(kNoBuilding) || gIsBuildLocked(kNoBuilding) ||
                 gIsBuildUpgrading(kNoBuilding));
    EXPECT_TRUE(gGetBuildIdLvList(kNoBuilding).isEmpty());
    EXPECT_EQ(gGetBuildIdLvList(BUILDID::FARM).size(), gGetBuildCount(BUILDID::FARM));
    // The entries differ between the editions: dynamicId is a number in "zym" and not in "kest",
    // so code for both can't count on it.
    EXPECT_EQ(gGetBuildIdLvList(BUILDID::FARM)[1]["dynamicId"].isNumber(), edition[0] == 'z');
    EXPECT_GT(gGetBaseDefence(), 0);

    FormationLock formation = gFormationIsLocked();
    // The lock converts to false when the formation is open, yet bid and lv are filled in all the
    // same: they name the building and the level 6 that belong to the condition.
    EXPECT_TRUE(!formation && formation.bid == BUILDID::HALL_OF_WAR && formation.lv == 6);
    EXPECT_EQ(gGetResCount(1002), getResCount(1002));
  }
  EXPECT_EQ(VornDConverToSafeId(1003), 1023);
  EXPECT_EQ(VornDConverToSafeId(1006), 1006);
}

TEST_F(ClientTest, SomeBuildingsStandOnlyInTheSecondEdition) {
  EXPECT_FALSE(gIsBarLocked());
  EXPECT_FALSE(gIsBuildingUpgrading(BUILDID::MARKET));
  begin({.edition = "zym"});
  EXPECT_GT(gGetResurectionHallLv(), 0);
  EXPECT_TRUE(gIsBarLocked());
  EXPECT_TRUE(gIsBuildingUpgrading(BUILDID::MARKET));
}

TEST_F(ClientTest, TheSecondBuilderIsHiredOrStaysForGood) {
  EXPECT_TRUE(gGetBuilderTractQueue());
  EXPECT_TRUE(gCanUseChargeBuildQueue());
  EXPECT_FALSE(gHasChargeBuildQueueLock());
  EXPECT_EQ(gGetChargeBuildQueueType(), gQueueTypeDef::charge_build_queue);
  std::optional<Queue> work = module<queueCtrl>().queryQueue(gGetFreeBuildQueueType());
  ASSERT_TRUE(work);
  EXPECT_EQ(gGetBidFromBuildQueue(*work), BUILDID::MARKET);
  // Moving the clock by two days only changes the time. The step after it runs the client, so that
  // it can notice that the hired builder's time is over.
  clock_.step(2 * 86400);
  step(2);
  EXPECT_FALSE(gCanUseChargeBuildQueue());
  EXPECT_TRUE(gHasChargeBuildQueueLock());
}

TEST_F(ClientTest, TheWayToTheCastleEndsAtTheScreenWanted) {
  int opened = 0;
  gGotoCastle("worldMapView", [&] { ++opened; });
  Table sentTo = sent("MESSAGE_MAINSCEN_ONSHOW").at(0);
  EXPECT_EQ(sentTo["viewType"], VIEW_TYPE_CITY);
  EXPECT_EQ(sentTo["otherData"]["xOffset"], 470);
  // From the world map the callback travels inside the message as `handle` and runs when the
  // receiver calls it. Here the test plays the receiver, so `opened` becomes 1 only now.
  sentTo["otherData"]["handle"].call();
  EXPECT_EQ(opened, 1);
  // In the city there is no change of scene: the view is merely moved to the building, by another
  // message.
  gGotoCastle("mainCityView");
  EXPECT_EQ(sent("MESSAGE_MAINCITYVIEW_OFFSET_BUILD").at(0)["buildIndex"], 1050);

  begin({.edition = "zym", .language = "ar"});
  gGotoCastle("worldMapView", [&] { ++opened; });
  EXPECT_EQ(sent("MESSAGE_MAINSCEN_ONSHOW").back()["otherData"]["bid"], BUILDID::CASTLE);
  // In this edition the message names the building by its bid, and the callback runs by itself
  // within a second; the test never calls a handle here.
  step(1);
  EXPECT_EQ(opened, 2);
}

TEST(BuildLogic, CountsWarLevelsAboveTheOrdinaryOnes) {
  struct {
    int level;
    bool isWar;
    int warLv;
    double progress;
  } cases[] = {{30, false, 0, 0}, {31, true, 0, 0.1}, {45, true, 1, 0.5}, {130, true, 10, 0}};
  // War levels begin above 30, and ten ordinary levels make one. Level 45 is 15 above, which gives
  // warLv 1 and progress 0.5; level 130 is 100 above, which gives 10 and 0. Level 31 is a war
  // level already, though its warLv is still 0. The progress is compared exactly, so it should
  // come from a single division: 1 / 10.0 equals 0.1, but 3.1 - 3 doesn't.
  for (auto& c : cases) {
    buildLogic::WarLevel war = buildLogic::isBuildWarLv(c.level);
    EXPECT_TRUE(war.isWarLv == c.isWar && war.warLv == c.warLv && war.progress == c.progress)
        << c.level;
  }
}
