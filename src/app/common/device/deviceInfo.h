// Facts about the device, and the game's name.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"
#include "engine/system/native.h"

// The device's model and the version of its system; nothing if the device doesn't report them. The
// device is asked only once per run.
Value VornDGetDeviceModel();
Value VornDGetSystemVersion();
// The carrier of the mobile network, asked each time.
Value VornDGetCarrier();

struct DeviceInfo {
  Value model;
  std::string platform;  // "android", "ios" or "mac"
  Value systemVersion;
  std::string deviceId;
  std::string channel;  // the store that the app came from
  std::string packageName;
};
DeviceInfo VornDGetDeviceInfo();

const char* VornDGetGameName();
const char* VornDGetGameNameH5();

// ---- the platform, and static methods of the app

bool isandroid();
bool isios();
bool isDesktop();

namespace util {

struct StaticMethod {
  std::string className = {}, className_android = {}, className_ios = {};
  std::string methodName = {}, methodName_android = {}, methodName_ios = {};
  std::string sig = {};             // signature of the Android method
  std::vector<Key> argsOrder = {};  // order in which a record's fields are passed
};
Native::Result callStaticMethod(const Value& args, const StaticMethod& params);

}  // namespace util

// ---- what this device and this build offer

// Whether the installed app can report the Wi-Fi state.
bool VornDHasWifiFunc();
// Whether a film can be part of a screen; this engine can't show one there.
constexpr bool VornDHasCriSprite() { return false; }
inline std::string VornDGetVideoPlayerVersion() { return "0.0"; }
// Does nothing: this client's sounds are never interrupted.
constexpr void gSimpleAudioNonInterruptible(bool isOn) {}
// Whether films between scenes are skipped: iOS before version 9 can't play them.
bool VornDIfSkipCgAwayls();
// Whether the screen has a tablet's shape. All screens are equally wide in points, so squarer ones
// are lower.
bool gIsIpad();
