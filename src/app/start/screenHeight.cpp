#include "app/start/screenHeight.h"

#include <utility>

#include "app/MyApp.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/sceneViewDef.h"
#include "app/scene/cityView.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/scheduler.h"
#include "engine/scene/touch.h"

namespace {

// The system doesn't report how much of a tall iPhone's screen the notch and the home bar cover, so
// these are the largest values.
constexpr double kLowestWithNotch = 1280, kNotch = 99, kHomeBar = 58;
// Seconds to wait after a change. A closing keyboard changes the height, too, and a screen may
// close only to open another one.
constexpr double kSettled = 0.5;

// The last reported height, and since when that height has been stable with the game at rest.
double told = 0, settledAt = 0;

worldMapView* shownMap() { return dynamic_cast<worldMapView*>(VornDCurrentSceneShowView()); }

// Whether the scene can be rebuilt without losing a request, a selection, an answer or a step of a
// guide.
bool isAtRest() {
  const View* mainScreen = VornDCurrentMainUI();
  if (!mainScreen || !mainScreen->node().isShown()) return false;
  const auto* city = dynamic_cast<cityView*>(VornDCurrentSceneShowView());
  const worldMapView* map = shownMap();
  if ((city && city->isInUse()) || (map && map->isInUse())) return false;
  const bool isCovered = VornDCurrentTopPanelFromManager() || !alertLayer()->children().empty() ||
                         VornDHasResourceView() || VornDHasSwitcherView() || VornDGetLoading();
  return gIsGameInFrontOrBack && !isCovered && !VornDIsGameGuide() &&
         !TouchDispatcher::get().isTouching();
}

// Rebuilds the scene, which then shows the same place. The city remembers its place by itself.
void makeSceneAnew() {
  Table shown{{"viewType", VIEW_TYPE_CITY}};
  if (worldMapView* map = shownMap()) {
    const Table place{{"kingdomID", *worldMapDefine::currentMapKindomID},
                      {"tilePoint", map->getDisplayCenterTilePoint()}};
    shown = {{"viewType", VIEW_TYPE_MAP}, {"otherData", place}};
  }
  MyApp::get().enterScene("MainScene");
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", shown);
}

}  // namespace

Display displayOf(double height) {
  Display display;
  if (height > 0) display.height = height;
  if (!isios() || height < kLowestWithNotch) return display;
  return {.height = height - kNotch - kHomeBar, .insetTop = kNotch, .insetBottom = kHomeBar};
}

void followHeight(double height) {
  const bool isNew = std::exchange(told, height) != height;
  if (height == Stage::get().display().fullHeight()) return;
  const double now = Scheduler::main().time();
  if (isNew || !isAtRest()) settledAt = now;
  if (now - settledAt < kSettled) return;
  Stage::get().setDisplay(displayOf(height));
  makeSceneAnew();
}
