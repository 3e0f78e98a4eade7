// The requests to the game server. A request is identified by two ids: that of its server module,
// and its own, which counts from "1" in every module.
#pragma once

#include <string_view>

namespace gCmd {
// Module ids and request ids are both plain text of the same type, so the compiler doesn't notice
// when the two are swapped or when a request is paired with the wrong module.
inline constexpr std::string_view CMD_LOGIN_DATA_INIT = "1000";
inline constexpr std::string_view REQ_LOGIN_DATA_INIT = "1";

inline constexpr std::string_view CMD_CITY_MODULE = "1001";
// The request id "1" recurs in the modules below for their own initial data. It says nothing
// without its module: "1001" with "1" is the city, "1002" with "1" is the lord.
inline constexpr std::string_view REQ_INIT_CITYDATA = "1";
inline constexpr std::string_view REQ_BUILD_BUILDING = "2";
inline constexpr std::string_view REQ_BUILD_UPGRADE = "3";
inline constexpr std::string_view REQ_BUILD_DEMOLISH = "4";
inline constexpr std::string_view REQ_BUILD_EXCHANGE = "5";
inline constexpr std::string_view REQ_OPEN_GROUND = "6";
inline constexpr std::string_view REQ_OPEN_CHARGE_QUEUE = "7";
inline constexpr std::string_view REQ_COLLECT_RES = "8";
inline constexpr std::string_view REQ_SPEED_UP_RES = "9";
inline constexpr std::string_view REQ_LEFT_CAN_GET_RES = "10";
// Ids are text and should be compared for equality alone. Sorted as text, "11" comes before "2".
inline constexpr std::string_view REQ_UNLOCK_BUILDING = "11";

// The ids of this module run up to "35", but "13" and "17" have no constant, so the number of
// constants isn't the highest id.
inline constexpr std::string_view CMD_LORD_MODULE = "1002";
inline constexpr std::string_view REQ_INIT_LORDDATA = "1";
inline constexpr std::string_view REQ_CHANGE_NICKNAME = "2";
inline constexpr std::string_view REQ_CHANGE_IMAGEID = "3";
// This request and REQ_RESET_SKILL ("6") are separate from the REQ_LORD_SKILL_ group, which has
// its own reset under "21".
inline constexpr std::string_view REQ_SET_SKILL = "4";
inline constexpr std::string_view REQ_NICKNAMELEGALITY = "5";
inline constexpr std::string_view REQ_RESET_SKILL = "6";
inline constexpr std::string_view REQ_LORD_INFO_UID = "7";
inline constexpr std::string_view REQ_SPARK_INITIATIVE = "8";
inline constexpr std::string_view REQ_LORD_VALUE_UID = "9";
inline constexpr std::string_view REQ_LORD_BATTLE_INFO = "10";
inline constexpr std::string_view REQ_SEARCH_LORD_IN_KINGDOM = "11";
inline constexpr std::string_view REQ_SEARCH_LORD_ALL_WORLD = "12";
inline constexpr std::string_view REQ_CHECK_USER_AGREEMENT = "14";
inline constexpr std::string_view REQ_GET_BIND_ACCOUNT_REWARD = "15";
inline constexpr std::string_view REQ_SNEAK_INTO = "16";
// Not the same request as REQ_LORD_SKILL_SWITCH ("23"), despite the similar name.
inline constexpr std::string_view REQ_SWITCH_SKILL_SET = "18";
inline constexpr std::string_view REQ_SET_UPGRADE_POP_LV = "19";
inline constexpr std::string_view REQ_LORD_SKILL_UPGRADE = "20";
inline constexpr std::string_view REQ_LORD_SKILL_RESET = "21";
inline constexpr std::string_view REQ_LORD_SKILL_USE = "22";
inline constexpr std::string_view REQ_LORD_SKILL_SWITCH = "23";
inline constexpr std::string_view REQ_LORD_SKILL_SET_TITLE = "24";
inline constexpr std::string_view REQ_CHANGE_SYS_AVATAR = "25";
inline constexpr std::string_view REQ_CHANGE_SIGNATURE = "26";
inline constexpr std::string_view REQ_CHANGE_SIGNATURE_VIEW = "27";
inline constexpr std::string_view REQ_LORD_POWER_RANK = "28";
inline constexpr std::string_view REQ_SELECT_SEX = "29";
inline constexpr std::string_view REQ_EXCHANGE_SPAR_TO_GOLD = "30";
inline constexpr std::string_view REQ_REPORT_SIGN = "31";
inline constexpr std::string_view REQ_REPORT_NAME = "32";
// Belongs by name to the REQ_LORD_SKILL_ group from "20" to "24", but its id stands apart, so that
// group can't be recognised by a range of ids.
inline constexpr std::string_view REQ_LORD_SKILL_QUICK_UNLOCK = "33";
inline constexpr std::string_view REQ_GET_CAPTAIN_WAR_PLUS = "34";
inline constexpr std::string_view REQ_SEAL_ACCOUNT_LIST = "35";

// The module has requests to load, speed up and cancel queues, but none to start one.
inline constexpr std::string_view CMD_QUEUE_MODULE = "1003";
inline constexpr std::string_view REQ_INIT_QUEUEDATA = "1";
inline constexpr std::string_view REQ_SPEED_UP_QUEUE = "2";
inline constexpr std::string_view REQ_CANCEL_QUEUE = "3";

inline constexpr std::string_view CMD_BACKPACK_MODULE = "1004";
inline constexpr std::string_view REQ_INIT_BACKPACKDATA = "1";
inline constexpr std::string_view REQ_USE_ITEM = "2";
// Merging has two requests, this one and REQ_MERGE_ITEM_AS_POSSIBLE, and using items has several.
// The id chosen, not a parameter alone, tells the server which variant is wanted.
inline constexpr std::string_view REQ_MERGE_ITEM = "3";
inline constexpr std::string_view REQ_MERGE_ITEM_AS_POSSIBLE = "4";
inline constexpr std::string_view REQ_USE_APPEARANCE_ITEM = "5";
inline constexpr std::string_view REQ_USE_SURPRISE_GIFT_ITEM = "6";
inline constexpr std::string_view REQ_USE_ALL_SAFE_RES = "7";

inline constexpr std::string_view CMD_ARMY_MODULE = "1005";
inline constexpr std::string_view REQ_INIT_ARMYDATA = "1";
inline constexpr std::string_view REQ_TRAIN_ARMY = "2";
inline constexpr std::string_view REQ_FIRE_ARMY = "3";
inline constexpr std::string_view REQ_CURE_WOUNDED_ARMY = "4";
inline constexpr std::string_view REQ_GET_ARMY = "5";
inline constexpr std::string_view REQ_SET_COMPILE = "6";
inline constexpr std::string_view REQ_GET_COMPILE = "7";
inline constexpr std::string_view REQ_SET_COMPILENAME = "8";
// The id "9" has no constant in this module. Duel line-ups have their own pair of requests, "10"
// to set and "11" to get, beside "6" and "7" for the ordinary ones.
inline constexpr std::string_view REQ_SET_DUEL_COMPILE = "10";
inline constexpr std::string_view REQ_GET_DUEL_COMPILE = "11";
inline constexpr std::string_view REQ_GET_OTHER_PLAYER_SPECAIL_COWBOY = "12";
}  // namespace gCmd
