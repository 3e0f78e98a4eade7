#include <algorithm>
#include <map>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "realmTest.h"

namespace {

class AllianceCompetition : public RealmTest {
 protected:
  allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

  // Sends a request from a flow, as the screens do, and returns the reply.
  template <class R, class... A>
  Table ask(const R& request, const A&... values) {
    Table answer;
    auto machine = make<engineTabMachine>();
    machine->installTab({
        {"s1", [&](Context& c) { c.call(tabRequest(request, values...), "s2", {"reply"}); }},
        {"s3", [&](Context& c) { answer = c.v["reply"].table(); }},
    });
    machine->start({});
    tick(1);
    EXPECT_FALSE(machine->isRunning());
    return answer;
  }
};

TEST_F(AllianceCompetition, ABattleCanBeFollowedFromTheGroupToItsDuels) {
  Table group = ask(allianceCompetitionCtrl::reqGroupRankInfo)["retdata"].table();
  ASSERT_GT(group["groupAllianceInfos"].table().count(), 1);
  Value own = module<realmWorld>().own().minfo().aid();
  Value first = group["groupAllianceInfos"].table().byId(own)["winFlags"]["1"];
  ASSERT_TRUE(first.isTable());

  Table match = ask(allianceCompetitionCtrl::reqWarReport,
                    first["warRecordId"].num())["retdata"]["warReportData"]
                    .table();
  bool isAttacker = match["atkAid"].num() == own.num();
  EXPECT_TRUE(isAttacker || match["defAid"].num() == own.num());
  int won = 0;
  for (const Value& winner : match["branchWinner"].table().values())
    won += winner.num() == own.num();
  EXPECT_EQ(first["score"].num(), won);

  Table duel = match["memberWarReport"][1][1].table();
  Table told = ask(allianceCompetitionCtrl::reqWarReport,
                   duel["warRecordId"].num())["retdata"]["warReportData"]
                   .table();
  EXPECT_EQ(told["atkUid"], duel["atkUid"]);
  EXPECT_FALSE(told["battleInfo"]["attackArmyInfo"].table().isEmpty());

  EXPECT_FALSE(ask(allianceCompetitionCtrl::reqWarReport, 7)["err"].isNothing());
}

TEST_F(AllianceCompetition, ADuelTellsWhenItWasFoughtHoweverLateItIsRead) {
  league().setState(gAllianceCompetitionState::FIGHT_1);
  const double begin = league().getACStatusData().stateBeginTime();
  const Value duel = askModule("leagueMatches", "own", {1})["memberWarReport"][1][1];
  const auto told = [&] {
    return ask(allianceCompetitionCtrl::reqWarReport,
               duel["warRecordId"].num())["retdata"]["warReportData"]["time"]
        .num();
  };
  for (double days : {0.0, 0.5, 1.5, 4.5}) {
    tick(begin + days * 86400 + 60 - serviceFunctions::systemTime());
    EXPECT_NEAR(told(), begin, 1) << days;
  }
}

TEST_F(AllianceCompetition, ANewOrderLeavesFoughtBattlesAlone) {
  const auto match = [](int round) { return askModule("leagueMatches", "own", {round}).table(); };
  const Table before = match(1).deepCopy();
  Table lanes = (*league().getACAllianceData())["branchMember"].table();
  const Value first = lanes[1][1];
  lanes[1].table().set(1, lanes[1][2]);
  lanes[1].table().set(2, first);
  league().reqAdjustOrder(lanes);
  EXPECT_EQ((*league().getACAllianceData())["branchMember"][1][2]["uid"], first["uid"]);
  EXPECT_TRUE(match(1).hasSameContent(before));
  EXPECT_FALSE(match(2).hasSameContent(before));
}

TEST_F(AllianceCompetition, EachRoundOfEachSeasonHasAnId) {
  const int round = league().getRound();
  league().setState(gAllianceCompetitionState::APPLY);
  league().setState(gAllianceCompetitionState::PREPARE_1 + 1);
  EXPECT_NE(league().getRound(), round);
}

TEST_F(AllianceCompetition, TheSeasonListsItsAlliancesAndTheOwnPlace) {
  Table season = ask(allianceCompetitionCtrl::reqSeasonRank, 1, 3)["retdata"].table();
  ASSERT_EQ(season["rankList"].table().size(), 3);
  EXPECT_EQ(season["rankList"][3]["rank"], 3);
  EXPECT_FALSE(season["myRank"]["rank"].isNothing());
}

TEST_F(AllianceCompetition, AnAllianceThatIsFoundedDuringTheSeasonStandsAtItsEnd) {
  const auto season = [&] {
    return ask(allianceCompetitionCtrl::reqSeasonRank, 1, 100)["retdata"].table();
  };
  const int known = season()["rankList"].table().size();
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqCreateAlliance("Night Owls", "OWL", "", 1, 1, 1);
  EXPECT_EQ(season()["myRank"]["name"], "Night Owls");
  EXPECT_EQ(season()["myRank"]["rank"], known + 1);
  module<allianceMgr>().reqDismissAlliance();
  EXPECT_EQ(season()["rankList"].table().size(), known);
}

// The player hasn't looked at the league for the whole season.
TEST_F(AllianceCompetition, ASeasonBringsWhatItPromises) {
  const int level = (*league().getACAllianceData())["level"].integer(),
            term = league().getShopTerm();
  const std::size_t mails = std::size_t(module<mailMgr>().getMails().size());
  while (league().getACStatusData().state() != gAllianceCompetitionState::END) tick(6 * 3600);
  const int place = league().getHistoryRank();
  const int tier = allianceCompetitionRead::getAllianceRank(level)->mainRank();
  const int stars = allianceCompetitionRead::getGroupRankReward(tier, place)["starNum"].integer();
  const Table own = *league().getACAllianceData();
  EXPECT_EQ(own["level"], level + stars);
  EXPECT_EQ(own["historyGroupRank"]["5"], place);
  EXPECT_GT(std::size_t(module<mailMgr>().getMails().size()), mails);
  tick(7 * 86400);
  EXPECT_GT(league().getShopTerm(), term);
}

TEST_F(AllianceCompetition, TheShopChangesOnMondaysAlone) {
  const int term = league().getShopTerm();
  const double monday = *serviceFunctions::getNextWeekDayUTC(1);
  tick(1);
  while (serviceFunctions::systemTime() + 3600 < monday) tick(3600);
  EXPECT_EQ(league().getShopTerm(), term);
  for (int hour = 0; hour < 30; ++hour) tick(3600);
  EXPECT_EQ(league().getShopTerm(), term + 1);
}

TEST_F(AllianceCompetition, APlayerWhoJoinsAnotherAllianceFindsItsMembersSignedUp) {
  constexpr int kNext = 3106;
  const auto signedUp = [&] { return (*league().getACAllianceData())["members"].table().size(); };
  tick(1);
  module<allianceMgr>().reqQuitAlliance();
  module<allianceMgr>().reqJoinAlliance(kNext);
  tick(1);
  const int others = signedUp();
  EXPECT_GE(others, allianceCompetitionRead::getSignUpAllianceMinCount());
  EXPECT_EQ(league().getOwnSignBranch(), 0);
  league().setState(gAllianceCompetitionState::APPLY);
  league().reqSignUp(0, Table(), Table());
  EXPECT_EQ(signedUp(), others + 1);
}

TEST_F(AllianceCompetition, ASeasonBeginsWithTheStrongestInFront) {
  tick(1);
  league().setState(gAllianceCompetitionState::APPLY);
  tick(league().getACStatusData().stateDuration() + 1);
  ASSERT_EQ(league().getACStatusData().state(), gAllianceCompetitionState::PREPARE_1);
  for (const Value& lane : (*league().getACAllianceData())["branchMember"].table().values()) {
    const std::vector<Value> members = lane.table().values();
    EXPECT_GT(members.size(), 1u);
    EXPECT_TRUE(std::ranges::is_sorted(members, std::greater(),
                                       [](const Value& member) { return member["power"].num(); }));
  }
}

TEST_F(AllianceCompetition, AnAllianceWithTooFewMembersSitsTheSeasonOut) {
  constexpr int kSmall = 3239, kLarge = 3106;
  const auto isInGroup = [&] {
    return ask(allianceCompetitionCtrl::reqGroupRankInfo)["retdata"]["groupAllianceInfos"]
        .table()
        .byId(module<allianceMgr>().getOwnAid())
        .isTable();
  };
  const auto join = [&](int aid) {
    module<allianceMgr>().reqQuitAlliance();
    tick(1);
    module<allianceMgr>().reqJoinAlliance(aid);
    tick(1);
  };
  tick(1);
  join(kSmall);
  ASSERT_LT((*league().getACAllianceData())["members"].table().size(),
            allianceCompetitionRead::getSignUpAllianceMinCount());
  const int level = (*league().getACAllianceData())["level"].integer();
  league().setState(gAllianceCompetitionState::APPLY);
  while (league().getACStatusData().state() != gAllianceCompetitionState::END) tick(6 * 3600);
  EXPECT_FALSE(isInGroup());
  EXPECT_FALSE(league().getHistoryRankMark());
  EXPECT_EQ((*league().getACAllianceData())["level"], level);
  join(kLarge);
  EXPECT_TRUE(isInGroup());
}

TEST_F(AllianceCompetition, TheTierInWhichASeasonEndsBringsItsSpecialRewards) {
  constexpr int kFirstOfR5 = 51;
  const auto told = [] {
    int mails = 0;
    for (const Mail& mail : module<mailMgr>().getMails())
      mails += mail.property().data()["content"]["key"] == "showdown_tips_055" &&
               mail.property().data()["title"]["key"] == "showdown_tips_001";
    return mails;
  };
  for (auto [level, mails] : {std::pair{kFirstOfR5 - 10, 0}, {kFirstOfR5 + 10, 1}}) {
    records("competition").set("level", level);
    league().setState(gAllianceCompetitionState::FIGHT_5);
    tick(allianceCompetitionRead::getBattleTime() + 1);
    EXPECT_EQ(told(), mails) << level;
  }
}

// A player who loses a duel has defeated soldiers, too.
TEST_F(AllianceCompetition, DefeatedSoldiersBringTheirRewardAlsoInALostDuel) {
  const auto told = [] {
    int mails = 0;
    for (const Mail& mail : module<mailMgr>().getMails())
      mails += mail.property().data()["content"]["key"] == "showdown_tips_052";
    return mails;
  };
  league().setState(gAllianceCompetitionState::APPLY);
  league().reqSignUp(2, {}, Table::list({Table{{"id", 406}, {"num", 1}}}));
  const double coins = league().getCurrencyNum();
  while (league().getACStatusData().state() != gAllianceCompetitionState::END) tick(6 * 3600);
  EXPECT_EQ(told(), 1);
  EXPECT_GT(league().getCurrencyNum(), coins) << "for the shop";
}

// The best fighter is the one who destroyed the most power, even if another member won more duels.
TEST_F(AllianceCompetition, TheBestFighterHasDestroyedMostPower) {
  constexpr int kEnemies = 3204;
  constexpr long long kOther = 1200142;
  const int lane = league().getOwnSignBranch();
  for (const Value& enemy : league().lanesOf(kEnemies)[lane].table().values())
    module<realmWorld>().lord(enemy["uid"])->uinfo().totalFc(1e7);
  for (long long strong : {ownUid(), kOther})
    module<realmWorld>().lord(strong)->uinfo().totalFc(1e9);
  league().setState(gAllianceCompetitionState::FIGHT_1);
  tick(allianceCompetitionRead::getBattleTime() + 1);
  EXPECT_TRUE(records("competition")["wasBest"].isTrue());
}

TEST_F(AllianceCompetition, OpponentsKeepToTheirTierToo) {
  const long long former = module<allianceMgr>().getOwnAid();
  const int most = allianceCompetitionRead::getBranchMaxPlayer(league().levelOf(former));
  module<allianceMgr>().reqQuitAlliance();
  for (const Value& lane : league().lanesOf(former).values()) EXPECT_EQ(lane.table().size(), most);
}

// After relegation the lanes hold fewer fighters. The player keeps their place, and may still
// choose another lane.
TEST_F(AllianceCompetition, InALaneOnlyAsManySignUpAsTheTierLets) {
  records("competition").set("level", 1);
  const int fighters = allianceCompetitionRead::getBranchMaxPlayer(1);
  ASSERT_GT(league().signedUpIn(gACWarBranchType::TOP), fighters);
  ASSERT_EQ(league().getOwnSignBranch(), gACWarBranchType::MID);
  league().setState(gAllianceCompetitionState::APPLY);
  tick(1);
  const auto expectFitting = [&] {
    for (int lane = 1; lane <= allianceCompetitionCtrl::kLanes; ++lane)
      EXPECT_NEAR(league().signedUpIn(lane), fighters, 1) << "lane " << lane;
  };
  expectFitting();
  EXPECT_EQ(league().getOwnSignBranch(), gACWarBranchType::MID);
  league().reqSignUp(gACWarBranchType::TOP, {}, {});
  tick(1);
  EXPECT_EQ(league().getOwnSignBranch(), gACWarBranchType::TOP);
  tick(league().getACStatusData().stateDuration() + 1);
  expectFitting();
  EXPECT_EQ(league().getOwnSignBranch(), gACWarBranchType::TOP);
}

TEST_F(AllianceCompetition, ThePlaceInTheGroupMovesEachOfItsAlliances) {
  const auto levels = [&] {
    std::map<double, int> levels;
    const Table season = ask(allianceCompetitionCtrl::reqSeasonRank, 1, 100)["retdata"].table();
    for (const Value& row : season["rankList"].table().values())
      levels[row["aid"].num()] = row["score"].integer();
    return levels;
  };
  const std::map<double, int> before = levels();
  while (league().getACStatusData().state() != gAllianceCompetitionState::END) tick(6 * 3600);
  std::map<int, int> moved;  // number of alliances by the stars gained or lost
  for (const auto& [aid, level] : levels()) ++moved[level - before.at(aid)];
  EXPECT_EQ(moved[2], 1) << "the first of the group";
  EXPECT_EQ(moved[1], 2);
  EXPECT_EQ(moved[-1], 2);
}

TEST_F(AllianceCompetition, TheReportOfHisDuelShowsTheSoldiersWhomThePlayerSent) {
  league().setState(gAllianceCompetitionState::APPLY);
  league().reqSignUp(2, {}, Table::list({Table{{"id", 406}, {"num", 900}}}));
  league().setState(gAllianceCompetitionState::FIGHT_1);
  league().setState(gAllianceCompetitionState::PREPARE_1 + 1);
  const Table match = askModule("leagueMatches", "own", {1}).table();
  for (const Value& duel : match["memberWarReport"][2].table().values()) {
    const bool isAttacker = duel["atkUid"].num() == double(ownUid());
    if (!isAttacker && duel["defUid"].num() != double(ownUid())) continue;
    const Table report =
        ask(allianceCompetitionCtrl::reqWarReport, duel["warRecordId"].num())["retdata"].table();
    const Value info = report["warReportData"]["battleInfo"];
    const Table own =
        info[isAttacker ? "attackArmyInfo" : "defenceArmyInfo"][1]["detailInfo"].table();
    ASSERT_EQ(own.size(), 1);
    EXPECT_EQ(own[1]["survive"].num() + own[1]["wounded"].num(), 900) << "nobody is lost";
    return;  // later duels only show who has survived this one
  }
  FAIL() << "he hasn't fought";
}

TEST_F(AllianceCompetition, MoreTroopsMakeAMemberStronger) {
  league().setState(gAllianceCompetitionState::APPLY);
  const auto power = [&](double soldiers) {
    league().reqSignUp(2, {}, Table::list({Table{{"id", 406}, {"num", soldiers}}}));
    return ask(allianceCompetitionCtrl::reqMemberInfo, ownUid())["retdata"]["warData"]["power"]
        .num();
  };
  const double few = power(100);
  EXPECT_GT(power(1000), few);
}

TEST_F(AllianceCompetition, APlayerWhoTrainsSoldiersAfterTheSignUpIsNotWeaker) {
  constexpr int kSoldiers = 404;
  const auto power = [&] { return league().powerOf(module<realmWorld>().own()); };
  league().setState(gAllianceCompetitionState::APPLY);
  for (double sent : {500, 5000}) {
    const Table troops = Table::list({Table{{"id", kSoldiers}, {"num", sent}}});
    league().reqSignUp(2, {}, troops);
    tick(1);
    const double before = power();
    playerGoods::gain(kSoldiers, 5000);
    tick(1);
    EXPECT_GT(power(), before) << sent;
    league().reqSignUp(3, {}, troops);
    EXPECT_GT(power(), before) << "nor in another lane";
  }
}

TEST_F(AllianceCompetition, AMemberWhoIsExpelledLeavesHisLane) {
  constexpr long long kFighter = 1200788;
  const auto fighters = [&] { return league().getBranchAllMember()[3].table().size(); };
  const int before = fighters();
  module<allianceMgr>().reqExpelMember(kFighter);
  tick(1);
  EXPECT_EQ(fighters(), before - 1);
}

TEST_F(AllianceCompetition, TheScheduleKnowsWhatIsOpen) {
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const int id = gActivityTimeActivityID::ALLIANCE_COMPETITION;
  league().setState(gAllianceCompetitionState::ACTIVITY_CLOSE);
  EXPECT_FALSE(schedule.isActivityOpen(id));
  league().setState(gAllianceCompetitionState::APPLY);
  int looks = 0;
  while (league().getACStatusData().state() != gAllianceCompetitionState::END) {
    EXPECT_TRUE(schedule.isActivityOpen(id)) << league().getACStatusData().state();
    tick(3600);
    ++looks;
  }
  EXPECT_GT(looks, 24);
  EXPECT_FALSE(schedule.isActivityOpen(id));

  const CompetitionStatus end = league().getACStatusData();
  const double next = schedule.getTimeInfoByID(id)->finishTime();
  EXPECT_EQ(end.stateBeginTime() + end.stateDuration(), next) << "all tell one time";
  tick(next - serviceFunctions::systemTime() + 1);
  EXPECT_TRUE(schedule.isActivityOpen(id));
}

TEST_F(AllianceCompetition, MembersTellTheirTroops) {
  long long own = module<realmWorld>().own().minfo().uid();
  Table data = ask(allianceCompetitionCtrl::reqMemberInfo, own)["retdata"]["warData"].table();
  EXPECT_GT(data["power"].num(), 0);
  EXPECT_FALSE(ask(allianceCompetitionCtrl::reqMemberInfo, 5)["err"].isNothing());
}

}  // namespace
