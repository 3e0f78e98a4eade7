// Escorting carts, and robbing those of other players.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

// Gives the rules of escorting as compile-time numbers: daily limits, time limits, shares, and the
// codes for invitations, notices and news. Nothing here counts, waits or pays out; code that
// includes the header has to apply the values. The one table, gEscortIntel, is looked up by a
// gEscortIntelChannel value, so the two must be kept in step.
inline constexpr int ESCORT_CITYLEVEL_MIN = 12;  // castle level required
inline constexpr int ESCORT_DAY_MAX = 2;         // escorts a day
inline constexpr int ESCORT_ASSIST_DAY_MAX = 3;  // assists a day
inline constexpr int ESCORT_ROB_DAY_MAX = 4;     // robberies a day
inline constexpr int ESCORT_ALLOW_ROBBED_ONCE_MAX = 3;

// Carts, invitations and robberies; times in seconds.
inline constexpr int ESCORT_CART_REFRESH_FREE_TIMES = 0;
inline constexpr int ESCORT_APPOINT_CART_COST_GOLD = 2500;
inline constexpr int ESCORT_ASSIST_INVITE_MSG_TIMEOUT = 30;
// Counted apart from the 30 seconds of ESCORT_ASSIST_INVITE_MSG_TIMEOUT; a change to one does not
// move the other.
inline constexpr int ESCORT_ASSIST_ACCEPT_WAIT_ESCORT_TIMEOUT = 60;
inline constexpr int ESCORT_INTEL_DATA_SAVE_TO_DB_INTERVAL = 60;
inline constexpr int ESCORT_ROB_RECOMMEND_NUM = 10;
inline constexpr std::string_view ESCORT_ROB_RECOMMEND_ZSET_TMP_MEMBER =
    "ESCORT_ROB_RECOMMEND_ZSET_TMP_MEMBER";
// A fraction, not a percentage: 1000 troops times 0.3 gives 300.
inline constexpr double ESCORT_BEROBBED_RETRUN_TROOP_RATE_MAX = 0.3;
inline constexpr double ESCORT_BEROBBED_REWARD_RATE = 0.25;

namespace gEscortInviteStatus {
inline constexpr int WAIT = 1, ACCEPT = 2, REJECT = 3;
}  // namespace gEscortInviteStatus

namespace gEscortAssistNotifyType {
// Each side of an invitation has its own code for the same kind of event: a timeout is 5 for SEND
// and 6 for RECV.
inline constexpr int INVITE_RECEIVED = 1;
inline constexpr int INVITE_ACCEPTED = 2;
inline constexpr int INVITE_ACCEPTED_AND_SEND_TROOP = 3;
inline constexpr int INVITE_REJECTED = 4;
inline constexpr int INVITE_SEND_TIMEOUT = 5;
inline constexpr int INVITE_RECV_TIMEOUT = 6;
inline constexpr int INVITE_SEND_WAIT_SELF_ESCORT_TIMEOUT = 7;
inline constexpr int INVITE_RECV_WAIT_OTHER_ESCORT_TIMEOUT = 8;
inline constexpr int INVITE_RECV_INVALID_OTHER_ESCORT_ALREADY = 9;
inline constexpr int INVITE_SEND_DEL_FOR_SELF_ESCORT = 10;
inline constexpr int INVITE_RECV_DEL_FOR_SELF_ASSIST = 11;
inline constexpr int INVITE_RECV_REJECT = 12;
inline constexpr int INVITE_SEND_WAIT_SELF_ESCORT_INVALID = 13;
}  // namespace gEscortAssistNotifyType

namespace gEscortAssistTimerType {
inline constexpr int SEND_WAIT = 1, RECV_WAIT = 2, SEND_WAIT_SELF_ESCORT = 3,
                     RECV_WAIT_OTHER_ESCORT = 4;
}  // namespace gEscortAssistTimerType

namespace gEscortNotifyType {
inline constexpr int RESET_CLOSEST_BUILD = 1, RESET_ESCORT_COUNT = 2, RESET_ASSIST_COUNT = 3,
                     RESET_ROB_COUNT = 4;
}  // namespace gEscortNotifyType

// Where news of escorts is shown.
namespace gEscortIntelChannel {
inline constexpr int KINGDOM = 1, ALLIANCE = 2;
}  // namespace gEscortIntelChannel

namespace gEscortIntelType {
inline constexpr int ESCORT_WITH_MAX_LEVEL_CART = 1, OPEN_ALLIANCE_GAIN_PLUS = 2, ESCORT_ROB = 3;
}  // namespace gEscortIntelType

// Rows are filled by position, and the first two fields are both int, so swapped values would
// still compile. The string_views own no text; they must point at storage that outlives the table,
// as string literals do.
struct EscortIntel {
  int MSG_MAX;
  int MSG_TIMEOUT;  // seconds
  std::string_view CHANNEL_PREFIX, TABLE_NAME;
};
// Both channels keep the same limits, 300 messages and 172800 seconds (2 * 86400, so 2 days), but
// differ in prefix and table name. A new channel needs a row of its own here.
inline constexpr auto gEscortIntel = definitionMap<int, EscortIntel>({
    {gEscortIntelChannel::KINGDOM,
     {300, 172800, "ESCORT_INTEL_KINGDOM_CHANNEL", "escort_intel_kingdom"}},
    {gEscortIntelChannel::ALLIANCE,
     {300, 172800, "ESCORT_INTEL_ALLIANCE_CHANNEL", "escort_intel_alliance"}},
});
