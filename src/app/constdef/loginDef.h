// Updates, logins and the network: their stages, how they fail, and why a player is logged out.
#pragma once

#include <string_view>

inline constexpr int gCCNetworkStatusNotReachable = 0;
inline constexpr int gCCNetworkStatusReachableViaWiFi = 1;
inline constexpr int gCCNetworkStatusReachableViaMobile = 2;

// Stages of the login's progress bar.
namespace gLoginRangeTbl {
inline constexpr int gameUpdate = 1, loadImages = 2, connectServer = 3, obbUpdate = 4,
                     obbValidate = 5;
}  // namespace gLoginRangeTbl

namespace VERSION_RESULT {
inline constexpr int SMALLER = -1, EQUAL = 0, BIGGER = 1;
}  // namespace VERSION_RESULT

// The app came to the foreground, or left it.
inline constexpr int GOTO_FOREG_GROUD = 1;
inline constexpr int GOTO_BACK_GROUD = 2;

namespace gUpdateFailTypeDef {
inline constexpr int updateFailType_none = 0, updateFailType_checkVersion = 1,
                     updateFailType_freeUpdate = 2, updateFailType_download = 3,
                     updateFailType_md5 = 4;
}  // namespace gUpdateFailTypeDef

namespace gLoginFailTypeDef {
inline constexpr int loginFailType_client = 1, loginFailType_server = 2, loginFailType_version = 3,
                     loginFailType_startLogin = 4, loginFailType_getUserInfo = 5,
                     loginFailType_sdkTokenError = 6, loginFailType_crossingSvrError = 7;
}  // namespace gLoginFailTypeDef

// Why the server logged the player out.
namespace gUserKickOutTypeDef {
inline constexpr int userKickOutType_serverRepair = 1, userKickOutType_otherDeviceLogin = 2,
                     userKickOutType_accountBeClosed = 3;
}  // namespace gUserKickOutTypeDef

// Subfolders of the writable folder for files that developers use in place of the client's own.
namespace gReplaceType {
inline constexpr std::string_view persional = "updatePersion", version = "updateTest";
}  // namespace gReplaceType

// Mobile networks that only support IPv6, by country and network code.
inline constexpr std::string_view gCarrierOnlySupportIpv6[] = {
    "310026", "310160", "310200", "310210", "310220", "310230", "310240", "310250", "310260",
    "310270", "310280", "310290", "310310", "310330", "310580", "310660", "310800"};
