// Quests and tasks with a time limit.
#pragma once

#include <string_view>

#include "app/constdef/city/buildDef.h"

// What a main quest asks for.
namespace gQuestType {
// Zero lies outside the run of quest types, which starts at 25, so it can't be mistaken for a real
// one.
inline constexpr int NONE = 0;
// The types run without a gap from 25 to 42. A table indexed by type must subtract 25 first, which
// makes UNLOCK_BUILDING (42) entry 17.
inline constexpr int BUILD_BUILDING = 25;
inline constexpr int UPGRADE_BUILDING = 26;
inline constexpr int DEFENCE = 27;
inline constexpr int ATTACK_LORD = 28;
inline constexpr int ATTACK_THE_MONSTER = 29;
inline constexpr int ATTACK_MONSTER_NUM = 30;
inline constexpr int UPGRADE_LORD = 31;
inline constexpr int GATHER_THE_RESOURCE = 32;
inline constexpr int RESOURCE_OUTPUT = 33;
inline constexpr int EXPLORE = 34;
inline constexpr int RESEARCH_TECH_NUM = 35;
inline constexpr int TRAIN_THE_SOLDIERS = 36;
inline constexpr int UNLOCK_EMPTY_AREA = 37;
inline constexpr int RESEARCH_THE_TECH = 38;
inline constexpr int EQUIPMENT = 39;
inline constexpr int OPERATION = 40;
inline constexpr int PET_TOTAL_LEVEL = 41;
inline constexpr int UNLOCK_BUILDING = 42;
}  // namespace gQuestType

namespace gQuestKind {
// OPERATION is 3 here but 40 in gQuestType, so a kind and a type can't be compared with each
// other.
inline constexpr int NORMAL = 1, RECOMMENDED = 2, OPERATION = 3, ACTIVITY_WCSJ = 4;
}  // namespace gQuestKind

namespace gQuestStatus {
// COMMIT is just below FINISH, so a test such as status >= COMMIT matches both of them.
inline constexpr int NONE = 0, NOT_BEGIN = 1, PERFORMING = 2, COMMIT = 3, FINISH = 4;
}  // namespace gQuestStatus

namespace gBountyQuestType {
inline constexpr int monster = 1, duel = 2, blackjack = 3, rescue = 4, conquest = 5;
}  // namespace gBountyQuestType

namespace gTimeLimitTaskTargetType {
// EXPLORE is 4 here and 34 in gQuestType: the two lists number the same word on their own.
inline constexpr int GATHER = 1, KILL_NPC_NUM = 2, KILL_NPC_LV = 3, EXPLORE = 4, STATIONED = 5,
                     UPGRADE_CASTLE = 6, UPGRADE_WALL = 7, DUEL = 8;
}  // namespace gTimeLimitTaskTargetType

namespace gTimeLimitTaskConditionType {
// RANGE_TIME is a value of its own, not a set of flags: RANGE | TIME would give 3 | 4 = 7, not 6.
inline constexpr int NUM = 1, LV = 2, RANGE = 3, TIME = 4, BUILDID = 5, RANGE_TIME = 6;
}  // namespace gTimeLimitTaskConditionType

namespace gTimeLimitTaskStatus {
// These numbers don't line up with gQuestStatus: 3 is COMPLETE here but COMMIT there, and 4 is
// SUBMIT here but FINISH there.
inline constexpr int PREAPER = 1, PROCESS = 2, COMPLETE = 3, SUBMIT = 4, OVER = 5;
}  // namespace gTimeLimitTaskStatus

namespace gTaskRewardType {
inline constexpr int CHOICE = 1, DIRECT = 2;
}  // namespace gTaskRewardType

namespace gTimeLimitTaskNotifyType {
// These are texts, so they must be compared with text and not with the numbers 0 to 2.
inline constexpr std::string_view ADD = "0", DEL = "1", CHANGE = "2";
}  // namespace gTimeLimitTaskNotifyType

// Fields of a task record.
namespace gTaskDataKey {
inline constexpr std::string_view taskID = "taskID";
inline constexpr std::string_view toolID = "toolID";
inline constexpr std::string_view curNum = "curNum";
inline constexpr std::string_view taskStatus = "taskStatus";
inline constexpr std::string_view overdueTime = "overdueTime";
inline constexpr std::string_view target = "target";
inline constexpr std::string_view reward = "reward";
}  // namespace gTaskDataKey

// Time limits in seconds.
inline constexpr int gTimeLimitTaskToolTime = 86400;
// 1200 seconds are 20 minutes, so 86400 / 1200 = 72 such spans fit into gTimeLimitTaskToolTime.
inline constexpr int gTimeLimitTaskTaskTime = 1200;
inline constexpr int gTimeLimitTaskRewardTime = 1200;
