/*
 * Finds the client's package name and leads the player to a place to rate it. The name comes from
 * the native side and is kept in the table of saved constants, and other modules reach it through
 * a hook that is set here. For ratings, `hasDialog` decides between the dialog of iOS and the
 * `appURL` of the server's configuration.
 */
#include "app/common/device/appStore.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/strings/textPattern.h"
#include "engine/system/native.h"

namespace {

constexpr double kFirstWithDialog = 10.3;  // the first version of iOS that has a dialog for ratings

Value askPackageName() {
  Native& native = Native::current();
  std::string platform = native.platform();
  if (platform == "mac") return "mac_kest";
  Native::Result answer = platform == "ios" ? native.call("TargetConfigure", "getPackageName")
                                            : native.call("TargetConfigure", "getPackageName", {},
                                                          "()Ljava/lang/String;");
  return answer.isDone ? answer.value : Value();
}

// The system's version as a number: 10.3 for "10.3.1", 0 when it is unknown.
double systemVersion() {
  std::string version = sdkHooks().getDeviceOSVersion();
  // Takes the first two numbers and the one character between them: "10.3" from "10.3.1". A
  // version such as "11" doesn't match and counts as 0, so no dialog is offered.
  auto match = TextPattern("%d+%D%d+").find(version);
  if (!match) return 0;
  std::string number = version.substr(match->begin, match->end - match->begin);
  // Whatever character separated the numbers becomes a point, so that the text can be read as a
  // decimal number.
  number[number.find_first_not_of("0123456789")] = '.';
  return Value(number).num();
}

bool hasDialog() {
  return Native::current().platform() == "ios" && systemVersion() >= kFirstWithDialog;
}

// Exists for its effect: the initialiser sets the hook at start-up, without a call from elsewhere.
[[maybe_unused]] const bool isHooked = [] {
  sdkHooks().getPackageName = [] { return VornDGetPackageName().text(); };
  return true;
}();

}  // namespace

Value VornDGetPackageName() {
  constexpr const char* kQuestion = "VornDGetPackageName";
  Value name = sdkConstSaveTable()[kQuestion];
  // A failed question leaves nothing in the table, so the next call asks the device again.
  if (name.isNothing()) {
    name = askPackageName();
    sdkConstSaveTable().set(kQuestion, name);
  }
  return name;
}

const char* VornDGetInAppPlatformName() {
  std::string platform = Native::current().platform();
  if (platform == "android") return "Google Play Store";
  return platform == "ios" ? "IOS App Store" : "none";
}

void VornDGoToAppStore() {
  if (hasDialog()) return sdkHooks().scoreInAppStore();
  Native::current().openAddress(gSvrConfig()["appURL"].text());
}

bool hasAppStore() { return hasDialog() || !gSvrConfig()["appURL"].text().empty(); }
