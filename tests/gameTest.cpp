#include "gameTest.h"

#include <chrono>
#include <thread>

#include "app/common/device/settings.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "app/state/activities/evaluationCtrl.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/overall/gametop.h"
#include "engine/scene/secondTap.h"

void GameTest::play(ClientRun run) {
  run.isPlayed = true;
  begin(run);
  // What the game asks a newcomer was answered, and the day's reward claimed.
  VornDConfigSet("Game:IOSNoticePush:saveTime~integer", 1);
  gametop::EnterGame();
  module<evaluationCtrl>().setAsked();
  module<loginRewardCtrl>().receiveReward();
  waitForGame();
}

void GameTest::waitForGame() {
  // Pictures are read beside the frames.
  for (int i = 0; i < 20000 && !g_gameFlow::getObject("gamePlay"); ++i) {
    step(1.0 / 60);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ASSERT_TRUE(g_gameFlow::getObject("gamePlay")) << "the login doesn't end";
  step(1);
  EXPECT_FALSE(VornDSearchPanelFromManagerByName("dailyLoginView")) << "the city shows first";
  step(2);
  // A new login offers the day's reward again.
  if (basePanel* reward = VornDSearchPanelFromManagerByName("dailyLoginView"))
    VornDRemoveFromParent(reward);
}

cityView& GameTest::city() {
  auto* shown = dynamic_cast<cityView*>(VornDCurrentSceneShowView());
  if (!shown) throw std::runtime_error("the city isn't shown");
  return *shown;
}

void GameTest::tap(const cityBuilding& building) {
  forgetTaps();  // it is meant
  tapAt(building.toWorld(building.middle() - building.position()));
}
