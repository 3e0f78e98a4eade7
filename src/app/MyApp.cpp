#include "app/MyApp.h"

#include "app/common/coreHooks.h"
#include "app/common/g_fgMgr.h"
#include "app/common/gameDefines.h"
#include "app/common/gameFlow.h"
#include "app/common/gameMessageManager.h"
#include "app/common/gamePanelManager.h"
#include "app/common/gamePanelManagerSingleton.h"
#include "app/common/gameTimerManager.h"
#include "app/common/language.h"
#include "app/common/mainSceneBase.h"
#include "app/common/sdkHooks.h"
#include "app/constdef/edition.h"
#include "app/facade/userSDKManager.h"
#include "app/scene/gameFlows.h"
#include "app/state/playerModule.h"
#include "engine/automationServer.h"
#include "engine/clock.h"
#include "engine/digest.h"
#include "engine/error.h"
#include "engine/log.h"
#include "engine/native.h"
#include "engine/stage.h"
#include "engine/view.h"

namespace {
constexpr int kAutomationPort = 15004;
}

MyApp& MyApp::get() {
  static MyApp app;
  return app;
}

void MyApp::run(Begin begin) {
  hasEnded_ = false;
  coreHooks().exitClient = [] { get().exit(); };
  setViewOverlayTest(&gzym);
  printNotes(Native::current().platform() == "mac");
  userSDKManager::resetTimeInfo();
  userSDKManager::registCallBackFunc();
  logNote("开始游戏");
  Random::seed(std::uint64_t(deviceTime()));
  VornDGetDefaultLanguage();
  VornDSetDefaultLanguage(false, true);
  g_gameFlow::start(gameRootTab());
  if (sdkHooks().isBeta() && Native::current().platform() == "android")
    AutomationServer::get().start(kAutomationPort);
  enterScene("MainScene");
  if (begin == Begin::Login) startLogin();
  quickDevelop_();
}

void MyApp::startLogin() {
  MainSceneBase::running()->createLoginView(VIEW_TYPE_CITY);
  g_gameFlow::getObject()->invoke("startLogin");
}

void MyApp::enterScene(std::string_view name) {
  Handle<View> scene = createView(name);
  if (scene) Stage::get().enterScene(scene.node());
}

void MyApp::setInFront(bool isInFront) {
  if (gIsGameInFrontOrBack == isInFront) return;
  gIsGameInFrontOrBack = isInFront;
  guarded([isInFront] {
    VornDSendMessage("MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD",
                     {{"groudType", isInFront ? GOTO_FOREG_GROUD : GOTO_BACK_GROUD}});
  });
  if (isInFront) userSDKManager::onEnterForegroundEvent();
}

void MyApp::shutDown() {
  g_fgMgr::clear();
  VornDRemoveAllPanelFromManager();
  VornDDeleteAllSingletonPanel(true);
  g_gameFlow::stop();
  Stage::get().enterScene(nullptr);
  VorDRemoveAllMessage();
  VornDManagerRemoveAllTimer();
  AutomationServer::get().stop();
  resetPlayerModules();
  freeRetired();
}
