// The pyramid war between alliances: a regular season, then the championship.
#pragma once

#include <string>
#include <string_view>

namespace gSeasonType {
inline constexpr int NONE = 0, REGULAR_SEASON = 1, POST_SEASON = 2;
}  // namespace gSeasonType

// Whether the war has ever been open on this server.
namespace gPyramidWarOpenState {
inline constexpr int NOT_OPEN = 0, OPEN = 1;
}  // namespace gPyramidWarOpenState

// The phase of the war from the player's point of view. `pyramidBattleMainView` has a page
// for each phase.
enum class PyramidPhase {
  Unknown,
  NotOpen,
  SeasonComing,
  SigningUp,
  SignedUp,
  NotInRound,
  NoOpponent,
  Preparing,
  Fighting,
  Fought,
  SeasonOver,
  InBattle,  // the player is on the battlefield
  NoAlliance,

  // Phases of the post-season, for those who take part in it.
  AreaDraw,
  AreaDrawn,
  BracketDraw,
  BracketDrawn,
  Out,
  Matching,
  BetweenMatches,
  PostSeasonPreparing,
  PostSeasonFighting,
};

// Phases of the older playoffs.
namespace gPlayoffsPhase {
inline constexpr int UNKNOWN = 0, NOT_OPEN = 1, WAITING = 2, KNOCKOUT = 3, SEMIFINALS = 4,
                     FINAL = 5, OVER = 6;
}  // namespace gPlayoffsPhase

namespace gPyramidWarNotifyType {
inline constexpr int WAR_DATA = 1, WAR_PERSONAL_RESULT = 2, WAR_COMPETITION = 3;
}  // namespace gPyramidWarNotifyType

// State of the season. APPLY_ED ("signed up") only exists for alliances; no season is in it.
namespace gRegularSeasonState {
inline constexpr int NOT_OPEN = 1, WAIT_OPEN = 2, APPLY_ING = 3, WAIT_APPLY_NEXT = 4, FINISH = 5,
                     APPLY_ED = -1;
}  // namespace gRegularSeasonState

namespace gRegularSeasonAllianceState {
inline constexpr int NOT_APPLY = 21, APPLY_ED = 22, NOT_MATCH = 23, PREPARE = 24, RUNNING = 25,
                     FINISH = 26;
}  // namespace gRegularSeasonAllianceState

// State of a match slot.
namespace gRegularSeasonTeamState {
inline constexpr int TEAM_NONE = 0, TEAM_PREPARE = 1, TEAM_RUNNING = 2, TEAM_FINISH = 3,
                     TEAM_NOTMATCH = 4;
}  // namespace gRegularSeasonTeamState

namespace gRegularSeasonRankReqType {
inline constexpr int RANGE = 1, SEARCH = 2, SELF_KINGDOM = 3;
}  // namespace gRegularSeasonRankReqType

// The talents of a battlefield, by their positions in pyramidWarltCtrl::getPyramidWarTalentData.
namespace gPyramidTalent {
inline constexpr int CHEERS = 1, MARCH = 2, ATTACK = 3, HEALING = 4, WALLS = 5, BUILDINGS = 6;
}  // namespace gPyramidTalent

// State of a member's appointment to a battle.
namespace gMemberState {
inline constexpr int NO_APPOINT = 1, CANNOT_APPOINT = 2, APPOINT_ED = 3, ENTER_BATTLE = 4,
                     LEAVE_BATTLE = 5, QUIT_ALLIANCE = 6;
}  // namespace gMemberState

// Tabs of the personal rewards; INTERAL_REWARD shows the points of the championship.
namespace gPersonalRewardType {
inline constexpr int WIN = 1, LOSE = 2, NOT_MATCH = 4, INTERAL_REWARD = 5;
}  // namespace gPersonalRewardType

namespace gPostSeasonState {
inline constexpr int NOT_OPEN = 11, WAIT_OPEN = 12, APPLY_ING = 13, WAIT_APPLY_NEXT = 14,
                     FINISH = 15;
}  // namespace gPostSeasonState

namespace gPostSeasonAllianceState {
inline constexpr int NOT_APPLY = 31, APPLY_ED = 32, NOT_MATCH = 33, PREPARE = 34, RUNNING = 35,
                     FINISH = 36;
}  // namespace gPostSeasonAllianceState

namespace gPostSeasonMatchType {
inline constexpr int KNOCKOUT = 1, SEMIFINALS = 2, FINAL = 3;
}  // namespace gPostSeasonMatchType

// Tabs of the alliance rewards.
namespace gPostSeasonAllianceReward {
inline constexpr int ALLIANCE_RANK = 1, ALLIANCE_GIFTBAG = 2;
}  // namespace gPostSeasonAllianceReward

// Stages of the championship.
namespace ePyramidWarState {
inline constexpr int NOT_OPEN = 41, WAIT_OPEN = 42, APPLY_ING = 43, DRAW_LOTS = 44,
                     DOUBLE_LOST = 45, CS_DRAW_LOTS = 46, CHAMPIONSHIP = 47, END = 48;
}  // namespace ePyramidWarState

// State of an alliance in the championship.
namespace ePyramidWarCsAState {
inline constexpr int NOT_OPEN = 50, PREPARE = 51, NOT_MATCH = 52, MATCHING = 53, SHOW_ENEMY = 54,
                     RUNNING = 55, FINISH = 56;
}  // namespace ePyramidWarCsAState

namespace gPostSeasonWatchState {
inline constexpr int CLOSE = 0, OPEN = 1;
}  // namespace gPostSeasonWatchState

// Text key of a stage's name; empty for a stage that shows none.
constexpr std::string_view ePyramidWarStateStageName(int stage) {
  switch (stage) {
    case ePyramidWarState::APPLY_ING:
      return "Seasonfight_btn_06";
    case ePyramidWarState::DRAW_LOTS:
    case ePyramidWarState::DOUBLE_LOST:
      return "Seasonfight_text_22";
    case ePyramidWarState::CS_DRAW_LOTS:
    case ePyramidWarState::CHAMPIONSHIP:
      return "Seasonfight_text_23";
  }
  return {};
}

namespace ePyramidWarMatchType {
inline constexpr int GROUPING = 1, KNOCKOUT = 2;
}  // namespace ePyramidWarMatchType

namespace gPyramidWarGroupTeamClassify {
inline constexpr int NONE = 0, A_GROUP = 1, B_GROUP = 2, C_GROUP = 3, HC_GROUP = 4;
}  // namespace gPyramidWarGroupTeamClassify

namespace gAllianceHororType {
inline constexpr int AHT_ZHANSHEN = 1, AHT_HEIMA = 2, AHT_XINJIN = 3, AHT_RENQI = 4;
}  // namespace gAllianceHororType

// What a building of the battlefield gives its holders.
namespace gAllianceWarBuildingActionType {
inline constexpr int alliancePoints = 1, moveCityTimes = 2, attackAndDefendBonus = 3,
                     treatWoundedSpeed = 4, moveSpeed = 5, npcAttack = 6, batteryAttack = 7;
}  // namespace gAllianceWarBuildingActionType

// Limits; times in seconds.
inline constexpr int PYRAMIDWAR_KINGDOM_ID_START = 10000;
inline constexpr int PYRAMIDWAR_NODE_ID_START = 10000;
inline constexpr int KINGDOM_OPEN_TIME = 7776000;  // 90 days
// Seconds before a player can enter the battlefield again.
inline constexpr int PYRAMIDWAR_ENTER_BATTLEGROUND_CDTIME = 1800;
// Seconds that a member must have been in the alliance before they can be appointed.
inline constexpr int APPOINT_MEM_JOIN_ALLIANCE_TIME_MIN = 120;
inline constexpr int APPOINT_MEM_CITYLV_MIN = 15;  // castle level
inline constexpr int APPOINT_MAX = 20;             // members in one battle
inline constexpr int PYRAMIDWAR_ALLIANCE_BATTLE_TIME = 3600;
inline constexpr int PYRAMIDWAR_PREPARE_NOTICE_TIME = 180;
inline constexpr int PW_REGULAR_SEASON_MATCH_GROUP_NUM = 80;  // alliances in a group
inline constexpr int REGULAR_SEASON_MIN_ROUND = 15;
inline constexpr int REGULAR_SEASON_APPLIING_TIME = 216000;    // 60 hours
inline constexpr int REGULAR_SEASON_WOUNDARMY_MAX = 99999999;  // capacity of the hospital
// The text that players see in place of REGULAR_SEASON_WOUNDARMY_MAX.
inline constexpr std::string_view REGULAR_SEASON_WOUNDARMY_MAX_STR = "99b";
inline constexpr int ALLIANCE_MAX_SIGNUP_COUNT = 3;
inline constexpr int POSTSEASON_TOTAL_ROUND = 5;
inline constexpr int POST_SEASON_APPLIING_TIME = 216000;  // 60 hours
inline constexpr int POST_SEASON_APPLY_TIME_NUMBER = 3;
inline constexpr int POST_SEASON_TOP_ALLIANCE_GIFT_TOTAL_NUM = 20;
inline constexpr int POST_SEASON_NONE_MATCH_ID = 99999999;
inline constexpr int POST_SEASON_TOP_GIFT_TIME_LIMIT = 86400;  // 1 day
inline constexpr int gPyramidWarMaxTeamNum = 128;
inline constexpr int gPyramidWarApplyTime = 604800;  // 7 days
inline constexpr int gPyramidWarMatchArea = 8;
inline constexpr int gPyramidWarMatchTeam = 128;  // teams in the draw
inline constexpr int gPyramidWarTopTeamNum = 16;
inline constexpr int gPyramidWarCsMaxMemberCount = 25;  // members in a team of the championship
// The number of likes that fill a star player's heart.
inline constexpr int gPyramidHororStarPlayerSpotTimes = 30;

// The minimum age of an alliance that signs up, in seconds: 7 days, but none on a beta build.
constexpr int ALLIANCE_CREATETIME_MIN(bool isBeta) { return isBeta ? 0 : 604800; }

// Keys of the server's store.
inline constexpr std::string_view REDISKEY_PW_KINGDOM_ID_DISPATCH =
    "REDISKEY_PW_KINGDOM_ID_DISPATCH";
inline constexpr std::string_view REDISKEY_PW_REGULAR_SEASON_RANK =
    "REDISKEY_PW_REGULAR_SEASON_RANK";
inline constexpr std::string_view REDISKEY_PW_REGULAR_SEASON_APPLY =
    "REDISKEY_PW_REGULAR_SEASON_APPLY";
inline constexpr std::string_view REDISKEY_PW_REGULAR_SEASON_MATCH =
    "REDISKEY_PW_REGULAR_SEASON_MATCH";
inline constexpr std::string_view REDISKEY_PW_REGULAR_SEASON_NEW_KID =
    "REDISKEY_PW_REGULAR_SEASON_NEW_KID";
inline constexpr std::string_view REDISKEY_PW_POST_SEASON_APPLY = "REDISKEY_PW_POST_SEASON_APPLY";
inline constexpr std::string_view REDISKEY_PW_POST_SEASON_MATCH = "REDISKEY_PW_POST_SEASON_MATCH";
inline constexpr std::string_view REDISKEY_PW_POST_SEASON_NEW_KID =
    "REDISKEY_PW_POST_SEASON_NEW_KID";

// The store's key for the sign-up list with this number.
inline std::string getRegularSeasonApplyKey(int number) {
  return std::string(REDISKEY_PW_REGULAR_SEASON_APPLY) + "_" + std::to_string(number);
}

// How many alliances may sign up, by the number of open kingdoms.
constexpr int getRegularSeasonApplyMaxAllianceNum(int openKidNum) {
  return openKidNum * 15 / 4 * 2;
}
