// Constants and a few variables of the whole client.
#pragma once

#include <string>
#include <string_view>

// Whole hours that the game server's clock is east of UTC, and the same in seconds: added to a UTC
// timestamp it gives the server's wall clock.
int gCurrentServerTimeZone();
int gZeroTimeZoneDiffTime();

// Above 0 in developers' builds.
#ifdef NDEBUG
inline int DEBUG = 0;
#else
inline int DEBUG = 1;
#endif

inline std::string GameLanguageCopy;            // code of the language in use
inline bool gIsGameInFrontOrBack = true;        // in the foreground
inline bool Global_isLoginNeedLoading = false;  // login steps show a loading mark
inline int GAME_LOGIN_FAIL_COUNT = 0;           // in this run
inline bool GAME_DLE_GUIDE_SHOW = true;

inline constexpr int gCCNetworkStatusNotReachable = 0;
inline constexpr int gCCNetworkStatusReachableViaWiFi = 1;
inline constexpr int gCCNetworkStatusReachableViaMobile = 2;

namespace gLayoutAlignmentTypeDef {
inline constexpr int left = 0, right = 1;
}  // namespace gLayoutAlignmentTypeDef

// Stages of the login bar.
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

namespace gSwitchWorldMapTypeDef {
inline constexpr int switchWorldMapType_in = 1, switchWorldMapType_out = 2;
}  // namespace gSwitchWorldMapTypeDef

// Why the server logged the player out.
namespace gUserKickOutTypeDef {
inline constexpr int userKickOutType_serverRepair = 1, userKickOutType_otherDeviceLogin = 2,
                     userKickOutType_accountBeClosed = 3;
}  // namespace gUserKickOutTypeDef

// What the main scene shows.
inline constexpr int VIEW_TYPE_NONE = 0;
inline constexpr int VIEW_TYPE_CITY = 1;
inline constexpr int VIEW_TYPE_MAP = 2;

// Moves of the camera over the city.
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD = 1;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_RECOVER = 2;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP = 3;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND = 4;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD_NO_HAND = 5;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_LOCK_AREA = 6;

inline constexpr int REDPOINT_VANISH = 1;
inline constexpr int REDPOINT_CANCEL = 2;

// How a message box was answered. YES is 0, so compare and don't test for truth.
inline constexpr int MSGBOX_CALLBACK_YES = 0;      // first button
inline constexpr int MSGBOX_CALLBACK_NO = 1;       // second button
inline constexpr int MSGBOX_CALLBACK_CANCEL = 2;   // closed without a choice
inline constexpr int MSGBOX_CALLBACK_SPEEDUP = 3;  // ended by a speed-up
inline constexpr int MSGBOX_CALLBACK_OTHER = 4;    // any further button

inline constexpr int BUYPAGE_SHOWTYPE_COIN = 1;
inline constexpr int BUYPAGE_SHOWTYPE_PROP = 2;
inline constexpr int BUYPAGE_SHOWTYPE_VIP = 3;
inline constexpr int BUYPAGE_SHOWTYPE_RECALL = 4;
inline constexpr int BUYPAGE_SHOWTYPE_SPEEDUP = 5;
inline constexpr int BUYPAGE_SHOWTYPE_STONE = 6;
inline constexpr int BUYPAGE_SHOWTYPE_HEROTRAIL_SPEEDUP = 7;

namespace gRechargeVipDef {
inline constexpr int normalItem = 1, resource = 2, equipment = 3;
}  // namespace gRechargeVipDef

inline constexpr int SCROLL_SHOWTYPE_RESOURCE = 1;
inline constexpr int SCROLL_SHOWTYPE_SPEEDUP = 2;
inline constexpr int SCROLL_SHOWTYPE_RECALL = 3;
inline constexpr int SCROLL_SHOWTYPE_VIP = 4;

// Panel power of pop-up windows.
inline constexpr int POP_WINDOW_POWERVALUE_MONSTERSEARCH = 2;
inline constexpr int POP_WINDOW_POWERVALUE_WALLDEFINE = 2;
inline constexpr int POP_WINDOW_POWERVALUE_DISCONNECTUPDATE = 3;
inline constexpr int POP_WINDOW_POWERVALUE_GAME_EXIT = 10;

// The notice dots of the menus.
namespace GREEN_POINT_NOTICE_TYPE {
inline constexpr int QUEST = 1;
inline constexpr int ITEMS = 2;
inline constexpr int MAIL = 3;
inline constexpr int ALLIANCE = 4;
inline constexpr int ALLIANCE_HELP = 5;
inline constexpr int ALLIANCE_WAR = 6;
inline constexpr int ALLIANCE_BUILD = 7;
inline constexpr int HEROS = 8;
inline constexpr int ALLIANCE_COUNTERATTACK = 9;
inline constexpr int ALLIANCE_SCIENCE = 10;
}  // namespace GREEN_POINT_NOTICE_TYPE

// Folders below the writable one that hold replacement modules.
namespace gReplaceType {
inline constexpr std::string_view persional = "updatePersion", version = "updateTest";
}  // namespace gReplaceType

// Mobile networks that only speak IPv6, by country and network code.
inline constexpr std::string_view gCarrierOnlySupportIpv6[] = {
    "310026", "310160", "310200", "310210", "310220", "310230", "310240", "310250", "310260",
    "310270", "310280", "310290", "310310", "310330", "310580", "310660", "310800"};
