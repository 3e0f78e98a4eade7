// Replays on their way from the server to the screen that asked for them.
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/facade/battle/battleReplays.h"
#include "app/state/battles/battleScript.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"

// Runs replay flows against a simulated server whose delay and losses are set with replies(). Time
// moves only through step(), so a test decides what has happened before it looks at a flow's
// outputs or at the screen.
class BattleReplaysTest : public ClientTest {
 protected:
  // A running flow and its outputs.
  struct Run {
    // Holding the context keeps the outputs readable after the flow has ended.
    Ref<Context> flow;
    Value first() const { return flow->v["a"]; }
  };
  // Starts a root flow whose single step calls tab under the name "s2" and stores its outputs as
  // "a" and "b". The root is named "test", which is how its context is found again afterwards.
  Run run(const Tab& tab) {
    Ref<Context> root = g_gameFlow::getObject();
    root->call(Tab{{"s1",
                    [tab](Context& c) {
                      c.call(tab, "s2", {"a", "b"});
                    }},
                   {"event", g_t::empty_event}},
               "test");
    return {root->getSub("test")};
  }
  // A deep copy, because tests change nested tables and the record kept by mailMgr must stay as it
  // is.
  Table replay() { return module<mailMgr>().getReplay("battle_1")->table.deepCopy(); }
};

TEST_F(BattleReplaysTest, EachGetsTheReplayThatHeAskedFor) {
  replies({.seconds = 1});
  std::vector<Run> runs;
  // The three requests are under way together, as an answer takes a second. Matching answers to
  // requests by order or by the latest key would mix them up.
  for (const char* key : {"battle_2", "battle_1", "lost"})
    runs.push_back(run(gTabGetReportByKey(key, 1)));
  step(5);
  for (int i : {0, 1}) {
    const Value battle = runs[std::size_t(i)].first()["replayData"]["battleInfo"];
    EXPECT_TRUE(battle.table().hasSameContent(
        module<mailMgr>().getReplay(i == 0 ? "battle_2" : "battle_1")->table));
  }
  EXPECT_EQ(runs[2].first()["ifDataGotton"], false);
}

TEST_F(BattleReplaysTest, ASilentServerEndsTheWaiting) {
  replies({.isLost = true});
  Run first = run(gTabReplayBattle(*module<mailMgr>().query(5003)));
  Run second = run(gTabGetReportByKey("battle_1", 7));
  // The requests are 29 seconds old when the server starts to answer again. That helps later
  // requests only: at 30.5 seconds these two have still run out of time.
  step(29);
  replies({});
  step(1.5);
  EXPECT_TRUE(reads("No answer came."));
  EXPECT_FALSE(reads("Expired")) << "it can be watched another time";
  // The index passed in comes back even without a replay, so the caller can tell which request
  // failed.
  EXPECT_EQ(second.first()["index"], 7);
  tapAt({5, 5});  // no loading mark blocks the tap
  Run again = run(gTabReplayBattle(*module<mailMgr>().query(5003)));
  step(3);
  EXPECT_EQ(opened("battleView").size(), 1u) << "the next try is a new one";
}

TEST_F(BattleReplaysTest, ADamagedRecordGetsATip) {
  // The untouched record has to be readable, or the failures below would prove nothing about the
  // damages.
  ASSERT_TRUE(BattleScript::read(replay()));
  using Damage = void (*)(Table);
  // Each function spoils one thing: a missing or wrongly typed field, a negative hp or a round
  // that is no list, for example. A Table passed by value still refers to the same content, so the
  // change reaches the caller's table.
  const Damage damages[] = {
      [](Table t) { t.set("ver", 1); },
      [](Table t) { t.set("camp", {}); },
      [](Table t) { t.set("camp", "atk"); },
      [](Table t) { t.set("lordInfo", {}); },
      [](Table t) { t["lordInfo"]["atk"].table().set("heros", 5); },
      [](Table t) { t["lordInfo"]["def"].table().set("nickName", Table()); },
      [](Table t) {
        t["camp"]["atk"].table().set("atk_77", Table{{"hp", 1}, {"num", 1}});
      },
      [](Table t) {
        t["camp"]["def"].table().set("def_1", Table{{"hp", -1}, {"num", 1}});
      },
      [](Table t) { t["rounds"][1][1].table().set("to", "def_10"); },
      [](Table t) { t["rounds"][1][1].table().set("hp", "many"); },
      [](Table t) { t["rounds"][1][1].table().set("hero", 9); },
      [](Table t) { t["rounds"].table().set(2, true); },
  };
  for (Damage damage : damages) {
    // A fresh copy for each damage, so that they don't add up.
    Table info = replay();
    damage(info);
    EXPECT_FALSE(BattleScript::read(info)) << &damage - damages;
  }
  Table old = replay();
  // An old version leads to its own tip, and no panel opens.
  old.set("ver", 1);
  run(gTabReplayBattleByReportData(Table{{"battleInfo", old}}, false, 1, {}, "battle_1", {},
                                   false));
  step(0.5);
  EXPECT_TRUE(reads("Expired"));
  EXPECT_EQ(opened(), "");
}

TEST_F(BattleReplaysTest, RoundsFollowEachOther) {
  const Table rounds = Table::list({Table{{"recordKey", "battle_1"}, {"mailId", 5003}},
                                    Table{{"recordKey", "lost"}, {"mailId", 5003}},
                                    Table{{"recordKey", "battle_2"}, {"mailId", 5004}}});
  // Without data there is nothing to play, and the call reports this with false.
  EXPECT_FALSE(VornDStartArenaBatterReport(Table(), false, false));
  ASSERT_TRUE(VornDStartArenaBatterReport(Table{{"data", rounds}}, false, false));
  step(4);
  EXPECT_EQ(text("Text_Time"), "Round 1");
  // Runs on until the label changes, for at most 120 * 0.5 = 60 seconds, so a battle that hangs
  // fails the test instead of blocking it.
  for (int i = 0; i < 120 && text("Text_Time") == "Round 1"; ++i) {
    step(0.5);
    audio_.finishAll();
  }
  // The second record is lost, so its round is passed over, but the numbering still counts it.
  EXPECT_EQ(text("Text_Time"), "Round 3");
  // Leaving one round ends the whole series, so its flow is gone as well.
  tap("Leave");
  step(1);
  EXPECT_FALSE(g_gameFlow::getObject("tabArenaBattleReport"));
}

// Unlike a round whose replay is gone, it ends the series.
TEST_F(BattleReplaysTest, ARoundWithoutABattleIsTheLast) {
  const Table rounds =
      Table::list({Table{{"recordKey", "battle_1"}, {"mailId", 5003}}, Table{{"mailId", 5003}},
                   Table{{"recordKey", "battle_2"}, {"mailId", 5004}}});
  ASSERT_TRUE(VornDStartArenaBatterReport(Table{{"data", rounds}}, false, false));
  for (int i = 0; i < 120 && g_gameFlow::getObject("tabArenaBattleReport"); ++i) {
    step(0.5);
    audio_.finishAll();
  }
  // The third entry has a record, yet just one battle was opened: the entry without a recordKey
  // ended the series.
  EXPECT_EQ(opened("battleView").size(), 1u);
}

// A player who follows a call to a rally leaves the battle for the map.
TEST_F(BattleReplaysTest, APlayerWhoGoesToTheMapLeavesAllRounds) {
  const Table round{{"recordKey", "battle_1"}, {"mailId", 5003}};
  // Both rounds have a record that can be played, so a second battleView would open if the series
  // went on.
  ASSERT_TRUE(
      VornDStartArenaBatterReport(Table{{"data", Table::list({round, round})}}, false, false));
  step(4);
  EXPECT_EQ(text("Text_Time"), "Round 1");
  VornDRemoveAllPanelFromManager();
  step(2);
  EXPECT_EQ(opened("battleView").size(), 1u);
  EXPECT_FALSE(g_gameFlow::getObject("tabArenaBattleReport"));
}

TEST_F(BattleReplaysTest, AnotherBattleTakesThePlaceOfTheRounds) {
  const Table round{{"recordKey", "battle_1"}, {"mailId", 5003}};
  VornDStartArenaBatterReport(Table{{"data", Table::list({round, round})}}, false, false);
  step(4);
  run(gTabReplayBattle(*module<mailMgr>().query(5004)));
  step(4);
  // The count includes battles that have been closed since: one from the rounds and one from the
  // mail.
  EXPECT_EQ(opened("battleView").size(), 2u);
  EXPECT_TRUE(VornDSearchPanelFromManagerByName("battleView"));
  EXPECT_FALSE(g_gameFlow::getObject("tabArenaBattleReport"));
}

TEST_F(BattleReplaysTest, APlayerWhoWatchesAnotherBattleLeavesTheFirst) {
  Run first = run(gTabReplayBattle(*module<mailMgr>().query(5003)));
  step(4);
  Run second = run(gTabReplayBattle(*module<mailMgr>().query(5004)));
  step(4);
  // True as the first output tells the caller that this battle was broken off for another. The
  // second battle is still running, so its output isn't set.
  EXPECT_TRUE(first.first().isTrue()) << "its result would come up";
  EXPECT_FALSE(second.first().isTrue());
}

TEST_F(BattleReplaysTest, RoundsThatDontComeAreOneLoss) {
  const Table round{{"recordKey", "battle_1"}, {"mailId", 5003}};
  replies({.isLost = true});
  ASSERT_TRUE(VornDStartArenaBatterReport(Table{{"data", Table::list({round, round, round})}},
                                          false, false));
  step(30.5);
  EXPECT_TRUE(reads("No answer came."));
  // 39.5 seconds have passed by now. If each round waited its own 30 seconds, the flow would still
  // be there.
  step(9);
  EXPECT_FALSE(g_gameFlow::getObject("tabArenaBattleReport")) << "he waits for more";
}

TEST_F(BattleReplaysTest, AMailWithoutABattleSaysSo) {
  Run flow = run(gTabReplayBattle(*module<mailMgr>().query(5001)));
  // The second output marks a mail that has no battle. The flow finds this out by itself, so no
  // request goes to the server.
  EXPECT_EQ(flow.flow->v["b"], true);
  EXPECT_TRUE(sent("MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON").empty());
}

// Battles can be skipped once the player has seen the one that introduces skipping. A constant
// names two such battles: players with an even id, such as 1200042 here, get the second.
TEST_F(BattleReplaysTest, OneBattleIntroducesSkipping) {
  EXPECT_EQ(gBattleGetSkipShowEventID(), 42005);
  // The player hasn't seen this battle yet, so it can't be skipped.
  EXPECT_FALSE(gBattleSkipState(42005));
}
