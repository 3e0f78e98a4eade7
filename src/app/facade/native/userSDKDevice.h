// What the native side knows about the build and the device. The desktop has its own answers. If a
// platform doesn't know a question or the call fails, the answer is nothing, unless noted
// otherwise.
#pragma once

#include <string>

#include "engine/base/value.h"

class Tab;

// Set by iOS builds that ask the player for permission to track.
inline bool capi_att_version_flag = false;

namespace userSDKManager {

// ---- the build, asked once in a run

// Whether this is a test build. The desktop always is; a phone only if its native side says so.
bool isBeta();
std::string getChannel();  // the store that the build came from
std::string getVersionShortName();
bool isVietnamVersion();

// ---- the developers' switches

bool isGameDevelop();
bool isInGmMode();
bool isReportError();

// ---- the app

// iOS only knows its build, Android only its version.
struct AppVersion {
  Value version, build;
};
AppVersion getAppversionAndBuild();
Value getAppVersionInfo();
void setAppVersion(const std::string& version);
Value getAppKey();

// ---- the device

Value getDeviceOSVersion();  // the version of iOS
Value getSdkInt();           // the API level of Android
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
// Android: asks the player to turn on notices if they are off.
Tab tabPromptOpenNotification(const Value& arg = {});
void gotoSettingPushNotification();
void gotoSetting();
// Whether the question about tracking has been answered, or is never asked on this platform.
bool isATTInitialized();
// Ends as soon as `isATTInitialized` is true.
const Tab& tabInitAtt();

}  // namespace userSDKManager
