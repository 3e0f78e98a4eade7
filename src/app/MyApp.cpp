/*
 * Brings the client up, tells it when it goes to the front or the back, and tears it down. `run`
 * prepares hooks, services, language and game flow, then enters the main scene and, if asked, the
 * login, which needs both the flow and the scene. It doesn't loop: `exit` just sets a flag that is
 * read through `hasEnded`. `shutDown` closes panels first and clears the shared state behind them
 * afterwards.
 */
#include "app/MyApp.h"

#include "app/common/device/coreHooks.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/language/language.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/gamePanelManagerSingleton.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/logger.h"
#include "app/constdef/edition.h"
#include "app/constdef/loginDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/scene/gameFlows.h"
#include "app/scene/nativeStart.h"
#include "app/state/base/records.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/devices/automationServer.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/scene/view.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/native.h"

namespace {
constexpr int kAutomationPort = 15004;
}

MyApp& MyApp::get() {
  static MyApp app;
  return app;
}

void MyApp::run(Begin begin) {
  hasEnded_ = false;
  // Lets code below this class end the client through the hook, without including this header.
  coreHooks().exitClient = [] { get().exit(); };
  setViewOverlayTest(&gzym);
  printNotes(Native::current().platform() == "mac");
  startNativeServices();
  Log::d("开始游戏");
  // Seeds with the device's time, so that the random numbers differ from run to run.
  Random::seed(std::uint64_t(deviceTime()));
  VornDGetDefaultLanguage();
  VornDSetDefaultLanguage(false, true);
  // Must come before `startLogin`, which invokes a step of the running flow.
  g_gameFlow::start(gameRootTab());
  if (sdkHooks().isBeta() && Native::current().platform() == "android")
    AutomationServer::get().start(kAutomationPort);
  enterScene("MainScene");
  if (begin == Begin::Login) startLogin();
  quickDevelop_();
}

void MyApp::startLogin() {
  // Uses the running main scene without a check, so `enterScene("MainScene")` has to come first.
  MainSceneBase::running()->createLoginView(VIEW_TYPE_CITY);
  g_gameFlow::getObject()->invoke("startLogin");
}

void MyApp::enterScene(std::string_view name) {
  Handle<View> scene = createView(name);
  // When no view could be created, the current scene stays.
  if (scene) Stage::get().enterScene(scene.node());
}

void MyApp::setInFront(bool isInFront) {
  // A repeated report changes nothing, so the services aren't paused or resumed twice in a row.
  if (gIsGameInFrontOrBack == isInFront) return;
  gIsGameInFrontOrBack = isInFront;
  // Ends all touches, since the device won't report the release of the fingers.
  if (!isInFront) TouchDispatcher::get().cancelAll();
  // Guarded, so that an error in a screen that hears the message doesn't keep the services below
  // from being paused or resumed.
  guarded([isInFront] {
    VornDSendMessage("MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD",
                     {{"groudType", isInFront ? GOTO_FOREG_GROUD : GOTO_BACK_GROUD}});
  });
  isInFront ? resumeNativeServices() : pauseNativeServices();
}

void MyApp::shutDown() {
  VornDRemoveAllPanelFromManager();
  VornDDeleteAllSingletonPanel(true);
  g_fgMgr::clear();  // after the panels, which may queue windows as they close
  g_gameFlow::stop();
  Stage::get().enterScene(nullptr);
  // Messages and timers go after the panels and the scene, which may still use them while they
  // close.
  VorDRemoveAllMessage();
  VornDManagerRemoveAllTimer();
  AutomationServer::get().stop();
  beginRealmAnew();
  freeRetired();
}
