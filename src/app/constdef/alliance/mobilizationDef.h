// The alliance mobilisation: statuses, tasks and limits.
#pragma once

namespace gMobilizationActivityStatus {
// Numbering starts at 1, so a field left at 0 matches none of the four phases.
inline constexpr int ACTIVITY_PREPAREING = 1, ACTIVITY_OPEN = 2, ACTIVITY_CALCULATE = 3,
                     ACTIVITY_CLOSE = 4;
}  // namespace gMobilizationActivityStatus

// Whether the player can take part in the running activity and, if not, why not.
namespace gMobilizationAliStatus {
// Every status here is non-zero, this one included, so compare with STATUS_NORMAL; a plain truth
// test would also accept the statuses that bar a player.
inline constexpr int STATUS_NORMAL = 1;
inline constexpr int STATUS_NOT_CASTLE_NOTENOUGH = 2;
inline constexpr int STATUS_ALLIANCE_UNORGANIZED = 3;
inline constexpr int STATUS_NOT_ORIGIN_ALLIANCE = 4;
// Separate from 4: a check for players outside their original alliance has to test both 4 and 5,
// since this one adds that they have no alliance now.
inline constexpr int STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI = 5;
inline constexpr int STATUS_NOT_JOIN_WHEN_START = 6;
inline constexpr int END_ACTIVITY_SETTLEMENT = 7;
}  // namespace gMobilizationAliStatus

// Whether the player's actions count for their current alliance.
namespace gMobiCurAliStatus {
// CUR_ALI_INVALID is 2, not 0, so test for equality with CUR_ALI_ACTIVE.
inline constexpr int CUR_ALI_ACTIVE = 1, CUR_ALI_INVALID = 2;
}  // namespace gMobiCurAliStatus

namespace gMobilizationTaskStatus {
// The missing task has its own number, 6, and 0 is no status at all. COMPLETE and COMPLETE_DONE
// are distinct, so code that looks for finished tasks must decide whether it means 2, 3 or both.
inline constexpr int TASK_STATUS_DOING = 1, TASK_STATUS_COMPLETE = 2, TASK_STATUS_COMPLETE_DONE = 3,
                     TASK_STATUS_TIME_OUT = 4, TASK_STATUS_TASK_ABORT = 5, TASK_STATUS_TASK_NIL = 6;
}  // namespace gMobilizationTaskStatus

// Whether a task belongs to a player or to the alliance.
namespace gMobilizationTaskType {
inline constexpr int USER = 1, ALLIANCE = 2;
}  // namespace gMobilizationTaskType

namespace gMobilizationRankType {
// The order is the reverse of gMobilizationTaskType: ALLIANCE is 1 here but 2 there. Both are
// plain ints, so the compiler won't notice if one is passed for the other.
inline constexpr int ALLIANCE = 1, PLAYER = 2;
}  // namespace gMobilizationRankType

namespace gMobilizationKingStatus {
inline constexpr int KING_JOIN = 1, KING_OFF = 2;
}  // namespace gMobilizationKingStatus

// What can be done with a task.
namespace gMobilizationOperateType {
// These are requests, not results, and their numbers don't line up with gMobilizationTaskStatus:
// OPERATE_ABORT is 2, while an aborted task has status 5.
inline constexpr int OPERATE_ACCEPT = 1, OPERATE_ABORT = 2, OPERATE_COMMIT = 3, OPERATE_DELETE = 4,
                     OPERATE_BUYTIMES = 5;
}  // namespace gMobilizationOperateType

namespace gMobilizationMatchDef {
// MATCH_LEV_MAX is one above MATCH_LEV_4, so a loop that includes it runs five times, not four.
inline constexpr int MATCH_LEV_1 = 1, MATCH_LEV_2 = 2, MATCH_LEV_3 = 3, MATCH_LEV_4 = 4,
                     MATCH_LEV_MAX = 5;
}  // namespace gMobilizationMatchDef

namespace gMobiMissionTypeDef {
// Ids run from 1 to 42 without gaps. The four resources here are 1 to 4, but collecting gold is
// 30, so a range check on 1 to 4 leaves gold out.
inline constexpr int COLLECT_FOOD = 1;
inline constexpr int COLLECT_WOOD = 2;
inline constexpr int COLLECT_IRON = 3;
inline constexpr int COLLECT_MITHRIL = 4;
inline constexpr int ATTACK_MONSTER = 5;
inline constexpr int UPGRADE_BUILD = 6;
inline constexpr int RESEARCH_TECHNOLOGY = 7;
inline constexpr int GIVE_FLOWER = 8;
inline constexpr int FORGING_EQUIP = 9;
inline constexpr int MERGE_MATERIAL = 10;
inline constexpr int CURE_SOLDIER = 11;
inline constexpr int TRAIN_ARMY_INFANTRY = 12;
inline constexpr int TRAIN_ARMY_ARCHER = 13;
inline constexpr int TRAIN_ARMY_CAVALRY = 14;
inline constexpr int TRAIN_ARMY_CHARISTS = 15;
inline constexpr int BUILD_TRAP = 16;
inline constexpr int LOGIN_REWARD = 17;
inline constexpr int ALLIANCE_HELP = 18;
inline constexpr int ARMY_HELP = 19;
inline constexpr int RESOURCE_HELP = 20;
inline constexpr int ALLIANCE_DONATE = 21;
inline constexpr int TIME_REWARD = 22;
inline constexpr int WISH_RESOURCE = 23;
inline constexpr int DISCOUNT_STORE = 24;
inline constexpr int HERO_TRIAL = 25;
inline constexpr int PYRAMID = 26;
inline constexpr int BADGEEXCHANGE = 27;
inline constexpr int FEED_PET = 28;
inline constexpr int COST_GOLD = 29;
inline constexpr int COLLECT_GOLD = 30;
inline constexpr int BUY_GIFT = 31;
inline constexpr int RECHARGE_GOLD = 32;
inline constexpr int RECRUIT_SOLDIERS = 33;
// The three FIGHT kinds have ids of their own beside the plain ones, with no common offset: 6
// becomes 34 and 7 becomes 35, but 33 becomes 36.
inline constexpr int UPGRADE_BUILD_FIGHT = 34;
inline constexpr int RESEARCH_TECHNOLOGY_FIGHT = 35;
inline constexpr int RECRUIT_SOLDIERS_FIGHT = 36;
inline constexpr int ESCORT_TIMES = 37;
inline constexpr int ESCORT_PLUNDER = 38;
inline constexpr int MONSTERPALACE_KILL = 39;
inline constexpr int ACTIVITY_BOX = 40;
inline constexpr int ALLIANCE_DONATE_SCORE = 41;
inline constexpr int RESOURCE_HELP_NUM = 42;
}  // namespace gMobiMissionTypeDef

inline constexpr int MOBILIZATION_CASTLE_NEED = 15;  // castle level
inline constexpr int MOBILIZATION_MIN_MEMBER = 1;
// 75 * 24 * 3600 = 6480000. The value fits an int, but converted to milliseconds it would be
// 6480000000, beyond a 32-bit int, so widen it before multiplying.
inline constexpr int MOBILIZATION_UNLOCK_TIME = 6480000;  // seconds: 75 days
inline constexpr int MOBILIZATION_BUY_COST = 500;
inline constexpr int gMobilizationMissionRegenerate = 180;
