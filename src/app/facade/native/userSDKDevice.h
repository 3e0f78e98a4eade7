// What the native side tells about the build and the device. The desktop has answers of its own;
// a question that a platform doesn't know, or that fails, gives nothing unless it says otherwise.
#pragma once

#include <string>

#include "engine/base/value.h"

class Tab;

// Set by those native sides of iOS that ask the player's permission to track.
inline bool capi_att_version_flag = false;

namespace userSDKManager {

// ---- the build, asked once in a run

// The desktop is a test build; a phone only when it says so.
bool isBeta();
std::string getChannel();  // the store that it came from
std::string getVersionShortName();
bool isVietnamVersion();

// ---- the developers' switches

bool isGameDevelop();
bool isInGmMode();
bool isReportError();

// ---- the app

// iOS tells only its build, Android only its version.
struct AppVersion {
  Value version, build;
};
AppVersion getAppversionAndBuild();
Value getAppVersionInfo();  // a record
void setAppVersion(const std::string& version);
Value getAppKey();

// ---- the device

Value getDeviceOSVersion();  // of iOS
Value getSdkInt();           // of Android
bool getIsGooglePlayInstalled();
Value getBatteryState();
Value getBatteryLevel();
Value getNetworkType();
Value getNetworkState();
bool getIsWifi();
Value getWifiStrenth();

// ---- what the player permits

Value getPushNotificationState();
void setSDKNoticeEnable();
// Android: asks the player to switch notices on, unless they are.
Tab tabPromptOpenNotification(const Value& arg = {});
void gotoSettingPushNotification();
void gotoSetting();
// Whether the question about tracking is settled, or is never asked here.
bool isATTInitialized();
// Ends as soon as isATTInitialized().
const Tab& tabInitAtt();

}  // namespace userSDKManager
