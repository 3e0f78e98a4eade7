#include "app/scene/MainScene.h"

#include <algorithm>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "app/common/session/managerRelease.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/state/overall/gametop.h"
#include "engine/base/error.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"

VIEW_CLASS(MainScene);

namespace {

// The scene's layers, from bottom to top. `sceneViews.cpp` adds nodes of its own at 2 to 7.
enum Layer {
  kView = 0,
  kMainUI = 5,
  kNotifyUnder = 8,
  kLogin = 9,
  kPanels = 10,
  kNotices = 15,
  kFloating = 16,
  kAlerts = 20
};

std::string_view viewClass(int viewType) {
  if (viewType == VIEW_TYPE_MAP) return "worldMapView";
  return gzym() ? "newCityView" : "mainCityView";
}

constexpr const char* kNoticesAsked = "Game:IOSNoticePush:saveTime~integer";

// Asks the player to allow notifications. The question comes up again until it is answered.
void askForNotices() {
  if (VornDConfigGet(kNoticesAsked).num() > 0) return;
  if (isDesktop()) return;                        // desktops have no notifications
  if (VornDCurrentTopPanelFromManager()) return;  // another panel came first
  if (isandroid()) {
    VornDConfigSet(kNoticesAsked, deviceSeconds());
    return callTabOnStage(userSDKManager::tabPromptOpenNotification(), "notifications");
  }
  VornDShowMsgBox(i18n("notices_ask"), i18n("notices_allow"), i18n("notices_later"),
                  [](int result) {
                    VornDConfigSet(kNoticesAsked, deviceSeconds());
                    if (result == MSGBOX_CALLBACK_YES) sdkHooks().allowNotifications();
                  });
}

}  // namespace

Ref<Node> MainScene::makeNode(const ViewTarget&) {
  Ref<Node> scene = make<Node>("MainScene");
  const Display& display = Stage::get().display();
  scene->setSize(display.width, display.height);
  return scene;
}

void MainScene::ctor(const Args&) {
  viewLayer_ = layer("sceneView", kView);
  mainUILayer_ = layer("mainUI", kMainUI);
  layer("nodeNotifyUnder", kNotifyUnder);
  layer("panelView", kPanels);
  noticeLayer_ = layer("systemNotice", kNotices);
  floatingLayer_ = layer("floating", kFloating);
  fillFloatingLayer();
  layer("panelAlertView", kAlerts);
}

// Fills the layer above everything else with notices and with items that the player has collected.
void MainScene::fillFloatingLayer() {
  floatingLayer_->removeAllChildren();
  for (const char* name : {"animationMsgShow", "animationCollectItems"})
    guarded([&] { floatingLayer_->addChild(createView(name).node()); });
}

Node* MainScene::layer(const char* name, int z) {
  Ref<Node> made = make<Node>(name);
  made->setSize(node().size());
  return node().add(made, z);
}

void MainScene::onEnter() { listen(); }

void MainScene::listen() {
  VornDAddMessage(this, "MESSAGE_MAINSCEN_ONSHOW", [this](const Table& m) {
    // If the city isn't the player's own, the message also tells whose it is.
    show(m["viewType"].integer(), m["otherData"].table(), m);
  });
  VornDAddMessage(this, "MESSAGE_MAINSCEN_HIDE_SCENEVIEW_MAINUI",
                  [this](const Table& m) { hide(m["hideData"].table()); });
  VornDAddMessage(this, "MESSAGE_MAIN_AGREEMENT_BOX", [this](const Table& m) {
    // Asks on the next frame. This message may come from a box that is closing, and the answer to
    // that box, which is handled afterwards, may open a panel.
    if (m["showPush"].isTrue()) VornDCallOnNextFrame(node(), &askForNotices);
  });
  VornDAddMessage(this, "MESSAGE_GAME_FLOW_CREATE_GAME_PLAY", [this](const Table&) {
    if (view_) g_gameFlow::getObject()->invoke("startGamePlay");
  });
  VornDAddMessage(this, "MESSAGE_MAINSCEN_LOGINAGAIN_QUICK", [this](const Table&) {
    g_gameFlow::getObject()->invoke("stopGamePlay");
    closeGame();
    VornDReloginReleaseManagerData();
    gametop::Logout();
    g_gameFlow::getObject()->invoke("startLogin");
  });
}

void MainScene::onExit() { VornDRemoveMessageByTarget(this); }

// ---- the view and the main screen

void MainScene::showView(const Table& how) {
  Value type = how["viewType"];
  show(type.isNothing() ? savedViewType_ : type.integer(), {});
}

void MainScene::show(int viewType, const Table& otherData, const Table& cityMode) {
  removeWorldResourceMap();
  if (viewType != shownViewType_ && !switchTo(viewType, cityMode)) return;
  Ref<Node> alive(view_.node());
  view_->onShow(otherData);
}

bool MainScene::switchTo(int viewType, const Table& cityMode) {
  std::string_view name = viewClass(viewType);
  if (!ViewClass::find(name)) return false;
  if (view_ && !VornDHasSwitcherView()) VornDShowSwitcherView(true);
  if (view_) view_->node().removeFromParent();
  view_ = createView<sceneView>(name);
  shownViewType_ = savedViewType_ = viewType;
  viewLayer_->addChild(view_.node());
  noteNewScreen();
  if (!mainUI_) {
    mainUI_ = createView("mainUIView");
    if (mainUI_) mainUILayer_->addChild(mainUI_.node());
  }
  VornDSendMessage("MESSAGE_SENCE_CHANGE_END", {{"viewType", viewType}, {"data", cityMode}});
  VornDResetBackGroundMusic();
  VornDCloseSwitcherView();
  return true;
}

void MainScene::closeView() {
  viewLayer_->removeAllChildren();
  mainUILayer_->removeAllChildren();
  removeWorldResourceMap();
  view_ = {};
  mainUI_ = {};
  shownViewType_ = VIEW_TYPE_NONE;
}

// Removes the view first. Otherwise the city would offer its pop-ups when the last panel closes.
void MainScene::closeGame() {
  closeView();
  VornDRemoveAllPanelFromManager();
  mainUIHidings_ = 0;
  hide({{"isHideCurrentSceneView", false}, {"isHideMainUI", false}, {"isHideSystemNotice", false}});
}

// Hides or shows the parts of the scene that `hideData` names. Several panels on top of each other
// may hide the main screen; it comes back when the last of them closes.
void MainScene::hide(const Table& hideData) {
  auto apply = [&](const char* name, Node& what) {
    if (Value isHidden = hideData[name]; !isHidden.isNothing()) what.setVisible(!isHidden.isTrue());
  };
  apply("isHideCurrentSceneView", *viewLayer_);
  if (Value isHidden = hideData["isHideMainUI"]; !isHidden.isNothing()) {
    mainUIHidings_ = std::max(0, mainUIHidings_ + (isHidden.isTrue() ? 1 : -1));
    mainUILayer_->setVisible(mainUIHidings_ == 0);
  }
  apply("isHideSystemNotice", *noticeLayer_);
}

Node* MainScene::createWorldResourceMap() {
  removeWorldResourceMap();
  Handle<View> map = createView("worldResourceMap");
  if (!map) return nullptr;
  resourceMap_ = map.node();
  viewLayer_->addChild(resourceMap_, 1);
  return resourceMap_.get();
}

void MainScene::removeWorldResourceMap() {
  if (resourceMap_) resourceMap_->removeFromParent();
  resourceMap_ = nullptr;
}

// ---- the login

void MainScene::createLoginView(int showViewType, const Value& kingdomClass, bool isReturn) {
  removeLoginView();
  closeGame();
  // A logout ends all subscriptions, so the scene subscribes again.
  listen();
  fillFloatingLayer();
  savedViewType_ = showViewType;
  // A player can log in even if the login screen can't be created.
  guarded([this] { loginView_ = createView<loginView>(); });
  if (loginView_) node().addChild(loginView_.node(), kLogin);
}

void MainScene::removeLoginView() {
  if (loginView_) loginView_->node().removeFromParent();
  loginView_ = {};
}

void MainScene::addLoginProgress(int rangeId, double percent) {
  if (loginView_) loginView_->loadWhenTheRightRange(rangeId, percent);
}
