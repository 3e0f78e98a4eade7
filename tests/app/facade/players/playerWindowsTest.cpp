/*
 * Plays through the windows about players as a user would, with taps, typed text and simulated
 * time: choosing lords, setting and confirming a security code, and viewing a lord. The server's
 * answers can be delayed or lost through replies(), which holds for the requests sent after it.
 * The order of replies(), tap() and step() thus decides which answer comes first.
 */
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/lordDef.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "clientTest.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/textField.h"

using PlayerWindowsTest = ClientTest;

TEST_F(PlayerWindowsTest, PlayersAreChosenUpToALimit) {
  std::vector<double> counts;
  Handle<basePanel> view = VornDCreatePanel("lordSelectView");
  view->initData({lordSearchType::ALLIANCE, 2, "Who?"});
  // Keeps the view open after OK, since the searches below go on in it.
  view->call("setCloseSelfType", {false});
  view->call("setHandle", {Function([&](const Args& args) {
               counts.push_back(args[1].num());
               EXPECT_EQ(args[0].table().size(), args[1].num());
               return Value();
             })});
  view->show();
  step(0.1);
  // This tap must not reach the handler: the counts end up holding a single 2.
  tap("Button_ok");  // nobody is chosen yet
  // The limit is 2, so the third tap changes nothing.
  for (const char* name : {"(HBL)Ragnhild", "(HBL)DonRamiro", "(HBL)Haruka"}) tap(name);
  EXPECT_EQ(text("Text_count"), "2/2");
  tap("Button_ok");
  EXPECT_EQ(counts, std::vector{2.0});
  EXPECT_TRUE(view->isOnStage());

  tap("EditBox_search");
  Keyboard::get().type("Lisb");
  tap("Button_search");
  step(0.1);
  EXPECT_TRUE(reads("(HBL)Lisbeth"));
  EXPECT_FALSE(reads("(HBL)Haruka"));

  // Starts another search before the answer arrives.
  replies({.seconds = 1});
  tap("Button_search");
  EXPECT_FALSE(reads("(HBL)Lisbeth")) << "what the last one found";
  replies({});
  // Sets the whole text, because typing would add to what the field already holds.
  static_cast<TextField&>(node("EditBox_search")).setText("Haru");
  tap("Button_search");
  // Both answers have come by now. The late one for the first search must not overwrite the newer
  // result.
  step(2);
  EXPECT_TRUE(reads("(HBL)Haruka"));
  EXPECT_FALSE(reads("(HBL)Lisbeth"));

  // The answer to an earlier search doesn't end the wait for the present one.
  replies({.seconds = 1});
  tap("Button_search");
  replies({.seconds = 3});
  static_cast<TextField&>(node("EditBox_search")).setText("Lisb");
  tap("Button_search");
  // At 2 seconds the first answer is in, but the present one needs 3, so the loading sign has to
  // stay. After 4 seconds it is gone.
  step(2);
  EXPECT_TRUE(isShown("commonNewLoading"));
  step(2);
  EXPECT_FALSE(isShown("commonNewLoading"));
}

TEST_F(PlayerWindowsTest, TheListOfPlayersIsAskedForUntilItComes) {
  replies({.isLost = true});
  open("lordSelectView");
  // No answer isn't the same as an empty one, so the view may not say that nobody was found. Once
  // replies work again it gets the list without a tap.
  step(31);
  EXPECT_FALSE(reads("Nobody was found."));
  replies({});
  step(4);
  EXPECT_TRUE(reads("(HBL)Haruka"));
}

TEST_F(PlayerWindowsTest, ThePresentSecurityCodeIsAskedFor) {
  // Starts as "none" to tell a callback that never ran from one that was given nothing.
  Value answer = "none";
  auto ask = [&] {
    Handle<basePanel> view = VornDCreatePanel("gameSecondPasswordConfirmView");
    view->call("setCallBack", {Function([&](const Args& args) {
                 answer = args[0];
                 return Value();
               })});
    view->show();
  };
  Handle<basePanel> set = VornDCreatePanel("gameSecondPasswordView");
  set->show();
  auto write = [&](const char* field, const char* code) {
    tap(field);
    Keyboard::get().type(code);
  };
  write("EditBox_code", "123456");
  // One digit short, so the codes differ and nothing is stored. The "6" typed later completes this
  // field.
  write("EditBox_again", "12345");
  tap("Button_ok");
  EXPECT_FALSE(module<settingCtrl>().checkHaveSecondaryPassword());
  write("EditBox_again", "6");
  tap("Button_ok");
  EXPECT_TRUE(module<settingCtrl>().isSecondaryPassword("123456"));
  EXPECT_FALSE(set->isOnStage());

  ask();
  write("EditBox_code", "111111");
  tap("Button_ok");
  // A wrong code doesn't run the callback and leaves the window open. Closing it then reports
  // nothing.
  EXPECT_EQ(answer, "none");
  tap("Button_close");
  EXPECT_TRUE(answer.isNothing());
  ask();
  write("EditBox_code", "123456");
  tap("Button_ok");
  EXPECT_EQ(answer, "123456");
}

TEST_F(PlayerWindowsTest, TheOwnLordHasNobodyToWriteTo) {
  // Without a record the window shows the player's own lord.
  open("lordView");
  EXPECT_TRUE(reads("Aylin"));
  EXPECT_FALSE(isShown("Button_mail"));
  open("lordView", {Table{{"base", Table{{"uid", 1200173}, {"nickName", "DonRamiro"}}},
                          {"aid", 3100},
                          {"abbr", "HBL"}}});
  EXPECT_TRUE(isShown("Button_mail"));
}

TEST_F(PlayerWindowsTest, OnlyTheLordThatWasAskedShowsHisAlliance) {
  const Table lord{
      {"base", Table{{"uid", 1200173}, {"nickName", "DonRamiro"}}}, {"aid", 3100}, {"abbr", "HBL"}};
  // The window is open twice, as when the player opens it again from a list of members.
  for (int i = 0; i < 2; ++i) open("lordView", {lord});
  tap("Button_alliance");
  step(0.5);
  // Both windows may hear the answer, but just the one that asked may open the alliance.
  EXPECT_EQ(opened("allianceInfoView").size(), 1u);
}
