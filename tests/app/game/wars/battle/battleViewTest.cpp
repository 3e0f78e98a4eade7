// A battle watched from its mail, and its controls.
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/chat/battleReportDef.h"
#include "app/game/wars/battle/battleView.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/world/mapPictures.h"
#include "clientTest.h"
#include "engine/system/files.h"

// The tests reach a battle in two ways. `watch` goes from the mail through its report, as a player
// does, while other tests open `battleView` by name with a sample or with arguments of their own.
// After that `play` lets the time pass and the labels and messages are compared.
class BattleViewTest : public ClientTest {
 protected:
  // This is a bound in seconds and not the exact length of a battle. Tests call `play` with it
  // when 14 to 16 seconds have already gone, and expect the battle to be over afterwards.
  static constexpr double kWholeBattle = 60;
  // Watches the battle that Camille Roux won against the player, from its report.
  void watch() {
    open("mailView");
    step(0.5);
    tap("[IRM] Camille Roux defeated you");
    tap("Watch");
    step(1);
  }
  // Lets the battle run for `seconds`, and ends its sounds, which in tests never end by themselves.
  void play(double seconds) {
    // Time passes in steps of half a second, so a length between two steps is rounded up: 0.7
    // would run for a whole second. The sounds are ended after each step, so whatever waits for
    // one is held up by a single step at most.
    for (; seconds > 0; seconds -= 0.5) {
      step(0.5);
      audio_.finishAll();
    }
  }
  // The panel counts as playing for as long as the manager finds it by name.
  bool isPlaying() { return bool(VornDSearchPanelFromManagerByName("battleView")); }
};

TEST_F(BattleViewTest, ABattleIsWatchedFromItsMailToItsEnd) {
  watch();
  ASSERT_TRUE(isPlaying());
  EXPECT_EQ(text("Text_Name_Atk"), "Camille Roux");
  EXPECT_EQ(text("Text_Name_Def"), "Aylin");
  EXPECT_EQ(sent("MESSAGE_UI_BATTLE_START").size(), 1u);
  play(16);
  for (auto [side, owner] : {std::pair{"Node_Hero_Icon_Left", "Another lord's hero"},
                             {"Node_Hero_Icon_Right", "Your hero"}}) {
    // Both sides have a `Button_1`, so it is looked up below the node of its own side.
    tap(node(side).at("Button_1"));
    step(0.5);
    EXPECT_TRUE(reads(owner)) << side;
    tap("Button_close");
    step(0.5);
  }
  // This opens a hero's box and leaves it open on purpose. The end of the battle has to close it,
  // which the check for `heroDetailPromptBox` below tests.
  tap("Button_1");
  play(kWholeBattle);
  EXPECT_FALSE(isPlaying());
  EXPECT_FALSE(VornDSearchPanelFromManagerByName("heroDetailPromptBox"));
  EXPECT_EQ(sent("MESSAGE_UI_BATTLE_END").size(), 1u);
  EXPECT_TRUE(reads("Defeat"));
  tap("Button_Close");
  tap("Losses");
  step(0.5);
  EXPECT_TRUE(reads("Defeat"));
}

TEST_F(BattleViewTest, APlayerWhoLeavesABattleEndsItAndCanComeBack) {
  watch();
  play(15);
  tap("Leave");
  step(0.5);
  EXPECT_FALSE(isPlaying());
  // Leaving has to remove the battle's own object as well as its panel.
  EXPECT_FALSE(g_gameFlow::getObject("gamePlay.battle3d"));
  EXPECT_EQ(sent("MESSAGE_UI_BATTLE_END").size(), 1u);
  tap("Watch");  // the player can come back
  step(1);
  EXPECT_TRUE(isPlaying());
}

TEST_F(BattleViewTest, ABattleThatEndsBehindAnotherScreenLeavesItOpen) {
  watch();
  play(15);
  // The rally screen now covers the battle, which runs on to its end below it.
  open("allianceWarRallyView");
  play(kWholeBattle);
  EXPECT_TRUE(reads("Defeat"));
  tap("Button_Close");
  step(0.5);
  EXPECT_EQ(VornDCurrentTopPanelFromManager()->className(), std::string("allianceWarRallyView"))
      << "the player may be choosing soldiers there";
}

TEST_F(BattleViewTest, ABattleThatBeginsAgainShowsNoOldLosses) {
  open("battleView");
  double waited = 0;
  // Waits for the first loss to appear, half a second at a time. The second condition keeps the
  // loop from running forever if none is ever shown.
  for (; !isShown("Text_loss") && waited < kWholeBattle; waited += 0.5) play(0.5);
  tap("Button_Replay");
  // Three seconds are still the beginning of the battle, so a loss that is visible now would be
  // left from the first run.
  play(3);
  EXPECT_FALSE(isShown("Text_loss"));
}

TEST_F(BattleViewTest, EverySpeedEndsTheSame) {
  std::vector<std::string> ends;
  // The first run taps no control, and its result is the measure for the other three.
  for (const char* control : {"", "Button_Speed_1", "Button_Inc", "Button_Replay"}) {
    // Each run begins afresh, since a speed that was chosen in one battle may be kept for the
    // next.
    begin();
    open("battleView");
    // Keeps the result from being shown at the end, so that the hit points can still be read from
    // the battle.
    node("battleView").as<battleView>().setNoShowResult();
    play(14);
    if (*control) tap(control);
    play(kWholeBattle);
    ends.push_back(text("Text_Hp_Atk") + "/" + text("Text_Hp_Def"));
  }
  // From the slash on, the text holds the defender's points. He must have none left: "/0" passes,
  // while 10 points would give "/10" and fail.
  EXPECT_EQ(ends[0].substr(ends[0].find('/')), "/0");
  for (const std::string& end : ends) EXPECT_EQ(end, ends[0]);
}

TEST_F(BattleViewTest, BlowsOfARoundThatWasLeftHurtNobodyInTheNext) {
  open("battleView");
  play(14);
  const Ref<Context> battle = node("battleView").as<battleView>().c()->getObject("main.battle");
  const auto controller = battle->getSub<battlePlayController>("battlePlayController");
  for (double way : {0.15, 0.7}) {  // before the soldiers' blows land, and before the heroes'
    // The first call starts the round and the second leaves it after `way` seconds, while blows
    // are under way. In the quarter of a second that follows, the old blows would have landed at
    // about 0.4 or 0.95 seconds, and the points must not change.
    controller->skipToRound(1);
    step(way);
    controller->skipToRound(1);
    const std::string whole = text("Text_Hp_Def") + text("Text_Hp_Atk");
    step(0.25);
    EXPECT_EQ(text("Text_Hp_Def") + text("Text_Hp_Atk"), whole) << way;
  }
}

// Without `noShowResult` the result is shown, and offers to replay the battle.
TEST_F(BattleViewTest, AnEndedBattleAsksWhetherToWatchItAgain) {
  const Table report{{"mail", module<mailMgr>().query(5003)}};
  open("battleView", {module<mailMgr>().getReplay("battle_1"), report});
  // The defender's points before any blow. They must differ at the end and be the same again once
  // the replay has started.
  const std::string whole = text("Text_Hp_Def");
  play(kWholeBattle);
  EXPECT_TRUE(reads("Victory"));
  EXPECT_NE(text("Text_Hp_Def"), whole);
  tap("Watch again");
  play(2);
  EXPECT_EQ(text("Text_Hp_Def"), whole);
}

TEST_F(BattleViewTest, AFingerSkipsTheHeroes) {
  open("battleView");
  play(6);
  EXPECT_TRUE(isShown("Node_Skills"));
  // Touches a bare point of the screen instead of a named button, since the introduction should
  // give way to a finger anywhere.
  tapAt({320, 900});
  step(0.5);
  EXPECT_FALSE(isShown("Touch_Panel"));
  EXPECT_FALSE(isShown("Node_Skills"));
}

// On the island, a higher speed is kept only after the player has won the first battles there.
TEST_F(BattleViewTest, TheSpeedIsKeptByKindOfBattle) {
  struct Case {
    const char* sample;
    int passed;
    const char* next;
  };
  // The button that is shown bears the current speed, so tapping `Button_Speed_1` brings
  // `Button_Speed_2`. When the battle is opened again, `Button_Speed_1` means that the choice was
  // dropped, as on the island with no battle passed.
  for (const Case& c :
       {Case{"battleView/island", 0, "Button_Speed_1"}, Case{"battleView", 0, "Button_Speed_2"},
        Case{"battleView/island", 3, "Button_Speed_2"}}) {
    begin();
    records("island").set("passed", c.passed);
    open(c.sample);
    step(0.5);
    tap("Button_Speed_1");
    EXPECT_TRUE(isShown("Button_Speed_2"));
    EXPECT_EQ(sent("MESSAGE_UI_BATTLE_SPEED_CHANGE").size(), 1u);
    // The same battle is opened again without `begin`, which would start afresh and leave nothing
    // to be kept.
    open(c.sample);
    step(0.5);
    EXPECT_TRUE(isShown(c.next)) << c.sample << c.passed;
  }
}

TEST_F(BattleViewTest, TheComputerHasNamesOfItsOwn) {
  for (auto [sample, name] : {std::pair{"battleView/drill", "Drill Sergeant"},
                              std::pair{"battleView/island", "Shore Guards"}}) {
    open(sample);
    step(0.5);
    EXPECT_EQ(text("Text_Name_Def"), name);
  }
}

TEST_F(BattleViewTest, RaidersLookAsInTheirReport) {
  // Only the attacker's picture differs from the usual sample.
  Args battle = ViewSample::find("battleView")->args();
  battle[0]["lordInfo"]["atk"].table().set("picture", "Roma_full.png");
  open("battleView", battle);
  play(2);
  // The head at the top, and the head in the introduction.
  for (const char* head : {"Image_Head_Atk", "Image_head"})
    EXPECT_EQ(dynamic_cast<Image&>(node(head)).frameName(), mapPictures::shown("Roma_full.png"));
}

// A defender outside a city has no walls.
TEST_F(BattleViewTest, ItsGroundFitsThePlaceAndTheEdition) {
  for (const char* edition : {"kest", "zym"})
    for (const bool isCity : {true, false}) {
      begin({.edition = edition});
      Args battle = ViewSample::find("battleView")->args();
      // Without `def_10` in his camp the defender has no walls, and the ground must not be that of
      // a city.
      if (!isCity) battle[0]["camp"]["def"].table().set("def_10", nullptr);
      open("battleView", battle);
      const std::string ground = dynamic_cast<Image&>(node("Image_ground")).frameName();
      // `edition` is a plain character pointer, so one side is made a string to compare the
      // letters and not the addresses.
      EXPECT_EQ(ground.starts_with("zym_"), edition == std::string("zym")) << ground;
      EXPECT_EQ(ground.ends_with("_city.png"), isCity) << ground;
      EXPECT_FALSE(files::fullPath("art/pictures/" + ground).empty()) << ground;
    }
}

TEST_F(BattleViewTest, AFilmMovesTheBarsAndEnds) {
  open("newBattleView");
  bool isOver = false;
  // The handler is set once the panel is open. It refers to a local variable, so it has to run
  // before this test returns, which it does when the result is closed.
  dynamic_cast<battleStage&>(*VornDSearchPanelFromManagerByName("newBattleView")).onBattleEnd =
      [&isOver] { isOver = true; };
  play(40);
  // The winner's bar has moved by half its width, the loser's by its whole width the other way.
  EXPECT_NEAR(node("LoadingBar_HP_Def_Win").x(), 75, 3);
  EXPECT_NEAR(node("LoadingBar_HP_Atk_Win").x(), -150, 3);
  tap("Button_Close");  // closes the result
  step(0.5);
  EXPECT_TRUE(isOver);
}
