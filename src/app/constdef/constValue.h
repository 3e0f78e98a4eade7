// Fixed rules of the game that the server shares: refunds, prices in gold, limits. Times are in
// seconds, rates are fractions.
#pragma once

#include <cstdint>
#include <string_view>

#include "app/constdef/definition.h"

namespace gConstValue {

// The maximum comes first. Designated initializers must follow the order of the fields, so the
// constants below write .max before .min, and swapping the fields would stop them from compiling.
struct LengthLimits {
  int max;
  int min;
};

// MAPCONF fills these three pairs by position. All of them are ints, so reordering the members
// would still compile but would put the values into the wrong fields.
struct KingdomMap {
  struct {
    int x, y;
  } division;
  struct {
    int maxX, maxY;
  } rang;  // in tiles
  struct {
    int perX, perY;
  } saveDivision;
};

// The map of each kingdom class.
inline constexpr auto MAPCONF = definitionMap<int, KingdomMap>({
    {1, {{4, 4}, {761, 761}, {10, 10}}},
    {2, {{1, 1}, {150, 150}, {10, 10}}},
    {3, {{1, 1}, {300, 300}, {10, 10}}},
    {4, {{1, 1}, {70, 70}, {10, 10}}},
    {5, {{1, 1}, {60, 60}, {10, 10}}},
    {6, {{1, 1}, {300, 300}, {10, 10}}},
});

// Army, buildings and resources.
inline constexpr int MAX_ARMY = 100000000;
inline constexpr double BUILD_DEMOLISH_TIME_COEFFICIENT = 0.5;
// Seconds for one soldier, so 1000 wounded take 1000 * 0.05 = 50 seconds. The fraction is lost if
// it is stored as an int before multiplying.
inline constexpr double UNIT_ARMY_CURE_TIME = 0.05;
inline constexpr double UNIT_ARMY_CURE_COSTRES = 0.5;
// Half of the cost comes back: 1000 gives 500. An odd cost such as 1001 gives 500.5, so the result
// needs rounding before it is used as a whole amount.
inline constexpr double CANCEL_ARMYTRAIN_BACKRES_RATE = 0.5;
inline constexpr double CANCEL_BUILD_UPGRADE_BACKRES_RATE = 0.5;
inline constexpr double CANCEL_ARMY_CURE_BACKRES_RATE = 0.5;
// The price of a second builder for each period of OPEN_BUILD_CHARGE_QUEUE_TIME.
inline constexpr int OPEN_BUILD_CHARGE_QUEUE_GOLD = 250;
inline constexpr int BUILD_CHARGE_QUEUE_GIFT_ID = 70970;
inline constexpr int OPEN_BUILD_CHARGE_QUEUE_TIME = 172800;  // two days
inline constexpr int INITIATIVE_SKILL_TRAP_ADD_COUNT = 100;
inline constexpr int INITIATIVE_SKILL_RES_ADD_HOURE = 1;
inline constexpr int DEFAULT_EXP_ARMY_COUNT = 1000;
inline constexpr int DEFAULT_EXP_ARMY_QUEUE = 1;
// Fits an int, but a sum over days soon doesn't: five days make 2500000000, above the int limit of
// 2147483647.
inline constexpr int RES_MAX_EVERYDAY = 500000000;
// Needs 64 bits, since 15000000000 is about seven times the largest 32-bit int. Totals compared
// with it must be 64-bit as well, or they overflow before they reach the limit. It equals 30 days
// of RES_MAX_EVERYDAY.
inline constexpr std::int64_t RES_MAX_TOTAL = 15000000000;
inline constexpr int MAX_GOLD_COUNT = 99999999;
inline constexpr int BUILD_FREE_SPEEDUP_TIME = 420;  // seven minutes
inline constexpr int TIME_SYNC_INTERVAL = 60;
inline constexpr int ARMY_COST_FOOD_INTERVAL = 5;
inline constexpr int LORD_RESET_SKILL_POINT = 1000;
inline constexpr int PVE_MAX_TROOP_NUM = 9999999;
inline constexpr int RECHARGE_BUILD_BUFF_ID = 5501;

// Alliance.
inline constexpr int ALLIANCE_CREATE_ALLIANCE_GOLD = 200;
inline constexpr int ALLIANCE_INIT_MEMBER_LIMIT = 50;
inline constexpr int ALLIANCE_APPLY_LIMIT = 200;
inline constexpr int ALLIANCE_INVITE_LIMIT = 200;
inline constexpr int ALLIANCE_NOTICEINVITEGOLD = 200;
inline constexpr int ALLIANCE_LEADER_LOGOUT_DAY_TO_SECOND = 604800;  // seven days
inline constexpr int ALLIANCE_REPLACE_LEADER_GOLD = 1000;
inline constexpr LengthLimits ALLIANCE_MANIFESTO_LENGTH{.max = 200, .min = 1};
inline constexpr LengthLimits ALLIANCE_ANNOUNCEMENT_LENGTH{.max = 200, .min = 1};
inline constexpr LengthLimits ALLIANCE_MESSAGE_LENGTH{.max = 200, .min = 1};
inline constexpr int ALLIANCE_MODIFY_ALLIANCE_FLAG_GOLD = 1000;
inline constexpr int ALLIANCE_MODIFY_ALLIANCE_NAME_GOLD = 500;
inline constexpr int ALLIANCE_MODIFY_ALLIANCE_ABBT_GOLD = 200;
inline constexpr LengthLimits ALLIANCE_NAME_LENGTH{.max = 20, .min = 3};
// Both limits are 3, so an abbreviation has exactly three characters. A check must therefore
// include both ends, or no length would pass.
inline constexpr LengthLimits ALLIANCE_ABBR_LENGTH{.max = 3, .min = 3};
inline constexpr LengthLimits ALLIANCE_RANK_NAME_LENGTH{.max = 10, .min = 3};
inline constexpr int ALLIANCE_LOG_MAX_COUNT = 100;
inline constexpr int ALLIANCE_BATTLE_RECORD_COUNT = 200;
inline constexpr int ALLINCE_MESSAGE_MAX_COUNT = 200;
inline constexpr int ALLIANCE_DONATE_NEE_JOIN_ALLIANCE_TIME = 14400;  // four hours
inline constexpr int ALLIANCE_DONATE_CD_TIME = 14400;                 // four hours
// Twenty of these add up to ALLIANCE_DONATE_CD_TIME: 20 * 720 = 14400. Changing one of the two
// changes how many donations fit.
inline constexpr int ALLIANCE_DONATE_CD_TIME_EVERYTIME = 720;         // twelve minutes
inline constexpr double ALLIANCE_MIDDLE_DONATE_OPEN_RATE = 0.35;
inline constexpr double ALLIANCE_SENIOR_DONATE_OPEN_RATE = 0.1;
inline constexpr int ALLIANCE_ARMY_PEOPLE_COUNT = 5;
inline constexpr int ALLIACNE_MSG_GET_COUNT = 20;
// The same amount as ALLIANCE_MODIFY_ALLIANCE_FLAG_GOLD but a separate constant, so a change to
// one leaves the other as it is.
inline constexpr int ALLIANCE_MODIFY_FLAG_COST_GOLD = 1000;
inline constexpr int ALLIANCE_FIRST_JOIN_SEND_GOLD = 200;
// At 20 records a time, the ALLIANCE_BATTLE_RECORD_COUNT of 200 takes ten fetches.
inline constexpr int ALLIANCE_BATTLE_RECORD_GET_COUNT = 20;
inline constexpr int ALLIANE_STORE_RECORD_MAXSIZE = 20;

// Connection.
inline constexpr int HEARTBEAT_INV = 15;
// A count and not a time: ten intervals of HEARTBEAT_INV make 10 * 15 = 150 seconds. Changing the
// interval also moves this limit.
inline constexpr int HEARTBEAT_TIMEOUT_TIMES = 10;
inline constexpr int GAME_LOGIN_TIME_OUT = 30;
inline constexpr int SWITCH_CHECK_TIME = 2;
// The host that the connection test contacts. Any public host that answers reliably will do.
inline constexpr std::string_view network_test_host = "www.example.com";

}  // namespace gConstValue
