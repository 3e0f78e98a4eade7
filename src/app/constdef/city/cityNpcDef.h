// Figures that walk about the city.
#pragma once

namespace gCityNpcId {
// The seven ids fill the top of the six-digit range, 999993 to 999999. There is no room to add
// another above them without going to seven digits.
inline constexpr int SOLDIER_INFANTRY = 999993;
inline constexpr int SOLDIER_CAVALRY = 999994;
inline constexpr int SOLDIER_ARCHER = 999995;
inline constexpr int SOLDIER_CHARISTS = 999996;
inline constexpr int BUILDER1 = 999997;
inline constexpr int BUILDER2 = 999998;
// A third id beside BUILDER1 and BUILDER2, not a group that contains them.
inline constexpr int BUILDER = 999999;
}  // namespace gCityNpcId

namespace gCityNpcGroupType {
inline constexpr int INNER_WALK = 1;
inline constexpr int INNER_BUILDING = 2;
inline constexpr int INNER_MONSTER = 3;
inline constexpr int OUTSIDE_MONSTER = 4;
inline constexpr int DUEL = 5;
inline constexpr int EVENT = 6;
}  // namespace gCityNpcGroupType
