#include "clientTest.h"

TEST_F(ClientTest, TheHubTurnsThroughTheBattles) {
  open("battleActivityMain");
  step(1);
  EXPECT_EQ(text("Text_Title"), "Pyramid War");
  EXPECT_TRUE(isShown("Button_manager"));
  tap("Button_Right");
  step(1);
  EXPECT_EQ(text("Text_Title"), "Not open yet");
  EXPECT_FALSE(isShown("Button_manager"));
  tap("Button_Left");
  step(1);
  tap("Button_Left");  // from the first to the last
  step(1);
  EXPECT_EQ(text("Text_Title"), "Not open yet");
  VornDSendMessage("MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE");
  step(1);
  EXPECT_EQ(text("Text_Title"), "Not open yet");
  tap("Button_Return");
  EXPECT_FALSE(isShown("Text_Title"));
}
