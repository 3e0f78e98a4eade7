/*
 * Moves the player between the platform's account, the login screen and the running game. A login
 * takes the account from userSDKManager, puts it into the server proxy's token and starts gametop.
 * Returning to the login screen tears the game down in a fixed order before the new view is
 * created, whereas a quick login keeps the scene and hides the change behind the switcher view.
 * The boxes for a failed login and for a logout by the server first remove whatever could cover
 * them.
 */
#include "app/facade/account/login.h"

#include "app/common/device/coreHooks.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/gamePanelManagerSingleton.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/gameFlow.h"
#include "app/common/session/managerRelease.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/loginDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/tile.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/overall/gametop.h"
#include "app/state/overall/serverproxy.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"

namespace {

constexpr int kFailuresToFeedback = 3;
constexpr const char* kQuickLogin = "wait_login_finished";

void showWaiting() {
  if (Global_isLoginNeedLoading) VornDShowLoading({}, {.isShadow = true});
}

}  // namespace

void VornDStartLoginServer() {
  showWaiting();
  const std::string user = userSDKManager::userid.value_or("");
  // Nothing is lost by stopping here: when the SDK names an account, accountHasCome in
  // sdkAccount.cpp stores it and calls this function again. Until then a waiting mark shown above
  // stays up.
  if (user.empty()) return logNote("nobody is logged in to the platform yet");
  sdkHooks().logEvent(TDonEvent::connect_login, {});
  // StartGame is passed no account, so the token has to be filled in before the call.
  serverproxy::token() = {user, userSDKManager::authId.value_or("")};
  module<gametop>().StartGame();
}

void VornDStartGetLoginData() {
  showWaiting();
  gametop::EnterGame();
}

void VornDShowLoginView(int showViewType, const Value& kingdomClass, bool isReturn) {
  Ref<Context> flow = g_gameFlow::getObject();
  // The game flow is stopped before anything it may use is taken down, and started again as the
  // last step, when the login view exists. Without a flow or a running scene, the steps that need
  // them are skipped and the rest still happens.
  if (flow) flow->invoke("stopGamePlay");
  // Views must close before the player's data is released: as they close, they store under the
  // player's id what the player has seen.
  MainSceneBase* scene = MainSceneBase::running();
  if (scene) scene->closeView();
  VornDRemoveAllPanelFromManager();
  // Stops a quick login that is still running, which the next login would otherwise complete.
  if (Ref<Context> stage = g_gameFlow::getObject("stage")) stage->stop(kQuickLogin);
  VornDCloseSwitcherView();
  VornDDeleteAllSingletonPanel(true);
  clearLayouts();
  VornDReleaseManagerData();
  sdkHooks().leaveVoiceChannel();
  gametop::Logout();
  // The view is created only after the panels, the managers' data and the old session are gone;
  // created earlier, it would stand among things that are still being cleared.
  if (scene) scene->createLoginView(showViewType, kingdomClass, isReturn);
  if (flow) flow->invoke("startLogin");
}

bool VornDQuickLogin(const Value& point, KingdomId kingdomID) {
  userSDKManager::reportReline();
  sdkHooks().leaveVoiceChannel();
  // The target is worked out before the new login is requested, so that it keeps the city's
  // position and the open map as they were at the time of the call, whatever the login changes.
  CityTile home = gGetCityPos();
  Table target{
      {"kingdomID", kingdomID.isNothing() ? module<gametop>().getMapID() : kingdomID},
      {"tilePoint", point.isNothing() ? Value(Table{{"x", home.x}, {"y", home.y}}) : point}};
  VornDSendMessage("MESSAGE_MAINSCEN_LOGINAGAIN_QUICK");
  callTabOnStage({{"s1",
                   [](Context& c) {
                     VornDShowSwitcherView();
                     // The wait takes the name s2, so s3 follows once the login has finished. If
                     // VornDShowLoginView stops the whole sequence under the name kQuickLogin, s3
                     // isn't reached and the map isn't opened.
                     c.call(g_t::waitMessage("MESSAGE_MAINSCEN_LOGINFINSH"), "s2");
                   }},
                  {"s3",
                   [target](Context&) {
                     VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW",
                                      {{"viewType", VIEW_TYPE_MAP}, {"otherData", target}});
                   }}},
                 kQuickLogin);
  return true;
}

void VornDCloseLoginView() {
  if (MainSceneBase* scene = MainSceneBase::running()) scene->removeLoginView();
}

void VornDAddLoginViewProgress(int rangeid, double percent) {
  if (MainSceneBase* scene = MainSceneBase::running()) scene->addLoginProgress(rangeid, percent);
}

Handle<commonPromptBox> VornDShowLoginFailBox(const std::string& failType,
                                              const std::string& showMsg, bool haveCancelBtn,
                                              Fn<void()> btnYesCall) {
  VornDCloseLoading();
  VornDCloseSwitcherView();  // the cover of a quick login would also hide the box
  // An empty type gets a general name, because the feedback page is told the source of the
  // problem.
  std::string source = failType.empty() ? "loginFail" : failType;
  if (source == "networkTimeout") sdkHooks().logEvent(TDonEvent::network_error, {});
  if (source == "loginTimeout") sdkHooks().logEvent(TDonEvent::connect_error, {});
  ++GAME_LOGIN_FAIL_COUNT;
  // The count rises with each box, even those without haveCancelBtn. After two failures shown
  // without that flag, a third with it already offers feedback, since 3 >= 3; a second failure
  // doesn't, with or without the flag.
  bool hasFeedback = haveCancelBtn && GAME_LOGIN_FAIL_COUNT >= kFailuresToFeedback;
  if (!btnYesCall) btnYesCall = &VornDStartLoginServer;
  return VornDShowMsgBox(showMsg, i18n("common_text_1125"),
                         hasFeedback ? i18n("common_text_1029") : "",
                         [source, btnYesCall](int result, commonPromptBox& box) {
                           if (result == MSGBOX_CALLBACK_YES) {
                             btnYesCall();
                             // The box is set not to close by its buttons, so a new attempt must
                             // close it explicitly. The feedback branch leaves it open, and the
                             // player can still try again after writing.
                             box.closePanel();
                           } else if (result == MSGBOX_CALLBACK_NO) {
                             sdkHooks().openFeedback(source);
                             sdkHooks().logEvent(TDonEvent::click_feedback, {});
                           }
                         },
                         {.data = {.canNotClose = true, .canNotBtnClose = true}});
}

Handle<commonPromptBox> VordDShowExitGameBox(const std::string& showMsg, int msgType) {
  VornDManagerRemoveAllTimer();
  // The loading mark and the cover of a quick login would hide the box, and nothing else would
  // close them any more.
  VornDCloseLoading();
  VornDCloseSwitcherView();
  // A closed account gets other buttons than any other logout: ways to reach another account or
  // the feedback page, where otherwise YES exits the client.
  bool isClosed = msgType == gUserKickOutTypeDef::userKickOutType_accountBeClosed;
  MsgBoxData data{.canNotClose = true,
                  .canNotBtnClose = true,
                  .basePanelPowerValue = POP_WINDOW_POWERVALUE_GAME_EXIT};
  if (isClosed) data.otherBtn = "";
  MsgBoxHandler handler = [isClosed](int result) {
    if (!isClosed) {
      if (result == MSGBOX_CALLBACK_YES) coreHooks().exitClient();
    } else if (result == MSGBOX_CALLBACK_OTHER) {
      sdkHooks().openFeedback("accountMuted");
    } else if (result == MSGBOX_CALLBACK_YES || result == MSGBOX_CALLBACK_NO) {
      // With the hook set in sdkAccount.cpp, YES passes false and opens the page for switching
      // accounts, and NO passes true and opens the one for a new account.
      sdkHooks().showAccountView(result == MSGBOX_CALLBACK_NO);
    }
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(showMsg, i18n(isClosed ? "common_text_4187" : "common_text_204"),
                      isClosed ? i18n("common_text_4188") : "", handler, {.data = data});
  box->enableTouchCloseSelf = true;
  if (isClosed) box->setNoBtnLabelSize();
  box->node().setName("SocketFailedMsgBox");
  return box;
}
