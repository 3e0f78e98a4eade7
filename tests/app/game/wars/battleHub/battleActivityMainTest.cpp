/*
 * Turns the hub of battles in both directions and checks which battle stands in front, by its
 * title and by the buttons that belong to it. A second test changes the states of the championship
 * and of the regular season, then compares the boxes of buttons and texts in both editions, so
 * that nothing covers anything else. A step follows each change, because the hub needs time to
 * turn or to draw itself anew.
 */
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "clientTest.h"
#include "engine/text/text.h"

TEST_F(ClientTest, TheHubTurnsThroughTheBattles) {
  open("battleActivityMain");
  step(1);
  EXPECT_EQ(text("Text_Title"), "Pyramid War");
  EXPECT_TRUE(isShown("Button_manager"));
  Node& front = node("Node_Switcher").at("Node_1");
  const Text& name = front.at<Text>("Text_Name");
  // The colour is copied while `name` stays a reference, so the later comparison sees whether the
  // tap has dimmed the node in front.
  const Color bright = name.textColor();
  tap(front.at("Button_Activity"));
  step(1);
  EXPECT_EQ(name.textColor(), bright);
  tap("Button_Right");
  step(1);
  EXPECT_EQ(text("Text_Title"), "Not open yet");
  EXPECT_FALSE(isShown("Button_manager"));
  tap("Button_Left");
  step(1);
  tap("Button_Left");  // from the first battle to the last
  step(1);
  EXPECT_EQ(text("Text_Title"), "Not open yet");
  // News of the Pyramid War arrives while another battle is in front, and must not turn the hub
  // back to it.
  VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE");
  step(1);
  EXPECT_EQ(text("Text_Title"), "Not open yet");
  tap("Button_Return");
  EXPECT_FALSE(isShown("Text_Title"));
}

TEST_F(ClientTest, InTheHubNoButtonCoversWhatTheChampionshipTells) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    auto& championship = module<pyramidNewPostSeasonWarCtrl>();
    championship.setState(ePyramidWarState::DOUBLE_LOST);
    module<pyramidWarCtrl>().setState(gRegularSeasonState::APPLY_ING,
                                      gRegularSeasonAllianceState::NOT_APPLY);
    open("battleActivityMain");
    step(1);
    ASSERT_TRUE(isShown("Node_SignUp_Info_Post_Season"));
    const Rect signUp = node("Button_signUp").worldBox();
    // Heights are counted from below. The button has to end under the row of texts and begin above
    // `Button_manager`.
    EXPECT_LE(signUp.top(), node("Node_SignUp_Info_3").at("Image_row").worldBox().y) << edition;
    EXPECT_GE(signUp.y, node("Button_manager").worldBox().top()) << edition;

    // The state changes while the hub is open, so the hub has to follow without being opened
    // again.
    championship.setState(ePyramidWarState::CHAMPIONSHIP);
    championship.setAllianceState(ePyramidWarCsAState::RUNNING);
    step(1);
    const Rect watchers = node("Text_Watch_Num_PS").worldBox();
    Node& camps = node("Node_EnterBattleFiled_Detail_Ps");
    EXPECT_GE(watchers.y, camps.at("Image_camp_Blue").worldBox().top()) << edition;
  }
}
