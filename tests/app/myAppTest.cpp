/*
 * Checks how the app reacts when it leaves the foreground and comes back, which builds open the
 * port for automated driving, and how a developer gets back to the city. The tests act through the
 * one MyApp object. They read the outcome from sent messages, shown text, the port or the panel
 * manager.
 */
#include "app/MyApp.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/loginDef.h"
#include "clientTest.h"
#include "engine/devices/automationServer.h"
#include "engine/scene/touch.h"
#include "gameTest.h"

TEST_F(ClientTest, ScreensHearThatTheClientLeavesAndComesBack) {
  constexpr MessageName change = "MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD";
  MyApp::get().setInFront(true);  // the app is in front already
  EXPECT_TRUE(sent(change).empty());
  MyApp::get().setInFront(false);
  EXPECT_FALSE(gIsGameInFrontOrBack);
  // Repeating the present state sends nothing, so of the four calls just the second and the fourth
  // leave a message.
  MyApp::get().setInFront(false);
  MyApp::get().setInFront(true);
  ASSERT_EQ(sent(change).size(), 2u);
  EXPECT_EQ(sent(change)[0]["groudType"], GOTO_BACK_GROUD);
  EXPECT_EQ(sent(change)[1]["groudType"], GOTO_FOREG_GROUD);
}

TEST_F(ClientTest, AHeldButtonIsReleasedWhenTheGameGoesToTheBackground) {
  open("shopSingleBuy");
  Node& more = node("Button_add");
  TouchDispatcher::get().began(1, more.toWorld(Point{more.width() / 2, more.height() / 2}));
  step(1);
  const std::string chosen = text("TextField_count");
  EXPECT_NE(chosen, "1");
  // Leaves and returns while the finger is still down. The touch is not ended here, so the count
  // would go on rising if the button stayed held.
  for (const bool isInFront : {false, true}) MyApp::get().setInFront(isInFront);
  step(2);
  EXPECT_EQ(text("TextField_count"), chosen);
  tap(more);
  EXPECT_NE(text("TextField_count"), chosen);
}

TEST_F(ClientTest, OnlyBetaBuildsOnAndroidMayBeDriven) {
  for (const std::string platform : {"android", "ios", "mac"}) {
    for (bool isBeta : {true, false}) {
      FakeNative device(platform);
      device.answers.set("TargetConfigure.isBeta", isBeta);
      begin();
      // Both conditions count: a beta on ios must leave the port at 0.
      bool isDriven = isBeta && platform == "android";
      EXPECT_EQ(AutomationServer::get().port(), isDriven ? 15004 : 0) << platform << isBeta;
    }
  }
}

TEST_F(GameTest, ADeveloperReturnsToTheCity) {
  VornDShowMsgBox("left open");
  MyApp::get().returnToMainScene4Dev();
  waitForGame();
  EXPECT_TRUE(VornDCurrentSceneShowView("mainCityView"));
  EXPECT_TRUE(VornDPanelManager().empty());
}
