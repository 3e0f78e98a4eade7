// The conquest war between two kingdoms.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace gConquestWarState {
inline constexpr int LOCK = 1, WAITING = 2, NOT_MATCH = 3, PREPARE = 4, OPENING = 5, FINISH = 6;
}  // namespace gConquestWarState

// Actions that earn points.
namespace gConquestWarScoreEventTp {
inline constexpr int KILL_ENEMY = 1, COLLECT_RESOURCE = 2, KILL_MONSTER = 3, ATTACK_STRONGHOLD = 4,
                     ATTACK_CASTLE = 5, OCUPPY_CASTLE_WITH_ALLIANCE = 6;
}  // namespace gConquestWarScoreEventTp

namespace gConquestWarMatchState {
inline constexpr int SUCCESS = 1, FAILED = 2;
}  // namespace gConquestWarMatchState

namespace gConquestWarMatchGroup {
inline constexpr int GROUP1 = 1, GROUP2 = 2;
}  // namespace gConquestWarMatchGroup

namespace gConquestWarMatchType {
inline constexpr int AUTO = 1, CONF = 2;
}  // namespace gConquestWarMatchType

namespace gConquestWarKingdomBattleState {
inline constexpr int NOT_BATTLE_IN = 1, BATTLE_IN = 2;
}  // namespace gConquestWarKingdomBattleState

namespace gConquestWarIsFinish {
inline constexpr int NOT_FINISH = 1, FINISH = 2;
}  // namespace gConquestWarIsFinish

namespace gConquestWarResult {
inline constexpr int WIN = 1, LOSE = 2;
}  // namespace gConquestWarResult

namespace gConquestWarStageRewardType {
inline constexpr int PERSON = 1, ALLIANCE = 2;
}  // namespace gConquestWarStageRewardType

// Status of a personal stage reward.
namespace gPersonReceiveStatus {
inline constexpr int NO_RECEIVE = 0, HAVE_RECEIVED = 1;
}  // namespace gPersonReceiveStatus

// Status of an alliance's stage reward.
namespace gAllianceReceiveStatus {
inline constexpr int NO_RECEIVE = 0, CANNOT_RECEIVE = 1, RECEIVE_IN_NOW_ALLIANCE = 2,
                     RECEIVE_IN_BEFORE_ALLIANCE = 3;
}  // namespace gAllianceReceiveStatus

// Limits; times in seconds.
inline constexpr int CONQUESTWAR_LOCK_TIME = 10368000;  // 120 days
inline constexpr int CONQUESTWAR_OPENING_TIME = 86400;  // 1 day
inline constexpr double CONQUESTWAR_HOSTPITAL_MAX_CAPACITY_ADD_VALUE = 0.5;
inline constexpr int CONQUESTWAR_PERSIONAL_SCORE_RANK_START = 0;
inline constexpr int CONQUESTWAR_PERSIONAL_SCORE_RANK_END = 99;
inline constexpr int CONQUESTWAR_WIN_BUFF_LASTTIME = 172800;  // 2 days
inline constexpr double CONQUESTWAR_PALACE_OCCUPIED_KINGDOMSCORE_RATE = 0.3;
inline constexpr int CONQUESTWAR_MATCH_RECORD_MAXCOUNT = 5;

// Keys of the server's queues and store. An id is appended to the last three.
inline constexpr std::string_view CONQUESTWAR_MATCHTIME_KEY = "CONQUESTWAR_MATCHTIME_KEY";
inline constexpr std::string_view CONQUESTWAR_WIN_BUFF_TIMEQUEUE_KEY =
    "CONQUESTWAR_WIN_BUFF_TIMEQUEUE_KEY";
inline constexpr std::string_view CONQUESTWAR_KINGDOM_MAIL_QUEUE_KEY =
    "CONQUESTWAR_KINGDOM_MAIL_QUEUE_KEY";
inline constexpr std::string_view CONQUESTWAR_RESURRECTION_QUEUE_KEY =
    "CONQUESTWAR_RESURRECTION_QUEUE_KEY";
inline constexpr std::string_view REDIS_KEY_CONQUESTWAR_PERSIONAL_SCORE =
    "REDIS_KEY_CONQUESTWAR_PERSIONAL_SCORE";
inline constexpr std::string_view REDIS_KEY_CONQUESTWAR_KINGDOM_SCORE =
    "REDIS_KEY_CONQUESTWAR_KINGDOM_SCORE";
inline constexpr std::string_view REDIS_KEY_CONQUESTWAR_PERSIONAL_RANK_LAST =
    "REDIS_KEY_CONQUESTWAR_PERSIONAL_RANK_LAST";
inline constexpr std::string_view REDIS_KEY_CONQUESTWAR_PERSIONAL_RANK_IN_ALLIANCE =
    "REDIS_KEY_CONQUESTWAR_PERSIONAL_RANK_IN_ALLIANCE_";
inline constexpr std::string_view REDIS_KEY_CONQUESTWAR_PERSIONAL_RANK_IN_ALLIANCE_SET =
    "REDIS_KEY_CONQUESTWAR_PERSIONAL_RANK_IN_ALLIANCE_SET_";
inline constexpr std::string_view REDIS_KEY_CONQUESTWAR_PERSIONAL_RECEIVED_INFO =
    "REDIS_KEY_CONQUESTWAR_PERSIONAL_RECEIVED_INFO_";

// The key of the personal scores in the war between two kingdoms; it is the same for both.
inline std::string getPersionalScoreKey_Redis(int kid, int matchKid) {
  return std::string(REDIS_KEY_CONQUESTWAR_PERSIONAL_SCORE) + "_" +
         std::to_string(std::min(kid, matchKid)) + "_" + std::to_string(std::max(kid, matchKid));
}
