/*
 * Derives what the client can do from the platform's name, the build number, the version text and
 * the height of the screen.
 */
#include "app/common/device/deviceQueries.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/rules/gameVersion.h"
#include "app/common/strings/textSplitting.h"
#include "engine/scene/stage.h"
#include "engine/system/native.h"

namespace {

constexpr double kFirstBuildWithWifi = 1022;

// Newer than 1.0.6.
bool hasAndroidWifi() {
  std::vector<std::string> parts = VornDStringSplit(GAME_VERSION, "%.");
  if (parts.size() != 3) return false;
  double version = 0;
  // Each part takes three decimal digits: "1.0.7" runs through 1 and 1000 to 1000007, which
  // passes, while "1.0.6" ends at 1000006 and doesn't. The order holds only while the later parts
  // stay below 1000.
  for (const std::string& part : parts) version = version * 1000 + Value(part).num();
  return version > 1000006;
}

}  // namespace

bool VornDHasWifiFunc() {
  std::string platform = Native::current().platform();
  if (platform == "ios") return sdkHooks().buildNumber() >= kFirstBuildWithWifi;
  return platform == "android" ? hasAndroidWifi() : platform == "mac";
}

bool VornDIfSkipCgAwayls() {
  Native& native = Native::current();
  // The platform is tested first, so the native method is called only on iOS.
  return native.platform() == "ios" &&
         native.call("AppController", "isIOSApiVersonLessThan9").value.isTrue();
}

bool gIsIpad() {
  constexpr double kHighest = 920;
  return Stage::get().display().height <= kHighest;
}

int VornDGetUniqueNumber() {
  static int last = 0;
  return ++last;
}
