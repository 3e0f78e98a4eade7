// Results of message boxes, and options for panels, lists of items and notice dots.
#pragma once

namespace gLayoutAlignmentTypeDef {
inline constexpr int left = 0, right = 1;
}  // namespace gLayoutAlignmentTypeDef

inline constexpr int REDPOINT_VANISH = 1;
inline constexpr int REDPOINT_CANCEL = 2;

// How a message box was answered. YES is 0, so compare with it instead of testing for truth.
inline constexpr int MSGBOX_CALLBACK_YES = 0;      // first button
inline constexpr int MSGBOX_CALLBACK_NO = 1;       // second button
inline constexpr int MSGBOX_CALLBACK_CANCEL = 2;   // closed without a choice
inline constexpr int MSGBOX_CALLBACK_SPEEDUP = 3;  // the queue was sped up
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

// Values of `showPanelPowerValue` for pop-up windows. A panel can't open over one with a higher
// value.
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
