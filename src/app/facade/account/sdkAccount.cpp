/*
 * Keeps the game's record of the player's account in step with the SDK. A login either asks the
 * SDK, which answers later through a native callback, or passes a known account to the same
 * handler directly; that handler stores the account and starts the login to the game server. Later
 * callbacks update the record or lead back to the login screen. The hooks set here let common code
 * reach the account and the SDK's pages.
 */
#include "app/facade/account/sdkAccount.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/loginDef.h"
#include "app/facade/account/login.h"
#include "app/facade/chat/sdk/chatSDKManager.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "engine/system/clock.h"
#include "engine/system/json.h"

namespace {

using namespace userSDKManager;

constexpr double kAccountKnown = 50;  // per cent of the login's connection stage

void setTime(const char* step, const char* when) {
  timeInfo()[step].table().set(when, deviceTime());
}

// Stores the account that the record names. Returns false if it names none.
bool takeAccount(const Table& account) {
  if (account["user"].isNothing()) return false;
  userid = account["user"].text();
  deviceId = account["deviceId"].text();
  authId = account["authId"].text();
  return true;
}

void accountHasCome(const Value& accountJson) {
  Table account = json::parse(accountJson.text()).table();
  // The end is recorded before the account is checked, so an SDK login that brings no account is
  // timed too.
  setTime("t_sdk", "tend");
  if (account["user"].isNothing()) return;
  logEvent(TDonEvent::end_login_sdk, Table());
  // The account must be stored before VornDStartLoginServer runs, as that reads userid and authId
  // and gives up if the id is empty.
  takeAccount(account);
  VornDAddLoginViewProgress(gLoginRangeTbl::connectServer, kAccountKnown);
  VornDStartLoginServer();
}

const NativeCallback callbacks[] = {
    {"userSDKManager_sdkLoginCallBack", &accountHasCome},
    {"userSDKManager_sdkUserInfoChangeCallBack",
     [](const Value& answer) { takeAccount(json::parse(answer.text()).table()); }},
    {"userSDKManager_sdkUpdatePasswordCallBack",
     [](const Value& answer) {
       Table account = json::parse(answer.text()).table();
       // A new password changes only the authId; userid and deviceId stay as they were.
       if (!account["user"].isNothing()) authId = account["authId"].text();
     }},
    {"userSDKManager_sdkReloadCallBack",
     [](const Value&) {
       // On Android the login view waits until whenInFront runs the function, while the other
       // platforms show it directly from the callback.
       if (isandroid()) return whenInFront([] { VornDShowLoginView(); });
       if (isios() || isDesktop()) VornDShowLoginView();
     }},
    {"UserSDKManager_SdkBindCallBack",
     [](const Value&) { whenInFront([] { VornDSendMessage("MESSAGE_LORDINFO_BIND_AWARD"); }); }},
};

void openPage(const char* method) {
  // After a login with a known account isSDKLogin is false, and the pages opened through here then
  // do nothing.
  if (isSDKLogin) tellSdk(method);
}

// The initialiser runs with the program's other static variables, so the hooks need no call to set
// them up. Only its side effects matter; nothing reads the value.
[[maybe_unused]] const bool isSet = [] {
  sdkHooks().setLanguage = &setLanguage;
  sdkHooks().deviceId = [] { return deviceId.value_or(""); };
  sdkHooks().accountId = [] { return userid.value_or(""); };
  sdkHooks().showAccountView = [](bool isNew) {
    isNew ? showNewAccountView() : showSwitchAccountView();
  };
  sdkHooks().releasePlayerData = [] {
    releaseRes();
    avatarDiyCfg = {};
    chatSDKManager::RemoveAll();
  };
  return true;
}();

}  // namespace

void userSDKManager::login(const std::string& user) {
  // Forgetting the old id first means that a login that brings no account leaves none, and
  // VornDStartLoginServer can't continue with the previous player's.
  userid.reset();
  logEvent(TDonEvent::star_login_sdk, Table());
  // Both measurements start from one reading of the clock, so t_total and t_sdk can be compared.
  const double now = deviceTime();
  for (const char* step : {"t_total", "t_sdk"}) timeInfo()[step].table().set("tbegin", now);
  if (user.empty()) {
    isSDKLogin = true;
    tellSdk("login");
    return;
  }
  // The known account takes the same path as the SDK's answer, including the end of the time
  // measurement and the start of the server login.
  accountHasCome(user);
  isSDKLogin = false;
}

void userSDKManager::setReloadListener() {
  if (isandroid()) tellSdk("setReloadListener");
}
void userSDKManager::setLanguage(int number) { tellSdk("setLanguage", {{"language", number}}); }
void userSDKManager::initADs() {
  if (isSDKLogin) tellSdk("initADs");
}
void userSDKManager::releaseRes() { tellSdk("releaseRes"); }

void userSDKManager::showUserCenter() { openPage("showUserCenter"); }
void userSDKManager::showSwitchAccountView() { openPage("showSwitchAccountView"); }
void userSDKManager::showNewAccountView() { openPage("showNewAccountView"); }
void userSDKManager::showBindView() { tellSdk("showBindView"); }
bool userSDKManager::showAccountDeletedHintDialog() {
  return tellSdk("showAccountDeletedHintDialog");
}

bool userSDKManager::isAccountBound() { return askSdk("isAccountBound", false).isTrue(); }
bool userSDKManager::returnAccountBindType(std::string_view platform) {
  return askSdk("returnAccountBindType", false, {{"platform", platform}}).isTrue();
}
