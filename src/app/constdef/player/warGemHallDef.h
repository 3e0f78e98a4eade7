// The small halls of the gem palace.
#pragma once

namespace gWarGemHallSmallType {
inline constexpr int INFANTRYDF = 1;
inline constexpr int INFANTRYAK = 2;
inline constexpr int CAVALRY = 3;
inline constexpr int CAVALRYARROW = 4;
inline constexpr int ARCHER = 5;
inline constexpr int CROSSBOW = 6;
inline constexpr int SIEGEVEHICLES = 7;
inline constexpr int CHARISTS = 8;
inline constexpr int WAR = 9;
}  // namespace gWarGemHallSmallType
