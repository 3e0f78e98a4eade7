// How the native side reaches the client: its callbacks, and the screens that it asks for.
#include <vector>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/gamePanelManagerSingleton.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargeEntries.h"
#include "engine/base/error.h"

namespace {

// Links the key under which iOS receives a function with the name of the callback that it runs.
struct Role {
  const char *role, *callback;
};
// Each callback name must be spelled exactly as in the NativeCallback that handles it. The
// callback for shared pictures isn't here, because registCallBackFunc gives it to another native
// class.
constexpr Role kRoles[] = {
    {"loginCallBack", "userSDKManager_sdkLoginCallBack"},
    {"userInfoChangeCallBack", "userSDKManager_sdkUserInfoChangeCallBack"},
    {"updatePasswordCallBack", "userSDKManager_sdkUpdatePasswordCallBack"},
    {"reloadCallBack", "userSDKManager_sdkReloadCallBack"},
    {"bindUserCallBack", "UserSDKManager_SdkBindCallBack"},
    {"messageCallBack", "userSDKManager_sdkMessageCallBack"},
    {"noticeBoardCallBack", "userSDKManager_sdkNoticeBoardMessageCallBack"},
    {"clientEventDisposeCallBack", "userSDKManager_SDK2ClientEventDispose"},
    {"batteryStateChangedBack", "userSDKManager_batteryStateChangedBack"},
    {"networkStateChangedBack", "userSDKManager_networkStateChangedBack"},
    {"captureProgressCallBack", "userSDKManager_captureProgressCallBack"},
    {"stopCaptureCallBack", "userSDKManager_stopCaptureCallBack"},
    {"uploadRecCallBack", "userSDKManager_uploadRecCallBack"},
    {"downloadRecCallBack", "userSDKManager_downloadRecCallBack"},
    {"playOrStopRecProgressCallBack", "userSDKManager_playOrStopRecProgressCallBack"},
    {"startRecordCallBack", "userSDKManager_startRecordCallBack"},
    {"facebookShareCallBack", "userSDKManager_sdkFaceBookShareCallBack"},
    {"whatsappShareCallBack", "userSDKManager_sdkWhatsAppShareCallBack"},
    {"getAvatarLastTimeCallBack", "userSDKManager_getAvatarLastTimeCallBack"},
    {"popSelectAvatarMenuSuccess", "userSDKManager_popSelectAvatarMenuSuccess"},
    {"popSelectAvatarMenuFailed", "userSDKManager_popSelectAvatarMenuFailed"},
    {"downloadAvatarCallBack", "userSDKManager_downloadAvatarCallBack"},
    {"downloadBigAvatarCallBack", "userSDKManager_downloadBigAvatarCallBack"},
    {"reportAvatarCallBack", "userSDKManager_reportAvatarBack"},
};

// Returns a function that runs the callback of that name. Only iOS needs such functions; Android
// calls the callbacks by their names.
Value callable(const char* callback) {
  return [callback](const Args& args) { callFromNative(callback, args[0]); };
}

// Functions that wait for the app to come to the foreground, in the order of their arrival. The
// list is created at first use and never destroyed.
std::vector<Fn<void()>>& onEnterForegroundEventList() {
  static auto* waiting = new std::vector<Fn<void()>>;
  return *waiting;
}

// A word that the native side may send, and the function that opens the screen for it.
struct ScreenChange {
  std::string_view word;
  void (*open)();
};
constexpr ScreenChange SDK2ClientEventListEnum[] = {
    {"openRechargeView", &userSDKManager::event_openRechargeView},
    {"openEventCenterView", &userSDKManager::event_openEventCenterView},
    {"openGameMall", &userSDKManager::event_openGameMall},
    {"openNoticeBorad", &userSDKManager::event_openNoticeBorad},
    {"openMailView", &userSDKManager::event_openMailView},
    {"showAchievements", &userSDKManager::event_showAchievements},
};

// Opens the screen that the native side asks for. With "@true", as in "openMailView@true", the
// screen opens at the next return to the foreground, even if the app is in the foreground now.
const NativeCallback screenChange("userSDKManager_SDK2ClientEventDispose", [](const Value& text) {
  std::vector<std::string> pieces = VornDStringSplit(text.text(), "@");
  // Makes sure that there is a second piece to read: "openMailView" has one piece and gets an
  // empty second one. Further pieces are cut off.
  pieces.resize(2);
  // A word that isn't in the list does nothing.
  for (const ScreenChange& change : SDK2ClientEventListEnum) {
    if (change.word != pieces[0]) continue;
    // Goes straight into the queue, because whenInFront would open the screen at once if the app
    // is in the foreground.
    if (pieces[1] == "true") return onEnterForegroundEventList().push_back(change.open);
    return userSDKManager::whenInFront(change.open);
  }
});

// Accepts this call from the native side and ignores it.
const NativeCallback mute("UserSDKManager_ControlMuteVar", [](const Value&) {});

bool isOpen(std::string_view panel) { return VornDSearchPanelFromManagerByName(panel); }

}  // namespace

// ---- the bridge

Table& userSDKManager::timeInfo() {
  // Like the queue above, it lives until the process ends, so that the reference stays valid.
  static auto* times = new Table;
  return *times;
}

// Gives each step a begin and an end of 0, and drops whatever else was in the table.
void userSDKManager::resetTimeInfo() {
  timeInfo() = Table();
  for (const char* step : {"t_total", "t_sdk", "t_login", "t_gamelogin", "t_gamedata", "t_res",
                           "t_mainui", "t_maincity", "t_maincityp"})
    timeInfo().set(step, Table{{"tbegin", 0}, {"tend", 0}});
  // Must follow the loop, which creates the entry for t_res. This step alone also has a sum,
  // taccu.
  timeInfo()["t_res"].table().set("taccu", 0);
}

std::optional<Value> userSDKManager::readFromSaveConstTable(std::string_view key) {
  // A missing key gives nullopt, so callers can tell it from a stored value such as false or 0.
  Value answer = sdkConstSaveTable()[key];
  return answer.isNothing() ? std::nullopt : std::optional(answer);
}

void userSDKManager::registCallBackFunc() {
  // Android calls the callbacks by name and needs no registration.
  if (!isios()) return;
  Table callables;
  for (const Role& role : kRoles) callables.set(role.role, callable(role.callback));
  tellSdk("registCallBackFunc", callables);
  // The sharing class has its own registration, with a single function. This is a direct call with
  // the iOS class name, which is enough since other platforms have already returned.
  Native::current().call("KTBGameCenter", "registGameCenterCallBackFunc",
                         Table{{"shareCallBack", callable("userSDKManager_commonShare_callBack")}});
}

void userSDKManager::whenInFront(Fn<void()> act) {
  // In the foreground the function runs before this returns; otherwise it waits for
  // onEnterForegroundEvent.
  if (gIsGameInFrontOrBack) return act();
  onEnterForegroundEventList().push_back(std::move(act));
}

// A function that fails neither stops the others nor stays in the queue.
void userSDKManager::onEnterForegroundEvent() {
  // The queue is emptied before the first function runs. A function that adds another one
  // therefore doesn't disturb this loop, and the added one waits for the next return to the
  // foreground.
  for (const Fn<void()>& act : std::exchange(onEnterForegroundEventList(), {})) guarded(act);
}

// ---- screens

void userSDKManager::event_openRechargeView() {
  constexpr int kGiftsOrSpecials = 2;
  VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD57, {{"pageType", kGiftsOrSpecials}});
}

void userSDKManager::event_openEventCenterView() {
  // The check keeps a repeated request from opening a second copy of the panel.
  if (!isOpen("eventUIShowView")) openPanel("eventUIShowView");
}

void userSDKManager::event_openGameMall() {
  basePanel* open = VornDSearchPanelFromManagerByName("bagView");
  // An open bag blocks the request only if it isn't in singleton mode. With a singleton bag, or
  // none, the panel is requested from the factory and shown.
  if (open && !VornDIsSingletonMode(open)) return;
  Handle<basePanel> bag = VornDCreatePanel("bagView");
  // The buttons are set up before the panel is shown.
  bag->call("initShowBtn", {false});
  bag->show();
}

void userSDKManager::event_openNoticeBorad() { openNoticeBorad(); }

void userSDKManager::event_openMailView() {
  if (isOpen("mailView")) return;
  Handle<basePanel> mails = VornDCreatePanel("mailView");
  mails->show();
  // Here the panel is shown first and filled afterwards, in contrast to the bag.
  mails->call("initWithData");
}

void userSDKManager::event_showAchievements() {
  // Below the required castle level the player gets a tip, and no panel opens. At exactly that
  // level the panel is available.
  if (gGetCastleLv() < CASTLE_LV5_LIMITED) {
    VornDShowMsgTip(i18n("notice_0115"));
  } else if (!isOpen("rankingsView")) {
    openPanel("rankingsView");
  }
}
