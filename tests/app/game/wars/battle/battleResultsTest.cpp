// The result sheets after a battle, and the fights of autoFightMapView.
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/game/wars/autoFight/autoBaseMap.h"
#include "app/state/battles/mailMgr.h"
#include "clientTest.h"

// Drives the battle result sheets and a fight through their real panels, checking what a player
// would see or choose. `show()` runs the sheet as a step of a flow named "test", and `answer()`
// reads the value that flow stored once a tap has ended the step.
class BattleResultsTest : public ClientTest {
 protected:
  // Opens the result sheet as a battle does, with `changes` merged into its report.
  void show(const Table& changes = {}) {
    // The deep copy keeps the merged changes out of the stored mail, so every `show()` starts from
    // the same report.
    Mail mail = module<mailMgr>().query(5003)->table.deepCopy();
    mail.property().data().merge(changes);
    Handle<basePanel> sheet = VornDCreatePanel("battleResultView");
    const Tab step(sheet->call("tabShowResult", {Table{{"mail", mail}}, true}));
    g_gameFlow::getObject()->call(
        Tab{{"s1", [step](Context& c) { c.call(step, "s2", {"answer"}); }},
            {"event", g_t::empty_event}},
        "test");
    sheet->show();
    // `this->` is needed because the local table `step` hides the method.
    this->step(0.5);
  }
  Value answer() { return g_gameFlow::getObject("test")->v["answer"]; }
};

TEST_F(BattleResultsTest, TheSheetAlwaysAnswers) {
  for (auto [button, said] : {std::pair{"Button_ok", "replay"}, std::pair{"Button_Close", "quit"},
                              std::pair{"Button_close", "quit"}}) {
    show();
    tap(button);
    step(0.5);
    EXPECT_EQ(answer(), said) << button;
    // Ends the flow so that the next round can start one under the same name.
    g_gameFlow::getObject()->abort("test");
  }
  show();
  tapAt({320, 10});  // outside the sheet
  step(0.5);
  EXPECT_EQ(answer(), "quit");
}

TEST_F(BattleResultsTest, AHeavyDefeatIsNotWatchedAgain) {
  show({{"result", 1}, {"isHeavyLose", 1}});
  EXPECT_FALSE(isShown("Button_ok"));
  // Only `isHeavyLose` differs from the sheet above, so the button's return hangs on that flag
  // alone.
  show({{"result", 1}, {"isHeavyLose", 0}});
  EXPECT_TRUE(isShown("Button_ok"));
}

TEST_F(BattleResultsTest, ALostEventBattleShowsWaysToGrow) {
  struct Case {
    bool isFull;
    std::vector<std::string> tiles;
  };
  for (const Case& c : {Case{false, {"Relief", "Train troops", "Train heroes", "Drill grounds"}},
                        Case{true, {"Train heroes", "Drill grounds", "Relief", "Train troops"}}}) {
    begin({.edition = "zym"});
    open("eventBattleResultView",
         {Table{{"eventId", 42004}, {"isSuccess", false}, {"isArmyFull", c.isFull}}});
    step(2);
    std::vector<std::string> tiles;
    // Filtering keeps the on-screen order, so the comparison checks the order of the tiles as well
    // as their presence, and a repeated tile fails it.
    for (const std::string& text : texts())
      if (std::ranges::count(c.tiles, text)) tiles.push_back(text);
    EXPECT_EQ(tiles, c.tiles);
  }
}

TEST_F(BattleResultsTest, GroupsDieWhenTheirLivesAreSpentInAFight) {
  open("autoFightMapView");
  step(10);
  const autoBaseMap* map = nullptr;
  for (const Ref<Node>& field : node("Node_field").children()[0]->children()[0]->children())
    if (!map) map = dynamic_cast<autoBaseMap*>(field.get());
  ASSERT_TRUE(map);
  auto dead = [map] {
    std::string dead;
    for (const Ref<autoBaseGroup>& group : map->groups())
      if (group->isDead()) dead += std::to_string(group->tag()) + " ";
    return dead;
  };
  EXPECT_EQ(dead(), "");
  tap("Button_star");
  step(5.1);
  // Tags come in the order of `groups()`, each followed by a space, hence the trailing one.
  EXPECT_EQ(dead(), "1 3 5 7 9 ");
}
