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
  // As if the player had already answered what the game asks newcomers, and claimed the daily
  // reward.
  VornDConfigSet("Game:IOSNoticePush:saveTime~integer", 1);
  gametop::EnterGame();
  module<evaluationCtrl>().setAsked();
  module<loginRewardCtrl>().receiveReward();
  waitForGame();
}

void GameTest::waitForGame() {
  // Sleeps in each frame, too, because pictures are read in the background.
  for (int i = 0; i < 20000 && !g_gameFlow::getObject("gamePlay"); ++i) {
    step(1.0 / 60);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ASSERT_TRUE(g_gameFlow::getObject("gamePlay")) << "the login doesn't end";
  step(1);
  EXPECT_FALSE(VornDSearchPanelFromManagerByName("dailyLoginView")) << "the city shows first";
  step(2);
  // A new login offers the daily reward again.
  if (basePanel* reward = VornDSearchPanelFromManagerByName("dailyLoginView"))
    VornDRemoveFromParent(reward);
}

cityView& GameTest::city() {
  auto* shown = dynamic_cast<cityView*>(VornDCurrentSceneShowView());
  if (!shown) throw std::runtime_error("the city isn't shown");
  return *shown;
}

void GameTest::tap(const cityBuilding& building) {
  forgetTaps();  // so that the tap isn't ignored as an accidental second one
  tapAt(building.toWorld(building.middle() - building.position()));
}
