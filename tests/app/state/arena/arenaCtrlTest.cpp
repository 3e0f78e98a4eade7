// What the arena's server grants and what it refuses.
#include <algorithm>

#include "app/common/services/gameFlow.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/records.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "clientTest.h"

namespace {

constexpr int kCoins = 1016;

class ArenaCtrlTest : public ClientTest {
 protected:
  void SetUp() override {
    ClientTest::SetUp();
    step(1.1);  // lets the realm's clock tick
  }
  static arenaCtrl& arena() { return module<arenaCtrl>(); }
  // Sends a request and returns the server's answer.
  template <class R, class... A>
  Table ask(const R& request, const A&... values) {
    Value reply;
    callTabOnStage(
        {{"s1", [&](Context& c) { c.call(tabRequest(request, values...), "s2", {"reply"}); }},
         {"s3", [&](Context& c) { reply = c.v["reply"]; }}},
        "ask");
    step(0.1);
    return reply.table();
  }
  static Table team(Table armies, Table heroes) {
    return {{"1", Table{{"index", "1"}, {"armies", armies}, {"heros", heroes}}}};
  }
  static Table troops(int id, double count) {
    return {{std::to_string(id), Table{{"id", id}, {"num", count}}}};
  }
  // The arguments for a fight against the robot at that rank.
  static Table against(int rank, const Table& teams) {
    return {{"rank", rank}, {"uid", 0}, {"teams", teams}};
  }
};

TEST_F(ArenaCtrlTest, OnlyATeamThatCanFightFights) {
  const Table good = team(troops(404, 2400), {{"1", 1404}});
  const std::pair<Table, std::string_view> cases[] = {
      {{{"rank", 85}, {"uid", 1200142}, {"teams", good}},
       gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE},
      {against(86, good), gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE},  // the player's own rank
      {against(85, team(troops(404, 2400), {{"1", 1409}})), gErrDef::Err_HERO_NOT_HAVE},
      {against(85, Table{{"1", good["1"]}, {"2", good["1"]}}), gErrDef::Err_HERO_NOT_HAVE},
      {against(85, team(troops(404, 2401), {{"1", 1404}})), gErrDef::Err_SET_COMPILE_EXPARMY_OVER},
      {against(85, Table{{"1", Table()}}), gErrDef::Err_ILLEGAL_PARAMS},
      // There are only two teams.
      {against(85, Table{{"3", good["1"]}}), gErrDef::Err_ILLEGAL_PARAMS},
  };
  for (const auto& [fight, error] : cases)
    EXPECT_EQ(ask(arenaCtrl::reqFight, fight)["err"], error) << &fight - &cases[0].first;
  EXPECT_EQ(arena().getSubFightCount().left, 7);
  EXPECT_EQ(ask(arenaCtrl::reqFight, against(85, good))["err"], gErrDef::Err_None);
  EXPECT_EQ(arena().getSubFightCount().left, 6);
}

TEST_F(ArenaCtrlTest, TeamsGoWithoutTheSoldiersWhoWereLost) {
  auto count = [](const arenaTeamBoard& board) {
    return board.team(1).armies().byId(404)["num"].num();
  };
  ASSERT_EQ(count(arena().getFightData()), 2400);
  const double defence = arena().getCurPower();
  playerGoods::gain(404, -2000);
  EXPECT_LT(arena().getCurPower(), defence);
  EXPECT_EQ(count(arenaRead::withPresent(arena().getFightData())), 400);
  EXPECT_EQ(count(arena().getFightData()), 2400) << "they may come back";
}

TEST_F(ArenaCtrlTest, SoldiersWhoAreOnAMarchStillDefendTheRank) {
  const double defence = arena().getCurPower();
  const Table army = Table::list({Table{{"id", 404}, {"num", 2400}}});
  module<kingdomMapCtrl>().dispatch({.queueType = gMapMoveLineServerType::moveLineTypeKillNpc,
                                     .toPoint = {500, 500},
                                     .army = army});
  ASSERT_EQ(playerGoods::count(404), 0);
  EXPECT_EQ(arena().getCurPower(), defence);
  EXPECT_EQ(ask(arenaCtrl::reqFight, against(85, team(troops(404, 2400), {{"1", 1404}})))["err"],
            gErrDef::Err_None);
}

TEST_F(ArenaCtrlTest, APlayerWhoBeatsAHigherOpponentTakesTheirRank) {
  const arenaTeamBoard own = arena().getFightData();
  Table teams;
  for (int i : {1, 2}) {
    Table heroes;
    for (const Table::Entry& e : own.team(i).heros()) heroes.set(e.key.text(), e.value["id"]);
    teams.set(std::to_string(i), Table{{"armies", own.team(i).armies()}, {"heros", heroes}});
  }
  const double coins = arena().getArenaCoin();
  Table data = ask(arenaCtrl::reqFight, against(80, teams))["data"].table();
  ASSERT_TRUE(data["isWin"].isTrue());
  EXPECT_EQ(arena().getCurRank(), 80);
  EXPECT_EQ(arena().getHistoryMaxRank(), 80);
  EXPECT_EQ(arena().getArenaCoin(), coins + 60);
  EXPECT_EQ(arena().isUnceiveRankTaskRewardNum(), 2);  // the rewards for the ranks 100 and 80
  ASSERT_EQ(sent("MESSAGE_UI_ARENA_RANK_CHANGE").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_UI_ARENA_RANK_CHANGE")[0]["oldRank"], 86);
  const arenaBattleRecord result = data["result"];
  EXPECT_EQ(result.defend().afterRank(), 86);
  EXPECT_EQ(result.briefReports().data().size(), 2);
  EXPECT_TRUE(module<mailMgr>().getReplay(result.briefReports().data()[1].recordKey()));

  // One more fight is rewarded on this day. Beating a lower-ranked opponent changes no ranks.
  ask(arenaCtrl::reqFight, against(120, teams));
  EXPECT_EQ(arena().getCurRank(), 80);
  EXPECT_EQ(arena().getArenaCoin(), coins + 120);
  ask(arenaCtrl::reqFight, against(121, teams));
  EXPECT_EQ(arena().getArenaCoin(), coins + 120) << "five fights a day are paid";
  for (int left : {4, 3, 2, 1}) {
    EXPECT_EQ(arena().getSubFightCount().left, left);
    EXPECT_EQ(ask(arenaCtrl::reqFight, against(120, teams))["err"], gErrDef::Err_None);
  }
  EXPECT_EQ(ask(arenaCtrl::reqFight, against(120, teams))["err"], gErrDef::Err_LIMIT_USE_TIMES);
}

TEST_F(ArenaCtrlTest, ATeamMeetsTheOneBesideIt) {
  const Table second{{"1", Table()}, {"2", team(troops(404, 2400), {{"1", 1404}})["1"]}};
  const arenaBattleRecord fight = ask(arenaCtrl::reqFight, against(85, second))["data"]["result"];
  ASSERT_EQ(fight.briefReports().data().size(), 1);
  EXPECT_EQ(fight.briefReports().data()[1].atkIndex(), 2);
  EXPECT_EQ(fight.briefReports().data()[1].defendIndex(), 2);
  EXPECT_FALSE(fight.isWin()) << "his first team found nobody";
}

TEST_F(ArenaCtrlTest, AQuestToWinFightsCountsThoseThatAreWon) {
  constexpr int kQuest = 90001, kWinFights = 505;
  records("mobilization")["quests"]["a"].table().set("id", kWinFights);
  const auto won = [] { return module<taskCtrl>().getTaskCellByDynamicId(kQuest)->current(); };
  const double before = won();
  for (auto [rank, wins] : {std::pair{1, 0}, {200, 1}}) {
    const Table fight = against(rank, team(troops(404, 2400), {{"1", 1404}}));
    const Table data = ask(arenaCtrl::reqFight, fight)["data"].table();
    ASSERT_EQ(data["isWin"].isTrue(), wins == 1) << rank;
    EXPECT_EQ(won(), before + wins);
  }
}

TEST_F(ArenaCtrlTest, ReportsStayAsLongAsTheRecordsThatLeadToThem) {
  const Table good = team(troops(404, 2400), {{"1", 1404}});
  const auto countReports = [] {
    return std::ranges::count_if(module<mailMgr>().getMails().table.values(), [](const Mail& mail) {
      return mail.property().mailType() == gMailType::ARENA_BATTLE;
    });
  };
  for (int fight = 0; fight < 100; ++fight) {
    records("arena").set("fights", 0);
    ask(arenaCtrl::reqFight, against(120, good));
  }
  EXPECT_GT(countReports(), 100);
  clock_.setTime(clock_.time() + 3600);
  step(1.1);
  EXPECT_EQ(countReports(), 90);
  for (const arenaBattleRecord& record : arena().getRecords())
    for (const arenaRoundReport& round : record.briefReports().data()) {
      EXPECT_TRUE(module<mailMgr>().query(round.mailId()));
      EXPECT_TRUE(module<mailMgr>().getReplay(round.recordKey()));
    }
}

TEST_F(ArenaCtrlTest, NobodyIsLostInTheReports) {
  ask(arenaCtrl::reqFight, against(85, team(troops(404, 100), {{"1", 1404}})));
  const arenaBattleRecord last = arena().getRecords()[arena().getRecords().size()];
  const auto report = module<mailMgr>().query(last.briefReports().data()[1].mailId());
  const Value army = report->property().data()["battleInfo"]["attackArmyInfo"][1];
  const Value row = army["detailInfo"][1];
  EXPECT_EQ(row["lost"], 0);
  EXPECT_EQ(row["wounded"], 100);
}

// The ranks of these fights come from the realm's file, and the winners from its rules. Together
// they must lead to the player's rank.
TEST_F(ArenaCtrlTest, TheEarlierFightsLeadToThePlayersRank) {
  ask(arenaCtrl::reqGetBattleRecord);
  const arenaBattleRecord last = arena().getRecords()[arena().getRecords().size()];
  ASSERT_TRUE(arenaRead::checkIsEnemyAttack(last));
  EXPECT_EQ(last.defend().afterRank(), arena().getCurRank());
}

TEST_F(ArenaCtrlTest, WhatAScreenEditsIsItsOwn) {
  arenaTeamBoard board = arena().getDefendData();
  ASSERT_FALSE(board.team(1).isEmpty());
  board.team(1).heros().clear();
  board.team(1, {});
  EXPECT_TRUE(arena().getDefendData().team(1).hero(1).isTable());
  EXPECT_FALSE(arena().getDefendData().isOpen(3));
}

// Lords with a lower rank challenge the player to take over the player's rank.
TEST_F(ArenaCtrlTest, TheDefenceIsFoughtFor) {
  ask(arenaCtrl::reqGetBattleRecord);
  const int before = arena().getRecords().size(), best = arena().getHistoryMaxRank();
  int rank = arena().getCurRank();
  records("arena").set("defend", Table());
  clock_.setTime(clock_.time() + 2 * 24 * 3600);
  step(1.1);
  const List<arenaBattleRecord> all = arena().getRecords();
  ASSERT_GT(all.size(), before);
  for (int i = before + 1; i <= all.size(); ++i) {
    EXPECT_TRUE(arenaRead::checkIsEnemyAttack(all[i]));
    EXPECT_TRUE(all[i].isWin()) << "nobody defends";
    EXPECT_EQ(all[i].defend().beforRank(), rank);
    rank = all[i].defend().afterRank();
    EXPECT_EQ(rank, all[i].attack().beforRank());
  }
  EXPECT_EQ(arena().getCurRank(), rank);
  EXPECT_EQ(arena().getHistoryMaxRank(), best);
  EXPECT_EQ(sent("MESSAGE_UI_ARENA_RECORD").size(), std::size_t(all.size() - before));
}

// Other lords also fight for the player's rank, but not in the few seconds that pass here.
TEST_F(ArenaCtrlTest, APlayerWhoHoldsHisRankUntilAStageEndsGetsThePromisedReward) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    step(1.1);
    for (int stage = 0; stage < 8; ++stage) {
      records("arena").set("rank", 1);
      records("arena").set("stageReward", Table());
      clock_.setTime(arenaRead::stageEnd(clock_.time()) - 3);
      step(1.1);
      const double told = arenaRead::getRankReward(arena().getCurRank())[2].num();
      step(3);
      EXPECT_EQ(arena().getStageRankReward().byId(kCoins).num(), told) << edition;
    }
  }
}

TEST_F(ArenaCtrlTest, EachStageIsPaidAndEachDayBeginsAnew) {
  records("arena").set("rank", arenaRead::lastRank());  // the last rank, for which nobody fights
  const double coins = arena().getArenaCoin();
  ask(arenaCtrl::reqGetStageRank);
  EXPECT_FALSE(arena().isStageReward());
  EXPECT_EQ(arena().getArenaCoin(), coins + 260);
  EXPECT_EQ(ask(arenaCtrl::reqGetStageRank)["err"], gErrDef::Err_CONDITION_NOT_REACH);
  clock_.setTime(clock_.time() + 3 * 24 * 3600);  // away for days
  step(1.1);
  ask(arenaCtrl::reqGetStageRank);
  EXPECT_EQ(arena().getArenaCoin(), coins + 260 + 6 * 100) << "each stage is paid";
  EXPECT_FALSE(arena().isDataDirty());
  EXPECT_EQ(arena().getSubFightCount().left, 10);
  EXPECT_EQ(arena().getSubRewardCount(), 5);
  EXPECT_EQ(sent("MESSAGE_UI_ARENA_ZERO_REFRESH").size(), 1u);
}

// A new day has begun, but the realm's clock hasn't ticked yet.
TEST_F(ArenaCtrlTest, WhatIsBoughtAfterMidnightIsOfTheNewDay) {
  const double gold = playerGoods::count(gIDDef::GOLD);
  clock_.setTime(clock_.time() + 24 * 3600);
  for (int bought = 0; bought < 2; ++bought) ask(arenaCtrl::reqBuyFightNum);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 50) << "the first one is free";
  ask(arenaCtrl::reqNewDay);
  EXPECT_EQ(arena().getSubFightCount().left, 12);
}

TEST_F(ArenaCtrlTest, AHeroWhoChangesHisTeamLeavesTheOneThatWaits) {
  const Table two{{"1", team(troops(404, 100), {{"1", 1404}})["1"]},
                  {"2", team(troops(604, 100), {{"1", 1401}})["1"]}};
  EXPECT_EQ(ask(arenaCtrl::reqFight, against(85, two))["err"], gErrDef::Err_None);
  // Opponents with a much lower rank have only one team.
  EXPECT_EQ(ask(arenaCtrl::reqFight, against(180, team(troops(404, 100), {{"1", 1401}})))["err"],
            gErrDef::Err_None);
  const arenaTeamBoard kept = arena().getFightData();
  EXPECT_EQ(kept.team(1).hero(1)["id"], 1401);
  EXPECT_FALSE(kept.team(2).hero(1).isTable());
  EXPECT_FALSE(kept.team(2).isEmpty());
}

TEST_F(ArenaCtrlTest, TheShopKeepsToItsLimitsAndPrices) {
  struct Case {
    int index, shopId, count;
    std::string_view error;
    double coins;
  };
  const Case cases[] = {
      {2, 2, 7, kHasChanged, 2340},  // six are left
      {2, 2, 6, gErrDef::Err_None, 2190},     {2, 2, 1, kHasChanged, 2190},
      {4, 4, 200, "Trial_new_text_53", 2190}, {4, 4, 2, gErrDef::Err_None, 2160},  // sold in fives
      {4, 4, 0, kHasChanged, 2160},           {4, 4, -3, kHasChanged, 2160},
      {1, 999, 1, kHasChanged, 2160},
  };
  const double stamina = playerGoods::count(300401), minutes = playerGoods::count(200101);
  for (const Case& c : cases) {
    EXPECT_EQ(ask(arenaCtrl::reqBuyGood, c.index, c.shopId, c.count)["err"], c.error) << &c - cases;
    EXPECT_EQ(playerGoods::count(kCoins), c.coins) << &c - cases;
  }
  EXPECT_EQ(playerGoods::count(300401), stamina + 6);
  EXPECT_EQ(playerGoods::count(200101), minutes + 10);
}

}  // namespace
