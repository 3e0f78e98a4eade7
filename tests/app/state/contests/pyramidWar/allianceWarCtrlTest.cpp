/*
 * Pyramid battles are played on the test's own clock: a battle is opened with a chosen beginning,
 * the clock is moved through it, and the war data, the board of points and the map are read at
 * each stage. The fixture opens battles between two fixed alliances and turns the board's message
 * into rows. The tests then follow a battle to its reward, compare its points with what
 * pyramidTeams expects, and check that the city returns home.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/contests/battlefields.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"

class AllianceWarCtrlTest : public ClientTest {
 protected:
  allianceWarCtrl& wars() { return module<allianceWarCtrl>(); }
  int open(double secondsToBegin = 0) {
    return openBattle(
        {.number = 5, .red = 3100, .blue = 3106, .begin = clock_.time() + secondsToBegin});
  }
  double redPoints(int kingdom) {
    return wars().getWarData(kingdom).camp(gAllianceWarCampType::red)->points();
  }
  // The answer comes as a message, so older messages are forgotten first; otherwise at(0) could
  // return the board of an earlier call.
  Value board(int kingdom, bool withSouth, bool withNorth) {
    forget();
    wars().getPersonalPointsList(kingdom, withSouth, withNorth);
    step(0.1);
    return sent("MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL").at(0)["retdate"];
  }
};

TEST_F(AllianceWarCtrlTest, ABattleBeginsIsFoughtAndEnds) {
  const int kingdom = open(600);
  enterBattle(kingdom);
  EXPECT_EQ(wars().getWarData(kingdom).warStatus(), gKingdomWarStatusType::notInWar);
  EXPECT_EQ(module<kingdomMapCtrl>().getPyramidWarStatusTime(), 600);
  EXPECT_TRUE(board(kingdom, true, true).table().isEmpty()) << "nobody has points yet";

  clock_.step(600);
  EXPECT_EQ(wars().getWarData(kingdom).warStatus(), gKingdomWarStatusType::inWar);
  EXPECT_EQ(module<kingdomMapCtrl>().getPyramidWarStatusTime(), 3600);
  EXPECT_EQ(board(kingdom, true, false).table().size(), 20);
  EXPECT_EQ(board(kingdom, false, true)[1]["camp"], gAllianceWarCampType::blue);

  EXPECT_EQ(redPoints(kingdom), 0);
  clock_.step(1800);
  const double half = redPoints(kingdom);
  EXPECT_GT(half, 0);
  // After 600 + 1800 + 1799 seconds one second of the battle is left, so the score must be about
  // twice that of half-time.
  clock_.step(1799);
  EXPECT_NEAR(redPoints(kingdom), 2 * half, 20) << "each fighter's are rounded up";

  // Counted just before the last second, so that the difference is what the end of the battle
  // pays.
  const double badges = playerGoods::count(301101);
  clock_.step(1);
  step(1.1);
  ASSERT_TRUE(wars().getResult());
  EXPECT_TRUE(wars().getResult()->isWin());
  EXPECT_EQ(playerGoods::count(301101), badges + 10) << "for 456 points";
  EXPECT_TRUE(worldMapDefine::isInPyramid());
  clock_.step(5);
  step(1.1);
  EXPECT_FALSE(worldMapDefine::isInPyramid());
  EXPECT_EQ(module<kingdomMapCtrl>().getPyramidWarStatusTime(), 0);
}

TEST_F(AllianceWarCtrlTest, FightersOfFarAlliancesBringItsPoints) {
  // Of the battle's 3600 seconds 0.2 are left: it still runs, but its points must already equal
  // the full estimate below.
  const double almostOver = clock_.time() - 3599.8;
  const int kingdom = openBattle(
      {.number = 9, .red = 5133, .blue = 5165, .begin = almostOver, .isPostSeason = true});
  const double points = module<pyramidTeams>().find(5133)->points(gPyramidWarCsMaxMemberCount);
  EXPECT_EQ(redPoints(kingdom), points) << "the bracket knows the same";
  const Table rows = board(kingdom, true, false).table();
  ASSERT_EQ(rows.size(), gPyramidWarCsMaxMemberCount);
  EXPECT_EQ(rows[2]["abbr"], "LDM");
  EXPECT_EQ(module<realmWorld>().lord(rows[2]["uid"])->uinfo().nickName(),
            rows[2]["nickName"].text());
}

TEST_F(AllianceWarCtrlTest, ThePlayersCityComesBackToItsPlace) {
  // Entering moves the city, so its place has to be read first.
  const CityTile home = playerCity().getCurCityPos();
  enterBattle(open());
  EXPECT_EQ(module<lordInfoCtrl>().getCurrentKid(), 50005);
  EXPECT_NE(playerCity().getCurCityPos().x, home.x);
  module<kingdomMapCtrl>().reqExitAllianceWar();
  EXPECT_EQ(module<lordInfoCtrl>().getCurrentKid(), 12);
  EXPECT_EQ(playerCity().getCurCityPos().x, home.x);
  EXPECT_EQ(playerCity().getCurCityPos().y, home.y);
}
