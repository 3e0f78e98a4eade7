// The seasons of the pyramid war: signing up, teams, opponents, and the playoffs.
#include <algorithm>
#include <set>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"
#include "clientTest.h"
#include "pyramidBattle.h"

namespace {

namespace Season = gRegularSeasonState;
namespace Own = gRegularSeasonAllianceState;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

TEST_F(ClientTest, ARoundOfThePyramidWarGoesItsWay) {
  ASSERT_EQ(war().regularSeasonState(), Season::APPLY_ING);
  // Drops the slots with which the game begins, so that those found below come from the request
  // alone.
  war().setSignUpInfo({});
  // The order of the request doesn't matter: 7, 2 and 4 are asked for, 4 is refused, and the rest
  // is kept as 2, 7.
  war().regularSeasonApplyReq(Table::list({7, 2, 4}));
  step(0.1);
  ASSERT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS")[0]["failedNumbers"][1].num(), 4)
      << "that slot is full";
  EXPECT_TRUE(war().getSignUpInfo().hasSameContent(Table::list({2, 7}))) << "by their numbers";

  // The player joins the team of slot 2 alone, though his alliance also fights in slot 7.
  war().pyramidwarAppointReq(ownUid(), 2);
  EXPECT_EQ((*war().getMyBattleData())["joinNumber"].num(), 2);
  // The clock jumps to the end of the state, then a step of more than a second lets the modules
  // notice it. Many tests below move through states with this pair; without the step they could
  // still read the old state.
  clock_.step(war().getLeftTime(Season::APPLY_ING));
  step(1.1);
  EXPECT_EQ(war().regularSeasonAllianceState(), Own::PREPARE);
  EXPECT_EQ(war().getAllianceStateQueueData(Own::PREPARE)["number"].num(), 2);
  clock_.step(war().getLeftTime(Own::PREPARE));
  step(1.1);
  ASSERT_EQ(war().regularSeasonAllianceState(), Own::RUNNING);

  war().pyramidwarEnterReq();
  step(0.1);
  EXPECT_TRUE(worldMapDefine::isInPyramid());
  clock_.step(war().getLeftTime(Own::RUNNING));
  step(1.1);
  // One of two battles is over, so the alliance prepares again, now for slot 7, and reaches FINISH
  // only after that one.
  EXPECT_EQ(war().regularSeasonAllianceState(), Own::PREPARE);
  EXPECT_EQ(war().battleNumber(), 7);
  clock_.step(war().getLeftTime(Own::PREPARE));
  step(1.1);
  clock_.step(war().getLeftTime(Own::RUNNING));
  step(1.1);
  EXPECT_EQ(war().regularSeasonAllianceState(), Own::FINISH);
  clock_.step(war().getLeftTime(Season::WAIT_APPLY_NEXT));
  step(1.1);
  EXPECT_EQ(war().regularSeasonState(), Season::APPLY_ING);
  EXPECT_EQ(war().regularCurRound(), 7);
  // Slots and teams belong to one round; nothing of them may be carried into the next.
  EXPECT_TRUE(war().getSignUpInfo().isEmpty());
  EXPECT_EQ((*war().getMyBattleData())["joinNumber"].num(), 0);
}

TEST_F(ClientTest, AGameThatBeginsLateInTheWeekHasItsFirstBattleAtTheNextWeekend) {
  constexpr double kDay = 86400;
  // Days are counted from this moment with Monday as 0, so Saturday is 5 and the Saturday of the
  // next week 12.
  const double monday = pyramidWarltCtrl::weekFrom(clock_.time());
  constexpr int kThursday = 3, kFriday = 4, kSaturday = 5;
  for (const auto& [day, battle] :
       {std::pair{kThursday, kSaturday}, {kFriday, kSaturday}, {kSaturday, kSaturday + 7}}) {
    SCOPED_TRACE(day);
    // An hour into the day, so that the game doesn't begin exactly at a change of day.
    clock_.setTime(monday + day * kDay + 3600);
    begin();
    clock_.step(war().getLeftTime(Season::APPLY_ING));
    step(1.1);
    // After sign-up closes, the time left of PREPARE leads to the battle: Saturday at 10:00, in
    // the same week for a Thursday or Friday and a week later for a Saturday. The 2 seconds allow
    // for the step.
    EXPECT_NEAR(clock_.time() + war().getLeftTime(Own::PREPARE), monday + battle * kDay + 10 * 3600,
                2);
  }
}

TEST_F(ClientTest, ThePlayerFightsWhereHeWishedTo) {
  war().setSignUpInfo(Table::list({2, 4, 7}));
  // Only a wish is stated here; the player is put into a team when sign-up closes, and the wish
  // then decides between the three slots.
  war().regularSeasonSetIntendNumberReq(7);
  clock_.step(war().getLeftTime(Season::APPLY_ING));
  step(1.1);
  EXPECT_EQ((*war().getMyBattleData())["joinNumber"].num(), 7);
}

// Counts the members whose joinNumber is the slot. Members without a team have joinNumber 0, so
// the slot must be 1 or higher.
int fightersOf(int slot) {
  int count = 0;
  for (const Table::Entry& e : war().getMembers())
    count += PyramidAppointment(e.value).joinNumber() == slot;
  return count;
}

TEST_F(ClientTest, AFullTeamTakesNobodyElse) {
  war().pyramidwarOnekeyAppointReq(2);
  // Takes the player out of the filled team, and the loop below gives his place to somebody else.
  // When sign-up closes, the team is full and he is left over, which must not make it larger than
  // APPOINT_MAX.
  war().pyramidwarCancelAppointReq(ownUid(), 2);
  for (const Table::Entry& e : war().getMembers())
    if (e.value["uid"].num() != double(ownUid()) && fightersOf(2) < APPOINT_MAX)
      war().pyramidwarAppointReq(e.value["uid"], 2);
  ASSERT_EQ(fightersOf(2), APPOINT_MAX);
  clock_.step(war().getLeftTime(Season::APPLY_ING));
  step(1.1);
  EXPECT_EQ(fightersOf(2), APPOINT_MAX);
}

TEST_F(ClientTest, EachMatchTimeHasAnOpponentAndFighters) {
  // Each round is tried twice. In the late case slot 2 takes its full team before slot 1 is signed
  // up, so slot 1 may be left with few fighters.
  for (const int round : {6, 7})
    for (const bool isLate : {false, true}) {
      begin();
      war().setRound(round);
      if (isLate) war().pyramidwarOnekeyAppointReq(2);
      war().regularSeasonApplyReq(Table::list({1}));
      // The game begins with slot 2 signed up, so adding slot 1 makes two.
      ASSERT_EQ(war().getSignUpInfo().size(), 2);
      // Filling twice must not empty the team or push it over its limit.
      for (int tap = 0; tap < 2; ++tap) war().pyramidwarOnekeyAppointReq(2);
      if (isLate) EXPECT_EQ(fightersOf(2), APPOINT_MAX);
      clock_.step(war().getLeftTime(Season::APPLY_ING));
      step(1.1);
      for (const int slot : {1, 2}) {
        EXPECT_FALSE(war().isTeamNotMatch(slot).isNotMatch) << "round " << round;
        // In the early case both teams need at least half of APPOINT_MAX; in the late case one
        // fighter is enough.
        EXPECT_GE(fightersOf(slot), isLate ? 1 : APPOINT_MAX / 2);
      }
    }
}

TEST_F(ClientTest, AMemberWhomThePlayerHasTakenOutOfATeamStaysOut) {
  constexpr long long kStrongest = 1200142;
  for (long long uid : {kStrongest, ownUid()}) {
    // Appointing and then cancelling is what marks a member as taken out. The team is filled up
    // when sign-up closes and must pass over both, even though one of them is the strongest.
    war().pyramidwarAppointReq(uid, 2);
    war().pyramidwarCancelAppointReq(uid, 2);
  }
  clock_.step(war().getLeftTime(Season::APPLY_ING));
  step(1.1);
  EXPECT_EQ(fightersOf(2), APPOINT_MAX);
  for (long long uid : {kStrongest, ownUid()})
    EXPECT_EQ(war().getMembers()[std::to_string(uid)]["joinNumber"], 0);
}

TEST_F(ClientTest, MembersWhoPlayInThePostSeasonLeaveTheirRegularTeams) {
  ASSERT_GT(fightersOf(2), 0);
  // The change takes effect at once, without a step: the whole team of slot 2 belongs to the
  // post-season and leaves.
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  EXPECT_EQ(fightersOf(2), 0);
  // A wish from somebody who fights in the post-season is ignored, so the intended slot stays 0.
  war().regularSeasonSetIntendNumberReq(2);
  EXPECT_EQ((*war().getMyBattleData())["intendNumber"].num(), 0);
  clock_.step(war().getLeftTime(Season::APPLY_ING));
  step(1.1);
  // Checked again after the teams have been filled, because that must not bring members marked bHC
  // back.
  for (const Table::Entry& e : war().getMembers())
    EXPECT_FALSE(e.value["bHC"].isTrue() && e.value["joinNumber"].num())
        << e.value["nickName"].text();
}

TEST_F(ClientTest, APlayerWhoChangesHisAllianceFightsForTheNewOne) {
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  ASSERT_TRUE(postSeason().isSelfAppointToBattle());
  // The player was chosen for the post-season by the alliance that he now leaves. That choice must
  // not follow him, so the new alliance can put him into a regular team.
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqJoinAlliance(3428);
  clock_.step(war().getLeftTime(Season::APPLY_ING));
  step(1.1);
  ASSERT_EQ(war().regularSeasonAllianceState(), Own::PREPARE);
  EXPECT_GT((*war().getMyBattleData())["joinNumber"].num(), 0);
}

TEST_F(ClientTest, TheBestTenOfTheKingdomTakePartWhoeverFoundedThem) {
  realmWorld& world = module<realmWorld>();
  const Alliance founded =
      world.found(Table{{"name", "Newcomers"}, {"sourceKid", 12}, {"limitCount", 50}}, world.own());
  // The step comes first because the list of those who may apply is brought up to date over time.
  const auto isAmongThem = [&] {
    step(1.1);
    return war().isCanApplyByAid(founded.property().aid());
  };
  EXPECT_FALSE(isAmongThem());
  // Only lords without an alliance are taken in, so no other alliance is weakened. Their strength
  // alone lifts the newcomer among the best.
  for (const Member& lord : world.lords())
    if (!lord.minfo().aid()) world.enter(lord, founded, gAllianceRank::R1);
  EXPECT_TRUE(isAmongThem());
  EXPECT_EQ(module<pyramidTeams>().find(founded.property().aid())->name, "Newcomers");
}

TEST_F(ClientTest, AFarAllianceWithoutMembersSendsNobody) {
  // This team has a power of its own but no members behind it; that power must not appear as the
  // power of fighters.
  const Fighters sent = WarTeam{.aid = 1, .power = 5e6}.fighters(APPOINT_MAX);
  EXPECT_EQ(sent.count, 0);
  EXPECT_EQ(sent.power, 0);
}

TEST_F(ClientTest, AnAllianceSendsItsStrongest) {
  const WarTeam team = *module<pyramidTeams>().find(3100);
  Member last = module<realmWorld>().members(*module<realmWorld>().alliance(team.aid)).back();
  // The city level is raised along with the power, so that it can't keep him from being chosen. As
  // the only fighter sent, he then makes up the whole power of 1e9.
  last.uinfo().cityLevel(APPOINT_MEM_CITYLV_MIN);
  last.uinfo().totalFc(1e9);
  EXPECT_EQ(team.fighters(1).power, 1e9);
}

TEST_F(ClientTest, AnOpponentIsAsStrongAsThePlayerWasTold) {
  // The second argument is the time in seconds until the round begins, so -60 means that it has
  // been running for a minute.
  postSeason().setChampionshipRound(1, -60);
  postSeason().reqPwHcGetMatchTeamInfo();
  postSeason().reqPwHcEnterBattleGround();
  step(0.1);
  const PyramidOpponent told =
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON").at(0)["oppoData"].table();
  double power = 0;
  // Adds up those who stand in the opponent's camp of the kingdom that the player has entered. The
  // sum must match exactly, so the message and the battle have to choose the same fighters.
  for (const Member& fighter : module<allianceWarCtrl>().fighters(
           module<lordInfoCtrl>().getCurrentKid(), told.campType().value_or(0)))
    power += fighter.uinfo().totalFc();
  // Without this check two sums of 0 would also be equal.
  EXPECT_GT(power, 0);
  EXPECT_EQ(told.outMemberPower(), power);
}

TEST_F(ClientTest, AfterASeasonTheNextOneIsAwaited) {
  war().setState(Season::FINISH, Own::NOT_APPLY);
  std::string states;
  // Each pass goes to the end of the current state and appends the number of the following one, so
  // "23" also proves the order.
  for (int i = 0; i < 2; ++i) {
    clock_.step(war().getLeftTime(war().regularSeasonState()));
    step(1.1);
    states += std::to_string(war().regularSeasonState());
  }
  EXPECT_EQ(states, "23") << "waiting, then signing up";
}

TEST_F(ClientTest, AnAllianceKeepsItsBattles) {
  // Returns the number of battles in the current alliance's log; forgetting first makes at(0) the
  // answer to this request.
  auto battles = [this] {
    forget();
    war().regularSeasonGetBattleRecordReq();
    step(0.1);
    return sent("MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK").at(0)["log"].table().size();
  };
  allianceMgr& alliances = module<allianceMgr>();
  const long long first = alliances.getOwnAid();
  const int before = battles();
  ASSERT_GT(before, 0);
  // The alliance has to be open to everybody, or the player could not simply join it again at the
  // end.
  module<realmWorld>().alliance(first)->property().recruitType(std::string(gARecruit::public_));
  alliances.reqQuitAlliance();
  alliances.reqJoinAlliance(3106);
  ASSERT_EQ(alliances.getOwnAid(), 3106);
  // The log follows the alliance and not the player, so here he sees none of his earlier battles.
  EXPECT_EQ(battles(), 0);
  alliances.reqQuitAlliance();
  alliances.reqJoinAlliance(first);
  ASSERT_EQ(alliances.getOwnAid(), first);
  EXPECT_EQ(battles(), before);
}

// The honour that the winner gains is what the loser loses.
TEST_F(ClientTest, VictoriesLeadUpTheRanking) {
  const pyramidTeams& teams = module<pyramidTeams>();
  const auto honour = [&] {
    double sum = 0;
    for (const WarTeam& team : teams.all()) sum += team.honor;
    return sum;
  };
  // Kept as a copy, because the module's own teams change while the weeks go by.
  const WarTeam before = *teams.find(3100);
  const double all = honour();
  ASSERT_EQ(war().regularSeasonState(), Season::APPLY_ING);
  clock_.step(21 * 86400);
  step(2.1);
  const WarTeam after = *teams.find(3100);
  ASSERT_GT(after.winrate, before.winrate);
  EXPECT_GT(after.honor, before.honor);
  EXPECT_LT(after.place, before.place);
  // Honour only changes hands: whatever 3100 has gained must be missing elsewhere, so the sum over
  // all teams is the same as before.
  EXPECT_EQ(honour(), all);
  // Places are counted from 1 and the vector from 0, so place 5 is found at index 4.
  EXPECT_EQ(teams.ranking()[std::size_t(after.place) - 1].aid, 3100);
}

// Rounds begin in their weeks and battles at their slots, whether or not the player is there.
TEST_F(ClientTest, APlayerWhoWasAwayFindsTheSeasonInTheRightRound) {
  const int round = war().regularCurRound();
  clock_.step(21 * 86400);
  step(2.1);
  // A round takes a week, so 21 days make three rounds even though the whole time passes in one
  // jump.
  EXPECT_EQ(war().regularCurRound(), round + 3);
  EXPECT_GT(war().getLeftTime(war().regularSeasonState()), 0);

  war().regularSeasonGetBattleRecordReq();
  step(0.1);
  const Table log = sent("MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK").at(0)["log"].table();
  ASSERT_EQ(log.size(), 10) << "a battle each week: another officer signs up";
  const double time = log[1]["time"].num();
  EXPECT_EQ(serviceFunctions::getWeekDay(time), 6);
  EXPECT_TRUE(pyramidSchedule::dateTimeText(time).ends_with("10:00:00"));
  // Both sides of a battle are in the log, and exactly one of them may have won.
  EXPECT_NE(log[1]["selfinfo"]["iswin"], log[1]["otherinfo"]["iswin"]);
}

TEST_F(ClientTest, ABattleThatWasLeftOpenPaysOnceHoweverLongThePlayerIsAway) {
  war().setSignUpInfo({});
  war().regularSeasonApplyReq(Table::list({2}));
  war().pyramidwarAppointReq(ownUid(), 2);
  // Goes through the end of sign-up and the end of preparation; getLeftTime takes states of the
  // season as well as of the own alliance. Afterwards the battle runs and can be entered.
  for (int state : {int(Season::APPLY_ING), int(Own::PREPARE)}) {
    clock_.step(war().getLeftTime(state));
    step(1.1);
  }
  war().pyramidwarEnterReq();
  step(0.1);
  ASSERT_TRUE(worldMapDefine::isInPyramid());
  constexpr int kPoints = 502102;  // each battle brings one point
  const double before = playerGoods::count(kPoints);
  // The player is still inside when three weeks pass at once. The battle has to be closed and paid
  // a single time, and the rounds that went by meanwhile must add nothing.
  clock_.step(21 * 86400);
  step(1.1);
  EXPECT_EQ(playerGoods::count(kPoints), before + 1);
}

TEST_F(ClientTest, APlayerWhoseTwoBattlesComeTogetherGetsIntoTheOneThatHeChooses) {
  for (const bool isPlayoff : {false, true}) {
    begin();
    beginPyramidBattle();
    // The first call begins a battle of the regular season, this one a battle of the playoffs in
    // round 4. With both running, the flag of the enter request has to decide.
    beginPyramidBattle(4);
    war().pyramidwarEnterReq(isPlayoff);
    const auto battle =
        module<allianceWarCtrl>().battlefield(module<lordInfoCtrl>().getCurrentKid());
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->isPlayoff(), isPlayoff);
  }
}

TEST_F(ClientTest, ThePyramidWarRefusesWhatIsNotItsTime) {
  war().pyramidwarEnterReq();
  // The first request failed while alliances still signed up and no battle was running. From here
  // on sign-up is over, so applying and appointing come too late.
  war().setState(Season::WAIT_APPLY_NEXT, Own::PREPARE);
  war().regularSeasonApplyReq(Table::list({1}));
  war().pyramidwarAppointReq(1200142, 2);
  // The range is the wrong way round, from 5 to 1. Every refusal in this test has its own message,
  // and each must come exactly once.
  war().regularSeasonGetRankReq(gRegularSeasonRankReqType::RANGE,
                                {{"startrank", 5}, {"endrank", 1}});
  step(0.1);
  EXPECT_FALSE(worldMapDefine::isInPyramid());
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOERR").size(), 1u);
  EXPECT_TRUE(sent("MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS").empty());
}

TEST_F(ClientTest, DevelopersMoveThePyramidWarOn) {
  const int state = war().regularSeasonState();
  // The command carries the state that the sender believes to be current. If it differs, as state
  // + 1 does here, nothing may move.
  VornDDebugSendGmCmd("/cyzczt " + std::to_string(state + 1));
  EXPECT_EQ(war().regularSeasonState(), state) << "the sender saw another state";
  std::string states;
  for (int i = 0; i < 3; ++i) {
    // Sent with the right state, it moves on: signing up is 3 and the round itself 4, so three
    // commands give 4, 3 and 4.
    VornDDebugSendGmCmd("/cyzczt " + std::to_string(war().regularSeasonState()));
    states += std::to_string(war().regularSeasonState());
  }
  EXPECT_EQ(states, "434") << "from round to round";
  // Every command moves the alliance to its next state, which the following pass checks; after
  // FINISH it is back at NOT_APPLY.
  for (int own = Own::NOT_APPLY; own <= Own::FINISH; ++own) {
    EXPECT_EQ(war().regularSeasonAllianceState(), own);
    VornDDebugSendGmCmd("/cyzclmzt " + std::to_string(own));
  }
  EXPECT_EQ(war().regularSeasonAllianceState(), Own::NOT_APPLY);
}

TEST_F(ClientTest, TheSlotsOfThePyramidWar) {
  using namespace pyramidWarltCtrl;
  EXPECT_EQ(getMatchtimeDescForSignUp(3), "Saturday, 14:00-15:00 (UTC+3)");
  EXPECT_EQ(getMatchtimeDescForSignUp(3, true), "Saturday, 14:00 (UTC+3)");
  // Slots are numbered from 1, so 0 has no description and gives an empty text.
  EXPECT_EQ(getMatchtimeDescForSignUp(0), "");
  EXPECT_EQ(getMatchtimeRangeHMS(9), "22:00:00-23:00:00");
  // Slot 1 is ten hours before slot 3, which begins on Saturday at 14:00.
  EXPECT_EQ(calculateNextBattleTime(1, 3), 10 * 3600);
  EXPECT_EQ(calculateNextBattleTime(9, 10), 3 * 86400) << "in the next week";
  // The other edition changes the time zone of the text but not the hour: a slot begins at the
  // same local time on every server.
  begin({.edition = "zym"});
  EXPECT_EQ(getMatchtimeDescForSignUp(3, true), "Saturday, 14:00 (UTC+0)");
}

// A group plays on Sundays, on Wednesdays or on both days.
TEST_F(ClientTest, TheTeamsScreenNamesTheDaysOnWhichTheOwnGroupPlays) {
  using namespace gPyramidWarGroupTeamClassify;
  for (auto [group, days] : {std::pair{NONE, "Wednesday"},
                             {A_GROUP, "Sunday"},
                             {B_GROUP, "Wednesday and Sunday"},
                             {C_GROUP, "Sunday"},
                             {HC_GROUP, "Sunday"}}) {
    postSeason().setProgress({{"groupId", group}});
    EXPECT_EQ(pyramidWarltCtrl::getPostSeasonBattleDayInManagerUi(),
              days + std::string(", 22:00-23:00 (UTC+3)"));
  }
}

TEST_F(ClientTest, ThePlayoffsHaveOneBracket) {
  war().setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, gPostSeasonAllianceState::PREPARE, 4);
  int matches = 0;
  for (const char* group : {"A", "B", "C", "D"})
    for (const Value& match : war().getPostSeasonKnockoutMatchInfo(group).values())
      for (const Value& side : match.table().values()) {
        // Counts sides rather than matches; each alliance must also be found again in the group
        // under which it was listed.
        ++matches;
        EXPECT_EQ(war().findPostSeasonKnockoutGroup(side["aid"]), group);
      }
  EXPECT_EQ(matches, 32);
  EXPECT_TRUE(war().getSemifinals()["B"].table().hasSameContent(Table::list({3100, 5193})));
  // In round 4, before its battle, round 3 is already decided and round 4 is not. A rank among the
  // best is therefore 0 until the playoffs have finished.
  EXPECT_TRUE(war().getIsPromote(3, 3100));
  EXPECT_FALSE(war().getIsPromote(4, 3100)) << "isn't played yet";
  EXPECT_EQ(war().getPostSeasonTop3Rank(3100), 0);
  war().setPlayoffs(gPostSeasonState::FINISH, gPostSeasonAllianceState::NOT_APPLY, 5);
  EXPECT_EQ(war().getPostSeasonTop3Rank(3100), 2);
}

TEST_F(ClientTest, AnAllianceGoesThroughThePostSeason) {
  using namespace ePyramidWarState;
  postSeason().setState(APPLY_ING);
  postSeason().reqPwHcApply();
  postSeason().reqPwHcAppoint(ownUid());
  EXPECT_TRUE(postSeason().isSelfAppointToBattle());
  // No area has been drawn yet, which is told by -1 and not by 0.
  EXPECT_EQ(postSeason().getMyAllianceLotAreaId(), -1);
  for (int state : {DRAW_LOTS, DOUBLE_LOST, CS_DRAW_LOTS, CHAMPIONSHIP}) {
    // The end of a state is a moment and clock_.step takes a duration, hence the subtraction.
    clock_.step(postSeason().getPostSeasonWarStateTime()["endTime"].num() - clock_.time());
    step(1.1);
    EXPECT_EQ(postSeason().getPostSeasonWarState(), state);
  }
  EXPECT_GT(postSeason().getMyAllianceLotAreaId(), 0) << "drawn without it";

  const int place = postSeason().getMyAllianceCSLotTeam();
  postSeason().setChampionshipRound(1, 3600);
  // Neighbouring places meet: places 1 and 2 play match 1, and place 5 plays match (5 + 1) / 2 =
  // 3.
  const int match = (place + 1) / 2;
  const Table sides = *postSeason().getChampionMatchInfo(1, match);
  // An odd place is side 1 of its match and an even one side 2, so the opponent is found on the
  // other side.
  const Value other = sides[place % 2 ? 2 : 1]["nAid"];
  postSeason().reqPwHcCheer(other, 1, match);
  // The second cheer goes to the other side of the same match and must be refused, leaving the
  // first one in force.
  postSeason().reqPwHcCheer(3100, 1, match);
  step(0.1);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER").size(), 1u) << "for one side";
  EXPECT_EQ(postSeason().getMyCheerState(1, 3100, other).aid, other);

  postSeason().setChampionshipRound(4, 3600);
  // The alliance has reached round 4, so it has one battle for each round up to there.
  EXPECT_EQ(postSeason().getMyAllianceCSBattleInfo().size(), 4);
  EXPECT_FALSE((*postSeason().getChampionMatchInfo(3, 1))[1]["bWin"].isTrue());
  EXPECT_TRUE((*postSeason().getChampionMatchInfo(3, 1))[2]["bWin"].isTrue());
  // Round 4 is the final and has a single match, so there is no match 2.
  EXPECT_FALSE(postSeason().getChampionMatchInfo(4, 2));
}

// The player's alliance fights when its match begins, and the alliance with more points goes on to
// the next round.
TEST_F(ClientTest, TheChampionshipIsFoughtOnTime) {
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  // The first match begins an hour after the championship does; this is a minute into it.
  clock_.step(3600 + 60);
  step(1.1);
  EXPECT_EQ(postSeason().getMyAllianceState(), ePyramidWarCsAState::RUNNING);
  EXPECT_EQ(postSeason().getCurChampionMatchRound(), 1);

  begin();
  // The final has been running for ten minutes, so both camps have points to compare.
  postSeason().setChampionshipRound(4, -600);
  const Value kingdom = (*postSeason().getChampionMatchInfo(4, 1))[1]["nBattleKid"];
  const KingdomWar final = module<allianceWarCtrl>().getWarData(kingdom);
  const WarCamp red = *final.camp(gAllianceWarCampType::red),
                blue = *final.camp(gAllianceWarCampType::blue);
  EXPECT_GT(std::min(red.points(), blue.points()), 0);
  // Two hours after its beginning the final is over. The champion stands in round 5, one after the
  // last that is played, and must be the camp with more points.
  postSeason().setChampionshipRound(4, -7200);
  EXPECT_EQ((*postSeason().getChampionMatchInfo(5, 1))[1]["nAid"],
            red.points() > blue.points() ? red.aid() : blue.aid());
}

TEST_F(ClientTest, OnlyThoseWhoWereSentFightInThePostSeason) {
  // The first jump ends the state in which the game begins, because members can be sent only while
  // alliances sign up.
  clock_.step(postSeason().getPostSeasonWarStateTime()["endTime"].num() + 60 - clock_.time());
  step(1.1);
  ASSERT_EQ(postSeason().getPostSeasonWarState(), ePyramidWarState::APPLY_ING);
  postSeason().reqPwHcApply();
  const Value strongest = "1200142";
  postSeason().reqPwHcAppoint(strongest);
  // He is appointed and taken back, so he must stay out, while the player, whom nobody appointed,
  // is filled in by the time of the match.
  postSeason().reqPwHcDisappoint(strongest);
  clock_.step(pyramidSchedule::timeOf(pyramidSchedule::subMatch3_1) + 60 - clock_.time());
  step(1.1);
  // This local variable hides the fixture's function of the same name, so messages can't be read
  // with sent() from here on.
  const Table sent = postSeason().getHcOutMembers();
  EXPECT_TRUE(sent.has(std::to_string(ownUid())));
  EXPECT_FALSE(sent.has(strongest.text()));

  postSeason().reqPwHcEnterBattleGround();
  step(0.1);
  for (const Table::Entry& camp :
       module<allianceWarCtrl>().getWarData(module<lordInfoCtrl>().getCurrentKid()).warCampData()) {
    const bool isOwn = camp.value["aid"] == module<allianceMgr>().getOwnAid();
    // The own camp has exactly the members that were sent, but the opponent's is always full.
    EXPECT_EQ(camp.value["memberNum"], isOwn ? sent.count() : gPyramidWarCsMaxMemberCount);
    EXPECT_EQ(pyramidWarltCtrl::getMatchtimeDay(camp.value["number"].integer()), "Wednesday");
  }
}

TEST_F(ClientTest, AMatchOfTheChampionshipKeepsItsWinner) {
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  // Two hours after the beginning of round 1 its matches are over, and bracket(2) lists their
  // winners.
  clock_.step(postSeason().matchTime(1) + 2 * 3600 - clock_.time());
  step(1.1);
  const std::vector<long long> winners = postSeason().bracket(2);
  // Makes the own alliance almost powerless after its match. Winners worked out anew from the
  // present power would now be others, so they have to be kept.
  for (Member member : module<realmWorld>().members(*module<realmWorld>().alliance(3100)))
    member.uinfo().totalFc(1);
  EXPECT_EQ(postSeason().bracket(2), winners);
}

TEST_F(ClientTest, ABattleOfThePostSeasonBringsThePointsOfItsGroup) {
  for (auto [state, points] :
       {std::pair{ePyramidWarState::DOUBLE_LOST, 1}, {ePyramidWarState::CHAMPIONSHIP, 4}}) {
    begin();
    postSeason().setState(state);
    // Lets the own match run at once, without waiting for its time, so that it can be entered.
    postSeason().setAllianceState(ePyramidWarCsAState::RUNNING);
    postSeason().reqPwHcEnterBattleGround();
    step(0.1);
    clock_.step(3600);
    step(1.1);
    ASSERT_TRUE(module<allianceWarCtrl>().getResult());
    EXPECT_TRUE(module<allianceWarCtrl>().getResult()->isWin());
    // The same victory brings 1 point in the areas and 4 in the championship; a fresh game for
    // each case keeps the sums apart.
    EXPECT_EQ(postSeason().getMyPersonalIntegral(), points);
  }
}

TEST_F(ClientTest, TheChampionshipGoesOnForWhoIsInNoAlliance) {
  module<allianceMgr>().reqQuitAlliance();
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  // The areas must be played out and closed even if the player has no alliance among the teams.
  clock_.step(pyramidSchedule::timesOf(ePyramidWarState::DOUBLE_LOST).end + 5 - clock_.time());
  step(1.1);
  EXPECT_EQ(postSeason().getPostSeasonWarState(), ePyramidWarState::CS_DRAW_LOTS);
}

TEST_F(ClientTest, InTheAreasWinnersRiseAndWhoHasLostTwiceIsOut) {
  constexpr long long kWeak = 3428;
  using namespace gPyramidWarGroupTeamClassify;
  // Goes to five seconds after the end of a match and returns the own group at that time. The
  // matches have to be given in the order in which they are played.
  auto groupAfter = [this](pyramidSchedule::Match match) {
    clock_.step(pyramidSchedule::timeOf(match) + PYRAMIDWAR_ALLIANCE_BATTLE_TIME + 5 -
                clock_.time());
    step(1.1);
    return postSeason().getMyAllianceLotGroupId();
  };
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  // After a first victory the alliance is in B_GROUP, and the next one lifts it to A_GROUP, where
  // it stays.
  EXPECT_EQ(groupAfter(pyramidSchedule::subMatch3_1), B_GROUP);
  EXPECT_EQ(groupAfter(pyramidSchedule::subMatch7_1), A_GROUP);
  EXPECT_EQ(groupAfter(pyramidSchedule::subMatch7_3), A_GROUP);

  begin();
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqJoinAlliance(kWeak);
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  // The weak alliance loses its first match and drops to C_GROUP, but one defeat doesn't put it
  // out yet.
  EXPECT_EQ(groupAfter(pyramidSchedule::subMatch3_1), C_GROUP);
  EXPECT_TRUE(postSeason().isMyAllianceInShortlist());
  ASSERT_TRUE(postSeason().isSelfAppointToBattle());
  // Its second defeat comes with this match. It leaves the shortlist at once, and the player is
  // released with it rather than at the end of the areas.
  groupAfter(pyramidSchedule::subMatch7_2);
  EXPECT_FALSE(postSeason().isMyAllianceInShortlist());
  EXPECT_FALSE(postSeason().isSelfAppointToBattle()) << "he can fight in the regular season again";
  clock_.step(pyramidSchedule::timesOf(ePyramidWarState::DOUBLE_LOST).end + 5 - clock_.time());
  step(1.1);
  EXPECT_FALSE(postSeason().isMyAlliance1Of16Teams());
}

// The rights of officers come with their posts, but a leader holds no post.
TEST_F(ClientTest, ALeaderMayDoWhatHisOfficersMay) {
  realmWorld& world = module<realmWorld>();
  world.setLeader(*module<allianceMgr>().getAlliance(), world.own());
  // With all posts empty, being the leader is the one thing that can give the player these rights:
  // signing up, appointing and drawing the lot are each tried.
  module<memberMgr>().clearOfficers();
  war().setSignUpInfo({});
  war().regularSeasonApplyReq(Table::list({2}));
  war().pyramidwarAppointReq(ownUid(), 2);
  EXPECT_EQ((*war().getMyBattleData())["joinNumber"].num(), 2);
  postSeason().setState(ePyramidWarState::APPLY_ING);
  postSeason().reqPwHcApply();
  postSeason().reqPwHcAppoint(ownUid());
  EXPECT_TRUE(postSeason().isSelfAppointToBattle());
  postSeason().setState(ePyramidWarState::DRAW_LOTS);
  postSeason().reqPwHcGroupDrowLots();
  EXPECT_TRUE(postSeason().isMyAllianceHasDrawLot());
}

TEST_F(ClientTest, AnAllianceThatIsNotAmongTheBestStaysInTheRegularSeason) {
  constexpr long long kWeak = 3428;
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqJoinAlliance(kWeak);
  postSeason().setState(ePyramidWarState::APPLY_ING);
  // The alliance is signed up and the player chosen by setting both directly. When sign-up ends,
  // the shortlist leaves the alliance out and the choice has to be undone.
  postSeason().setProgress({{"isSignUp", true}});
  postSeason().setMembers(Table::list({ownUid()}));
  clock_.step(pyramidSchedule::timesOf(ePyramidWarState::APPLY_ING).end + 5 - clock_.time());
  step(1.1);
  ASSERT_EQ(postSeason().getPostSeasonWarState(), ePyramidWarState::DRAW_LOTS);
  EXPECT_FALSE(postSeason().isMyAllianceInShortlist());
  EXPECT_FALSE(postSeason().isSelfAppointToBattle());
}

// The first match of the post-season is fought on a Wednesday.
TEST_F(ClientTest, AMatchOfThePostSeasonTellsItsDay) {
  using namespace pyramidSchedule;
  for (auto [match, day] : {std::pair{subMatch3_1, "Wednesday"}, {subMatch7_1, "Sunday"}}) {
    clock_.step(timeOf(match) + 60 - clock_.time());
    step(1.1);
    // The loop asks twice, so the first answer must be gone before at(0) is read again.
    forget();
    postSeason().reqPwHcGetMatchTeamInfo();
    step(0.1);
    const Table opponent =
        sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON").at(0)["oppoData"].table();
    EXPECT_EQ(pyramidWarltCtrl::getMatchtimeDay(opponent["nTimeslot"].integer()), day);
  }
}

TEST_F(ClientTest, AnAllianceHasOneRankAmongThoseWhoSignedUp) {
  postSeason().setState(ePyramidWarState::DRAW_LOTS);
  postSeason().setProgress({{"areaId", 3}});
  postSeason().reqPwHcGetTeamRank();
  postSeason().reqPwHcGetMyBattleTeam();
  postSeason().reqPwHcGetGroupInfo(3);
  step(0.1);
  const Table ranks =
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_GET_TEAM_RANK").at(0)["arrRank"].table();
  // Three requests tell the rank in their own ways, and all must agree with this one, which also
  // has to lead to the own row of the list.
  const Value rank = ranks["myTeamRank"]["rank"];
  EXPECT_EQ(ranks["rankData"][rank.integer()]["nAid"], 3100);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON")
                .at(0)["myTeamData"]["nJoinRank"],
            rank);
  const Table area =
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO").at(0)["arrRank"]["0"].table();
  bool isThere = false;
  // The area's rows aren't in the order of this rank, so the own alliance is searched for by its
  // number.
  for (const Value& team : area.values())
    if (team["nAid"] == 3100) isThere = team["nJoinRank"] == rank;
  EXPECT_TRUE(isThere);
}

TEST_F(ClientTest, AlliancesStayInTheAreaThatTheyHaveDrawn) {
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  // Gives one text per area with its alliances in order, so comparing two results notices a change
  // of area and also one of place.
  auto areas = [this] {
    std::vector<std::string> areas;
    forget();
    for (int area = 1; area <= gPyramidWarMatchArea; ++area) postSeason().reqPwHcGetGroupInfo(area);
    step(0.1);
    for (const Table& told : sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO")) {
      areas.emplace_back();
      for (const Value& team : told["arrRank"]["0"].table().values())
        areas.back() += team["nAid"].text() + " ";
    }
    return areas;
  };
  const std::vector<std::string> before = areas();
  realmWorld& world = module<realmWorld>();
  // The player becomes much stronger and the alliance's strength is worked out again. A draw that
  // followed the present ranking would now put alliances elsewhere.
  world.own().uinfo().totalFc(1e6);
  world.refresh(*world.alliance(3100));
  EXPECT_EQ(areas(), before) << "though the own alliance has overtaken some";
}

TEST_F(ClientTest, EachAreaSendsItsBestTwoToTheChampionship) {
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  std::vector<std::set<long long>> areas;
  for (int area = 1; area <= gPyramidWarMatchArea; ++area) {
    forget();
    postSeason().reqPwHcGetGroupInfo(area);
    step(0.1);
    const Table told =
        sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO").at(0)["arrRank"]["0"].table();
    areas.emplace_back();
    for (const Value& team : told.values()) areas.back().insert((long long)team["nAid"].num());
    // The numbers are collected in a set, so a size of 16 also means that no alliance is listed
    // twice.
    EXPECT_EQ(areas.back().size(), 16u) << area;
  }
  postSeason().setProgress({{"isTop16", true}});
  const std::vector<long long> best = postSeason().bracket(1);
  // Each area must have exactly two of its alliances in the first round of the championship.
  for (const std::set<long long>& area : areas)
    EXPECT_EQ(std::ranges::count_if(best, [&](long long aid) { return area.contains(aid); }), 2);
}

TEST_F(ClientTest, APlayerWhoLostInTheChampionshipFightsInTheNextRegularRound) {
  for (Member member : module<realmWorld>().members(*module<realmWorld>().alliance(3100)))
    member.uinfo().totalFc(1);
  war().setState(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY);
  // Round 1 begins in a minute, so two hours later the weakened alliance has lost it.
  postSeason().setChampionshipRound(1, 60);
  clock_.step(2 * 3600);
  step(1.1);
  EXPECT_EQ(pyramidClientModule::getShowState().phase, PyramidPhase::Out);
  const Member own = module<realmWorld>().own();
  // The player is out, but the teams of the current regular round were chosen without him, so he
  // must wait for the next one.
  EXPECT_EQ(war().appointment(own).state(), gMemberState::CANNOT_APPOINT);
  // One jump covers the rest of this round and the whole of the next sign-up, so the teams are
  // chosen while he is away.
  clock_.step(war().getLeftTime(Season::WAIT_APPLY_NEXT) + REGULAR_SEASON_APPLIING_TIME);
  step(1.1);
  EXPECT_EQ(war().appointment(own).state(), gMemberState::APPOINT_ED)
      << "though he was away while alliances signed up";
}

// Members who fight in the post-season are free again at its end, after its last match, or after a
// second defeat. Those who lose in the championship fight in the remaining regular rounds. The
// player may be away when the fighters are chosen or become free.
TEST_F(ClientTest, NobodyFightsInBothSeasonsAtOnce) {
  using namespace ePyramidWarState;
  // `isWeak` makes the own alliance lose its matches, and `isWhole` tells whether its regular
  // battle was fought by a full team.
  const struct {
    int state;
    bool isWeak, isWhole;
    double before = 0;  // seconds left of `state` when the player returns; 0: it is over
  } cases[] = {{APPLY_ING, false, true},
               {DOUBLE_LOST, true, false},
               {CHAMPIONSHIP, false, false, 1800},
               {CHAMPIONSHIP, false, false},
               {CHAMPIONSHIP, true, true}};
  for (const auto& [state, isWeak, isWhole, before] : cases) {
    begin();
    if (isWeak)
      for (Member member : module<realmWorld>().members(*module<realmWorld>().alliance(3100)))
        member.uinfo().totalFc(1);
    postSeason().setState(state);
    war().setState(Season::APPLY_ING, Own::NOT_APPLY);
    war().setSignUpInfo(Table::list({2}));
    // In the areas the weak alliance is free after its second defeat, an hour after that match
    // begins; otherwise the end of the state counts.
    const double end = state == DOUBLE_LOST
                           ? pyramidSchedule::timeOf(pyramidSchedule::subMatch7_2) + 3600
                           : postSeason().getPostSeasonWarStateTime()["endTime"].num();
    // With `before` at 1800 the player returns 1740 seconds before the end, and with 0 a minute
    // after it.
    clock_.step(end - before - clock_.time() + 60);
    step(1.1);
    // He is a fighter just after sign-up, when the choice has been made, and as long as time is
    // left; in the other cases he must be free again.
    ASSERT_EQ(postSeason().isSelfAppointToBattle(), state == APPLY_ING || before);
    forget();
    war().regularSeasonGetBattleRecordReq();
    step(0.1);
    const Table log = sent("MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK").at(0)["log"].table();
    // A championship team that goes on is missing from the regular battle, while a weak one has
    // lost in time to fill it again.
    EXPECT_EQ(log[1]["selfinfo"]["memberCount"] == APPOINT_MAX, isWhole) << state << isWeak;
  }
}

// Cheering for the winner of a match brings one gift, cheering for the loser none.
TEST_F(ClientTest, CheersForTheWinnerBringAGift) {
  constexpr int kGift = 200104;
  constexpr int kRound = 1, kMatch = 3;
  int paid = 0;
  for (int side : {1, 2}) {
    begin();
    // The match is an hour away, so cheering is still possible; three hours later it has been
    // decided.
    postSeason().setChampionshipRound(kRound, 3600);
    const double before = playerGoods::count(kGift);
    const Value aid = (*postSeason().getChampionMatchInfo(kRound, kMatch))[side]["nAid"];
    postSeason().reqPwHcCheer(aid, kRound, kMatch);
    step(0.1);
    clock_.step(3 * 3600);
    step(1.1);
    const bool isWon = (*postSeason().getChampionMatchInfo(kRound, kMatch))[side]["bWin"].isTrue();
    // A victory counts as 1 and a defeat as 0, so the same line checks both cases.
    EXPECT_EQ(playerGoods::count(kGift), before + isWon);
    paid += isWon;
  }
  // Both sides were tried in a fresh game each, and only the winner's may have paid.
  EXPECT_EQ(paid, 1);
}

TEST_F(ClientTest, TheCrowdStandsBehindWhoHasMoreCheers) {
  postSeason().setChampionshipRound(1, 3600);
  // Before its match begins, no side has the crowd behind it.
  EXPECT_FALSE(module<battleGroundAttrCtrl>().isCheerWinner());
  clock_.step(3600 + 60);
  step(1.1);
  const int match = (postSeason().getMyAllianceCSLotTeam() + 1) / 2;
  const Table sides = *postSeason().getChampionMatchInfo(1, match);
  // If both sides have the same number of cheers, the crowd stands behind the first.
  const int most = sides[1]["nCheer"].num() >= sides[2]["nCheer"].num() ? 1 : 2;
  EXPECT_EQ(module<allianceWarCtrl>().getIsPyramidPostSeasonCheerWinAid(), sides[most]["nAid"]);
  enterPyramidBattle(1);
  EXPECT_TRUE(module<allianceWarCtrl>().getIsPyramidPostSeasonCheerWinAid().isNothing())
      << "nobody cheers in the playoffs";
}

TEST_F(ClientTest, APlayoffIsFoughtAtAChosenTime) {
  namespace Playoffs = gPostSeasonAllianceState;
  war().setPlayoffs(gPostSeasonState::APPLY_ING, Playoffs::NOT_APPLY, 4);
  EXPECT_EQ(war().getBattleTime(3100), 0) << "not known yet";
  // Slot 6 is occupied by a battle of the regular season, so the playoff can't take it.
  war().setSignUpInfo(Table::list({6}));
  war().postSeasonApplyReq(Table::list({8, 7, 6}));
  step(0.1);
  clock_.step(war().getLeftTime(gPostSeasonState::APPLY_ING));
  step(1.1);
  EXPECT_EQ(war().postSeasonAllianceState(), Playoffs::PREPARE);
  const double time = war().getBattleTime(3100);
  // Of the wished slots 8, 7 and 6 the last is occupied. The earlier of the others wins, although
  // 8 was named first; lastStart returning the time itself means that slot 7 begins exactly then.
  EXPECT_EQ(time, pyramidWarltCtrl::lastStart(7, time)) << "the first that is free";
  clock_.step(time - clock_.time());
  step(1.1);
  EXPECT_EQ(war().postSeasonAllianceState(), Playoffs::RUNNING);
  war().pyramidwarEnterReq(true);
  step(0.1);
  EXPECT_TRUE(worldMapDefine::isInPyramid());
}

TEST_F(ClientTest, APlayoffLeavesTheChampionshipItsHours) {
  // `slot` is the one expected out of 1, 9 and 10. Slots 9 and 10 lie at the hours of the
  // post-season, so an alliance that still plays there gets slot 1, and one that is out, or whose
  // season has ended, gets slot 10.
  struct {
    int state;
    bool isPlaying;
    int slot;
  } cases[] = {{ePyramidWarState::DOUBLE_LOST, true, 1},
               {ePyramidWarState::DOUBLE_LOST, false, 10},
               {ePyramidWarState::END, true, 10}};
  const double start = clock_.time() + 3 * 86400;
  for (const auto& [state, isPlaying, slot] : cases) {
    // Brings each case to the same moment of the week, because the slot that comes next depends on
    // it.
    clock_.step(start - clock_.time());
    begin();
    postSeason().setState(state);
    postSeason().setProgress({{"isInShortlist", isPlaying}});
    war().setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 4);
    war().postSeasonApplyReq(Table::list({1, 9, 10}));
    step(0.1);
    clock_.step(war().getLeftTime(gPostSeasonState::APPLY_ING));
    step(1.1);
    EXPECT_EQ(pyramidWarltCtrl::slotAt(war().getBattleTime(3100)), slot)
        << state << (isPlaying ? "" : ", out of it");
  }
}

TEST_F(ClientTest, APlayoffLeavesItsHourToAChampionshipThatTheAllianceMayStillJoin) {
  constexpr double kDay = 86400;
  // The week begins on Monday, so this is the beginning of Tuesday.
  clock_.setTime(pyramidWarltCtrl::weekFrom(clock_.time()) + kDay);
  begin();
  postSeason().setState(ePyramidWarState::APPLY_ING);
  // On Friday the alliance still hasn't signed up for the championship, but it may, so the hour
  // must be kept free for it.
  clock_.step(3 * kDay);
  step(0.1);
  war().setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 4);
  war().postSeasonApplyReq(Table::list({1, 3, 10}));
  step(0.1);
  clock_.step(war().getLeftTime(gPostSeasonState::APPLY_ING));
  step(1.1);
  ASSERT_EQ(postSeason().getPostSeasonWarState(), ePyramidWarState::APPLY_ING);
  ASSERT_FALSE(postSeason().isMyAllianceSignUp());
  // When the playoff begins, no match of the championship may be running for the same alliance.
  clock_.step(war().getBattleTime(3100) - clock_.time());
  step(1.1);
  EXPECT_EQ(war().postSeasonAllianceState(), gPostSeasonAllianceState::RUNNING);
  EXPECT_NE(postSeason().getMyAllianceState(), ePyramidWarCsAState::RUNNING);
}

// Makes the player's alliance slightly weaker than `rival`, so that a talent can decide their
// battle.
void weaken(long long rival, bool isChampionship) {
  // Both sides are measured with 25 fighters. The rival must have more points than the own
  // alliance without its two strongest, or the power worked out below would be negative.
  const double needed = module<pyramidTeams>().find(rival)->points(25);
  PlayerInfo player = module<realmWorld>().own().uinfo();
  player.totalFc(0);
  // With the player and this member at 0, `others` holds the points of the rest alone, and the
  // player can supply what is missing.
  module<realmWorld>().lord(1200142)->uinfo().totalFc(0);  // the strongest member
  const double others = module<pyramidTeams>().find(3100)->points(25, isChampionship);
  // Turns the missing points into the player's power. Rounding down keeps the alliance just below
  // the rival: 1100 missing points give 1000 steps, a power of 1500000.
  player.totalFc(std::floor((needed - others) / 1.1) * 1500);
}

// The test requests entering first; fight() then waits for the arrival, chooses the talent if
// wanted and lets the whole hour pass, so that the result can be read afterwards.
class TalentInBattleTest : public ClientTest {
 protected:
  // Fights out the battle that the player is entering.
  void fight(bool hasTalent) {
    step(0.1);
    ASSERT_TRUE(worldMapDefine::isInPyramid());
    // This has to follow the arrival, because a talent chosen outside a battle doesn't count.
    if (hasTalent)
      module<battleGroundAttrCtrl>().reqSetBattleGroundAttribute(gPyramidTalent::BUILDINGS);
    clock_.step(3600);
    step(1.1);
  }
};

TEST_F(TalentInBattleTest, PlayersWhoHaveMorePointsStandHigher) {
  enterPyramidBattle();
  module<battleGroundAttrCtrl>().reqSetBattleGroundAttribute(gPyramidTalent::BUILDINGS);
  // At half-time the talent has had time to change the player's points, and his row must have
  // moved with them.
  clock_.step(1800);
  module<allianceWarCtrl>().getPersonalPointsList(module<lordInfoCtrl>().getCurrentKid(), true,
                                                  true);
  step(0.1);
  std::vector<double> points;
  for (const Value& row :
       sent("MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL").at(0)["retdate"].table().values())
    points.push_back(row["points"].num());
  // Equal neighbours are allowed, since many fighters may have the same points.
  EXPECT_TRUE(std::ranges::is_sorted(points, std::ranges::greater()));
}

TEST_F(TalentInBattleTest, TheOwnAllianceGoesOnWhenItsBattleIsWon) {
  constexpr int kRound = 1;
  for (const bool hasTalent : {false, true}) {
    begin();
    postSeason().setChampionshipRound(kRound, -60);
    step(1.1);
    const std::vector<long long> teams = postSeason().bracket(kRound);
    // The index counts from 0, unlike the places of the draw, and the own alliance has to be in
    // this round.
    const std::size_t own = std::size_t(std::ranges::find(teams, 3100) - teams.begin());
    // `own ^ 1` is the neighbour in the pair: with the own alliance at 5 the rival is at 4, and
    // the other way round.
    weaken(teams[own ^ 1], true);
    postSeason().reqPwHcEnterBattleGround();
    fight(hasTalent);
    EXPECT_EQ(module<allianceWarCtrl>().getResult()->isWin(), hasTalent);
    // Pairs shrink to one place in the next round, so 4 and 5 both lead to 2. The winner found
    // there must agree with the result that the player saw.
    EXPECT_EQ(postSeason().bracket(kRound + 1)[own / 2], teams[hasTalent ? own : own ^ 1]);
  }
}

TEST_F(TalentInBattleTest, TheAllianceThatWinsTheBattleForTheThirdPlaceIsThird) {
  for (const bool hasTalent : {false, true}) {
    begin();
    war().setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, gPostSeasonAllianceState::RUNNING, 5);
    // These are the alliances still in the playoffs before round 4. The own one and the last of
    // the others become its losers, who then meet for the third place.
    std::vector<long long> finalists = war().playoffsBefore(4);
    std::erase(finalists, 3100);
    const long long rival = finalists.back();
    finalists.pop_back();
    // Stores the remaining alliances as the winners of round 4, so the pairing doesn't depend on
    // how strong the alliances are.
    records("pyramidWar")["playoffs"].table().set("winners",
                                                  Table{{"4", Table::listOf(finalists)}});
    weaken(rival, false);
    war().pyramidwarEnterReq(true);
    fight(hasTalent);
    ASSERT_EQ(module<allianceWarCtrl>().getResult()->isWin(), hasTalent);
    EXPECT_EQ(war().getPostSeasonTop3Rank(3100), hasTalent ? 3 : 4);
  }
}

TEST_F(ClientTest, OnlyAnAllianceThatWinsABattleOfThePlayoffsGoesOn) {
  for (auto [aid, isWin] : {std::pair{3100, true}, {3204, false}}) {
    begin();
    // Puts the player straight into the alliance without a request to join, so any alliance of the
    // playoffs can be tried.
    module<realmWorld>().own().minfo().aid(aid);
    enterPyramidBattle(1);
    step(0.1);
    clock_.step(3600);
    step(1.1);
    ASSERT_TRUE(module<allianceWarCtrl>().getResult());
    EXPECT_EQ(module<allianceWarCtrl>().getResult()->isWin(), isWin);
    EXPECT_EQ(war().getIsPromote(1, aid), isWin);
  }
}

TEST_F(ClientTest, AnAllianceThatIsOutOfThePlayoffsHasNothingToDoThere) {
  constexpr long long kOut = 3131;  // this alliance loses its first match
  war().setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 1);
  module<realmWorld>().own().minfo().aid(kOut);
  EXPECT_NE(pyramidClientModule::getPostSeasonShowState().allianceCode, 0);
  // One round later the alliance has lost its match, and code 0 tells that it has no part any
  // more.
  war().setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 2);
  EXPECT_EQ(pyramidClientModule::getPostSeasonShowState().allianceCode, 0);
  // Losing isn't the end for a semifinalist: in round 5 it still has a battle.
  war().setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, gPostSeasonAllianceState::PREPARE, 5);
  EXPECT_GT(war().getBattleTime(5193), 0) << "plays for the third place";
}

TEST_F(ClientTest, TheOlderPlayoffsBeginAndEnd) {
  using namespace gPostSeasonState;
  ASSERT_EQ(war().postSeasonState(), WAIT_OPEN);
  // A minute before the playoffs open, the regular season must still be running; the last 60
  // seconds end the one and begin the other.
  clock_.step(war().getLeftTime(WAIT_OPEN) - 60);
  step(1.1);
  EXPECT_EQ(war().regularSeasonState(), gRegularSeasonState::WAIT_APPLY_NEXT);
  clock_.step(60);
  step(1.1);
  EXPECT_EQ(war().regularSeasonState(), gRegularSeasonState::FINISH);
  EXPECT_EQ(war().postSeasonState(), APPLY_ING) << "after the regular season";
  constexpr int kReward = 708003;  // five for the first place, one from the leader
  const double before = playerGoods::count(kReward);
  // Keeps the player the strongest member, although the other members grow, too.
  module<realmWorld>().own().uinfo().totalFc(1e9);
  // The limit of 20 passes keeps the loop from running forever if the playoffs never finish.
  for (int i = 0; i < 20 && war().postSeasonState() != FINISH; ++i) {
    clock_.step(5 * 86400);
    step(1.1);
  }
  EXPECT_EQ(war().postSeasonState(), FINISH);
  EXPECT_EQ(pyramidClientModule::getDesFromPostSeasonState().allianceKey, "") << "nothing to do";
  EXPECT_EQ(war().postCurRound(), war().postTotalRound());
  EXPECT_EQ(war().getPostSeasonTop3Rank(3100), 1);
  EXPECT_EQ(playerGoods::count(kReward), before + 6);
  EXPECT_TRUE(war().postSeasonGiftSendRecord().has(std::to_string(ownUid())))
      << "the leader has thought of him";
}

// While the player was away, the time to honour the last champion and a regular season have ended.
TEST_F(ClientTest, APlayerWhoWasAwayFindsThePlayoffsThatFollowedTheSeason) {
  using namespace gPostSeasonState;
  // Prepares the end of both: the regular season is in its last round, and the playoffs before it
  // are finished. Six days are enough for both to pass in one jump.
  war().setRound(war().regularTotalRound());
  war().setPlayoffs(FINISH, gPostSeasonAllianceState::FINISH, war().postTotalRound());
  clock_.step(6 * 86400);
  step(1.1);
  ASSERT_NE(war().regularSeasonState(), Season::WAIT_APPLY_NEXT);
  EXPECT_EQ(war().postSeasonState(), APPLY_ING);
}

TEST_F(ClientTest, ThePalaceRemembersTheChampions) {
  postSeason().reqHCChampionHistory();
  postSeason().reqHistoryChampionOfTop16(3);
  // Asked twice on the same day, but only the first may be answered.
  postSeason().reqCheerStarPlayer(3, ownUid());
  postSeason().reqCheerStarPlayer(3, ownUid());
  step(0.1);
  const Table history = sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHAMPION_HISTORY_GOTTON").at(0);
  EXPECT_EQ(history["maxValidIdx"].num(), 3);
  // A season without a champion keeps its number in the history and is marked as skipped.
  EXPECT_TRUE(history["data"][2]["isSkipped"].isTrue());
  EXPECT_EQ(
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON").at(0)["data"].table().size(),
      16);
  EXPECT_EQ(sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER").size(), 1u) << "once a day";
}

TEST_F(ClientTest, ThePalaceTakesInEachSeason) {
  postSeason().setState(ePyramidWarState::CHAMPIONSHIP);
  // In 40 days the championship ends and the next season begins. The finished one must then stand
  // in the history as number 4, after the three that were there.
  clock_.step(40 * 86400);
  step(1.1);
  ASSERT_GT(postSeason().getCurSeasonBeginTime(), 0);
  postSeason().reqHistoryChampionOfTop16(4);
  postSeason().reqAllinceHororTeamsList(4);
  postSeason().reqPersonHororLordList(4);
  step(0.1);
  const Table best =
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON").at(0)["data"].table();
  ASSERT_EQ(best.size(), 16);
  const Table honours =
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_HOROR_TEAM_GOTTON").at(0)["data"].table();
  EXPECT_EQ(honours[1][1]["nAid"], best[1]["nAid"]) << "the champion is the God of War";
  EXPECT_EQ(
      sent("MESSAGE_SERVER_PYRAMIDBATTLE_HC_PERSON_HOROR_LIST_GOTTON").at(0)["data"].table().size(),
      10);
}

}  // namespace
