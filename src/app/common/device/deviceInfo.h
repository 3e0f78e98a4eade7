// Facts about the device, and the game's name.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"
#include "engine/system/native.h"

// Asked from the device once in a run; nothing where nobody can tell.
Value VornDGetDeviceModel();
Value VornDGetSystemVersion();
// The carrier of the mobile network, asked each time.
Value VornDGetCarrier();

struct DeviceInfo {
  Value model;
  std::string platform;  // "android", "ios" or "mac"
  Value systemVersion;
  std::string deviceId;
  std::string channel;  // the store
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
  std::string sig = {};             // of the Android method
  std::vector<Key> argsOrder = {};  // the order in which it takes a record's fields
};
Native::Result callStaticMethod(const Value& args, const StaticMethod& params);

}  // namespace util

// ---- what this device and this build offer

// Whether the installed app can tell about the Wi-Fi.
bool VornDHasWifiFunc();
// Whether films may be parts of a screen; nobody's engine here shows them so.
constexpr bool VornDHasCriSprite() { return false; }
inline std::string VornDGetVideoPlayerVersion() { return "0.0"; }
// This client's sounds are never cut short by others.
constexpr void gSimpleAudioNonInterruptible(bool isOn) {}
// Old systems of Apple's can't play the films between scenes.
bool VornDIfSkipCgAwayls();
// Squarer screens are lower, since all are equally wide.
bool gIsIpad();
