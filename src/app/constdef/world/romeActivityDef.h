// The Rome activity, in which an alliance is attacked in waves.
#pragma once

#include <optional>
#include <string_view>

namespace gRomeActivityRankType {
inline constexpr int MEMBER_RANK = 1, ALLIANCE_RANK = 2;
}  // namespace gRomeActivityRankType

// The player's participation.
namespace gRomeActivityFlag {
inline constexpr int NO_JOIN = 1, JOIN_ING = 2, JOIN_ED = 3, TO_GET_REWARD = 4;
}  // namespace gRomeActivityFlag

namespace gRomeActivityGiftLevel {
inline constexpr int JUNIOR = 1, MIDDLE = 2, SENIOR = 3, SUPPER = 4, PERFECT = 5;
}  // namespace gRomeActivityGiftLevel

inline constexpr int ROME_ACTIVITY_MAX_LEVEL = 10;
inline constexpr int ROME_ACTIVITY_LORD_FAILED_MAX = 2;
inline constexpr double ROME_ACTIVITY_ARMY_RATE = 0.7;
// The key of the attack queue.
inline constexpr std::string_view ROME_ACTIVITY_ATTACK_KEY = "ROME_ACTIVITY_ATTACK_KEY";

// Numbers from the server's constants; nothing if these are unknown or aren't numbers.
std::optional<double> ROME_ACTIVITY_TIMES_ATKTIME();  // seconds between two attacks
std::optional<double> ROME_ACTIVITY_TOTAL_TIMES();
