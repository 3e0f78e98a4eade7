// The developers' reload: shows changed data files without a restart.
#include "app/MyApp.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/sceneViewDef.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"
#include "engine/system/native.h"
#include "engine/system/readAgain.h"

namespace {

void showAnew() {
  // With panels open, only the top one is closed, and the note asks the developer to open it again
  // by hand. Without panels, the map or city view of the main scene is rebuilt.
  if (!VornDPanelManager().empty()) {
    VornDRemoveTopPanelFromManager();
    return logNote("[开发调试]请手工进入先前界面");
  }
  MainSceneBase* main = MainSceneBase::running();
  if (!main || !main->currentSceneShowView()) return;
  // Has to be read before `closeView`, after which the view can't be asked any more.
  bool isMap = main->currentSceneShowView()->className() == "worldMapView";
  main->closeView();
  main->showView(
      Table{{"isFromLogin", true}, {"viewType", isMap ? VIEW_TYPE_MAP : VIEW_TYPE_CITY}});
  logNote("[开发调试]mainCity已重载");
}

}  // namespace

void MyApp::quickDevelop_() {
  canReload_ = DEBUG > 0 && Native::current().platform() == "mac";
  // The first reload looks for files changed after this moment.
  lastCheckTime_ = deviceSeconds();
}

void MyApp::callReloadScripts4Dev(bool refresh) {
  if (!canReload_) return;
  std::vector<std::string> changed = readChangedFiles(lastCheckTime_);
  for (const std::string& name : changed) logNote("[开发调试]更新文件: " + name);
  if (changed.empty()) {
    logNote("[开发调试] no file was changed");
  } else if (refresh) {
    showAnew();
  }
  // Moves the mark on, so that the next call doesn't report the same change again. This also holds
  // with `refresh` off, when the screen isn't shown anew.
  lastCheckTime_ = deviceSeconds();
  clearLayouts();
}

void MyApp::returnToMainScene4Dev() {
  if (!canReload_) return;
  // No refresh is needed here, since the whole scene is replaced below.
  callReloadScripts4Dev(false);
  g_gameFlow::getObject()->invoke("stopGamePlay");
  enterScene("MainScene");
  startLogin();  // a new scene is empty, and the login leads back into the game
}
