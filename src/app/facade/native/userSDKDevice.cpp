/*
 * Answers questions about the build, the app, the device and the player's permissions, mostly by
 * calling static methods of the native side through `ask` and `askIos`. Each question picks its
 * path by platform: a native call, a fixed value or nothing. Answers about the build go through
 * `buildConstant`, which keeps them in `sdkConstSaveTable` for the rest of the run, while the
 * others are fetched anew at each call. Static initialisers fill `sdkHooks` with some of these
 * functions and register the callbacks that turn battery and network changes into game messages.
 */
#include "app/facade/native/userSDKDevice.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBoxTabs.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/tabMachine/context.h"
#include "app/constdef/edition.h"
#include "app/facade/native/sdkCall.h"
#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

constexpr int kWifi = 3;  // what `getNetworkState` returns for Wi-Fi
// The signatures of Android's methods, by return type.
constexpr const char *kGivesBool = "()Z", *kGivesInt = "()I", *kGivesText = "()Ljava/lang/String;";

// Success is read from `isDone` and not from the value, so a native answer of false or 0 is
// returned as it is. `otherwise` replaces the answer only when the call itself didn't go through.
Value ask(const char* method, const char* signature, const Value& otherwise = {},
          const char* className = "UserSDKManager") {
  Native::Result result =
      util::callStaticMethod({}, {.className = className, .methodName = method, .sig = signature});
  return result.isDone ? result.value : otherwise;
}

// Makes no call outside iOS and returns `otherwise` at once, so callers needn't check the platform
// first. The signature stays empty because it describes Android's methods.
Value askIos(const char* method, const Value& otherwise = {}) {
  return isios() ? ask(method, "", otherwise) : otherwise;
}

// iOS returns some numbers as texts.
Value asNumber(const Value& answer) { return answer.isNothing() ? answer : Value(answer.num()); }

// A measurement that only iOS provides. The other platforms get the fixed values passed here.
Value gauge(const char* method, double onAndroid, double onDesktop) {
  if (isandroid()) return onAndroid;
  return isDesktop() ? onDesktop : asNumber(askIos(method));
}

// Returns the native side's answer, which is requested only once in a run. If the call fails, the
// fallback is cached as well.
Value buildConstant(const char* method, const char* signature, const Value& otherwise,
                    const Value& onDesktop) {
  // The key holds the method's name but not its signature or fallback. Two questions with the same
  // method name would therefore share one cached answer, and the first to ask would decide it.
  std::string key = std::string("userSDKManager.") + method;
  // Tests whether the key exists, not whether the value is true, so a cached false isn't asked for
  // again.
  if (!sdkConstSaveTable().has(key)) {
    sdkConstSaveTable().set(
        key, isDesktop() ? onDesktop : ask(method, signature, otherwise, "TargetConfigure"));
  }
  return sdkConstSaveTable()[key];
}

// The native side's argument is dropped and the message carries no value. A receiver that wants
// the new state has to ask for it, for example with `getBatteryState`.
const NativeCallback batteryChange("userSDKManager_batteryStateChangedBack", [](const Value&) {
  VornDSendMessage("MESSAGE_MAIN_SCENE_BATTERY_STATE_CHANGE");
});
const NativeCallback networkChange("userSDKManager_networkStateChangedBack", [](const Value&) {
  VornDSendMessage("MESSAGE_MAIN_SCENE_NETWORK_STATE_CHANGE");
});

// Runs during static initialisation; the constant exists only to give the lambda a place to run.
// The hooks let code use these answers without including this module's header.
[[maybe_unused]] const bool isSet = [] {
  using namespace userSDKManager;
  sdkHooks().isBeta = &isBeta;
  sdkHooks().getChannel = &getChannel;
  sdkHooks().isVietnamVersion = &isVietnamVersion;
  sdkHooks().isGameDevelop = &isGameDevelop;
  // Test builds always show errors. Other builds do so only while the developers' switch is on.
  sdkHooks().showsErrors = [] { return isBeta() || isReportError(); };
  sdkHooks().buildNumber = [] { return getAppversionAndBuild().build.num(); };
  sdkHooks().appVersion = [] { return getAppversionAndBuild().version.text(); };
  sdkHooks().getDeviceOSVersion = [] { return getDeviceOSVersion().text(); };
  return true;
}();

}  // namespace

// ---- the build

// Test builds can be controlled from outside. If the call fails on a phone, the build therefore
// doesn't count as a test build.
bool userSDKManager::isBeta() {
  // `!isPhone` is the fallback for a failed call: false on Android and iOS, true on a platform
  // that is neither phone nor desktop. The desktop gets true without a call.
  bool isPhone = isandroid() || isios();
  return buildConstant("isBeta", kGivesBool, !isPhone, true).isTrue();
}

std::string userSDKManager::getChannel() {
  return buildConstant("getChannel", kGivesText, "", "mac").text();
}

std::string userSDKManager::getVersionShortName() {
  return buildConstant("getVersionShortName", kGivesText, "tr", "tr").text();
}

bool userSDKManager::isVietnamVersion() { return getChannel() == "vantix"; }

// ---- the developers' switches

bool userSDKManager::isGameDevelop() {
  return VornDConfigGet("System:GameDevelopMode~bool").isTrue();
}

bool userSDKManager::isInGmMode() { return VornDConfigGet("System:GmMode~bool").isTrue(); }

bool userSDKManager::isReportError() { return VornDConfigGet("System:RepotrError~bool").isTrue(); }

// ---- the app

userSDKManager::AppVersion userSDKManager::getAppversionAndBuild() {
  // The half that a platform doesn't know is a fixed text, so on Android the `buildNumber` hook
  // gives 0, and on iOS the `appVersion` hook gives "1.0.0". Elsewhere both halves are nothing.
  if (isios()) return {"1.0.0", askIos("getAppversionAndBuild")};
  if (isandroid()) return {ask("getAppVersion", kGivesText), "0"};
  return {};
}

Value userSDKManager::getAppVersionInfo() {
  Value info = ask("getAppVersionInfo", kGivesText);
  // Android answers with JSON text, which is parsed here so that callers get a value with fields.
  // Other platforms' answers are passed on unchanged.
  return isandroid() ? json::parse(info.text()) : info;
}

void userSDKManager::setAppVersion(const std::string& version) {
  tellSdk("setAppVersion", {{"appVersion", version}});
}

Value userSDKManager::getAppKey() {
  if (!isDesktop()) return ask("getAppKey", kGivesText);
  // The desktop has no native side to ask, so the key comes from a configuration file that `gzym`
  // selects. The check for the file makes a missing one give an empty text.
  const char* file = gzym() ? "config/zym_macConfig.json" : "config/macConfig.json";
  return files::exists(file) ? json::readFile(file)["appKey"] : Value("");
}

// ---- the device

Value userSDKManager::getDeviceOSVersion() { return askIos("getDeviceOSVersion"); }

Value userSDKManager::getSdkInt() { return isandroid() ? ask("getSdkInt", kGivesInt) : Value(); }

bool userSDKManager::getIsGooglePlayInstalled() {
  return isandroid() && ask("judgeGooglePlay", kGivesBool, false, "AchievementModule").isTrue();
}

Value userSDKManager::getBatteryState() { return gauge("getBatteryState", 1, 3); }

Value userSDKManager::getBatteryLevel() { return gauge("getBatteryLevel", 1, 0.3); }

Value userSDKManager::getWifiStrenth() { return gauge("getWifiStrenth", 3, 4); }

Value userSDKManager::getNetworkType() {
  if (isDesktop()) return "4G";
  // Android gets the empty fallback without any call, because `askIos` does nothing there. A
  // platform that is neither phone nor desktop gets nothing.
  return isios() || isandroid() ? askIos("getNetworkType", "") : Value();
}

Value userSDKManager::getNetworkState() {
  // The fallback 1 differs from `kWifi`, so after a failed call on Android `getIsWifi` is false.
  // The desktop always counts as being on Wi-Fi. On iOS the answer may be a text, and `asNumber`
  // makes it comparable with `kWifi`.
  if (isandroid()) return ask("getNetworkState", kGivesInt, 1);
  return isDesktop() ? kWifi : asNumber(askIos("getNetworkState"));
}

bool userSDKManager::getIsWifi() { return getNetworkState() == kWifi; }

// ---- permissions that the player gives

Value userSDKManager::getPushNotificationState() {
  // Android always answers 1 here without asking. The real setting there is read by
  // `tabPromptOpenNotification`.
  return isandroid() ? 1 : askIos("getPushNotificationState", false);
}

void userSDKManager::setSDKNoticeEnable() {
  if (isios()) tellSdk("setSDKNoticeEnable");
}

Tab userSDKManager::tabPromptOpenNotification(const Value&) {
  return {{"s1",
           [](Context& c) {
             // If the question fails, the fallback true counts as enabled, so the player isn't
             // bothered with a prompt that may be pointless.
             if (askSdk("isNotificationEnabled", true).isTrue()) return;
             // The message box runs as the step "s2" and leaves its result in `isOk`, which "s3"
             // reads. The names must therefore stay in step with each other. Without a prompt
             // `isOk` isn't set here, and "s3" has nothing to enable.
             c.call(tabMsgBox(i18n("是否打开推送"), i18n("是"), i18n("否")), "s2", {"isOk"});
           }},
          {"s3", [](Context& c) {
             if (c.v["isOk"].isTrue()) tellSdk("enableNotification");
           }}};
}

void userSDKManager::gotoSettingPushNotification() {
  if (isios()) tellSdk("gotoSettingPushNotification");
}

void userSDKManager::gotoSetting() { tellSdk("gotoSetting"); }

bool userSDKManager::isATTInitialized() {
  if (!isios()) return isandroid() || isDesktop();
  // A build without the flag never asks about tracking, so it counts as settled without a call. A
  // failed call counts as settled too; otherwise `tabInitAtt` would wait forever.
  return !capi_att_version_flag || askIos("isATTInitialized", true).isTrue();
}

// Checks once at the start, so that it can end immediately, and again at each update until the
// player has answered. The tab is built once and shared, which works because its steps capture
// nothing and keep no state of their own.
const Tab& userSDKManager::tabInitAtt() {
  auto endWhenSettled = [](Context& c) {
    if (isATTInitialized()) c.thenStop();
  };
  static const Tab tab{{"s1", endWhenSettled}, {"update", endWhenSettled}};
  return tab;
}
