#include "app/MyApp.h"
#include "app/common/gameDefines.h"
#include "clientTest.h"

TEST_F(ClientTest, ScreensHearThatTheClientLeavesAndComesBack) {
  constexpr MessageName change = "MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD";
  MyApp::get().setInFront(true);  // as it is
  EXPECT_TRUE(sent(change).empty());
  MyApp::get().setInFront(false);
  EXPECT_FALSE(gIsGameInFrontOrBack);
  MyApp::get().setInFront(false);
  MyApp::get().setInFront(true);
  ASSERT_EQ(sent(change).size(), 2u);
  EXPECT_EQ(sent(change)[0]["groudType"], GOTO_BACK_GROUD);
  EXPECT_EQ(sent(change)[1]["groudType"], GOTO_FOREG_GROUD);
}
