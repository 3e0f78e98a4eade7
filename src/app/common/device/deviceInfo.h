// Facts about the device, and the game's name.
#pragma once

#include <string>

#include "engine/base/value.h"

// Asked from the device once in a run; nothing where nobody can tell.
Value VornDGetDeviceModel();
Value VornDGetSystemVersion();
// Of the mobile network, asked each time.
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
