// Developers' commands move wars and leagues on to their next phase.
#include "app/constdef/activityDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "clientTest.h"

namespace {

TEST_F(ClientTest, ACommandMovesTheConquestWarOn) {
  using namespace gConquestWarState;
  conquestWarCtrl& war = module<conquestWarCtrl>();
  ASSERT_EQ(war.getConquestWarState(), WAITING);
  // Four commands lead once around these states and back to WAITING. Each state must also have
  // time left, whichever way it was reached.
  for (int state : {PREPARE, OPENING, FINISH, WAITING}) {
    VornDDebugSendGmCmd("/kgyzzt");
    EXPECT_EQ(war.getConquestWarState(), state);
    EXPECT_GT(war.getLeftTime(), 0);
  }
  step(0.1);
  EXPECT_EQ(sent("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH").size(), 4u);

  clock_.step(war.getLeftTime());
  step(1.1);
  EXPECT_EQ(war.getConquestWarState(), PREPARE) << "it also goes on by itself";
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  EXPECT_FALSE(schedule.isActivityOpen(gActivityTimeActivityID::KINGDOM_BATTLE));
  // The preparation takes 24 of these 25 hours. One of the four hours of fighting is over, so
  // three are left.
  clock_.step(86400 + 3600);  // away for a day and the first hour of the war
  step(1.1);
  EXPECT_EQ(war.getConquestWarState(), OPENING);
  EXPECT_NEAR(war.getLeftTime(), 3 * 3600, 5);
  EXPECT_TRUE(schedule.isActivityOpen(gActivityTimeActivityID::KINGDOM_BATTLE));
  const double points = war.matchKingdomInfo()["12"]["kingdomScore"].num();
  EXPECT_GT(points, 0);
  EXPECT_LT(points, 1640200 / 2) << "not those of the last war";

  war.setState(NOT_MATCH);
  EXPECT_FALSE(war.matchKid());
  // This command finds an opponent for a war that has none, and starts the preparation.
  VornDDebugSendGmCmd("/kgyzpp");
  EXPECT_EQ(war.getConquestWarState(), PREPARE);
  EXPECT_EQ(war.matchKid(), 17);
  // The second argument makes the war a lost one, so the own palace is noted as taken and the
  // enemy's is not.
  war.setState(FINISH, false);
  EXPECT_FALSE(war.getIsLastBattleWin());
  EXPECT_TRUE(war.endInfo()["mySelf"].table().has("beOccupy"));
  EXPECT_FALSE(war.endInfo()["enemy"].table().has("beOccupy"));
}

TEST_F(ClientTest, ACommandMovesTheLeagueOn) {
  auto& league = module<allianceCompetitionCtrl>();
  const int season = league.getACStatusData().season();
  std::string states;
  // The pairs of state and round repeat after 12 commands, so the 13th entry is 32:2 again like
  // the first. On the way the season changes once.
  for (int i = 0; i < 14; ++i) {
    VornDDebugSendGmCmd("/lmzbs zt next");
    states += std::to_string(league.getACStatusData().state()) + ":" +
              std::to_string(league.getACStatusData().round()) + " ";
  }
  EXPECT_EQ(states, "32:2 23:3 33:3 24:4 34:4 25:5 35:5 4:5 1:0 21:1 31:1 22:2 32:2 23:3 ");
  EXPECT_EQ(league.getACStatusData().season(), season + 1);
}

TEST_F(ClientTest, AnUnknownCommandIsTold) {
  // One letter too many makes the command unknown, so its beginning alone is not enough.
  EXPECT_FALSE(VornDDebugSendGmCmd_new("/kgyzztx"));
  EXPECT_TRUE(VornDDebugSendGmCmd_new("/kgyzzt"));
}

}  // namespace
