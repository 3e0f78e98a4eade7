// War gems: their colours, the gem bag's limits, and the kinds of messages about them.
#pragma once

namespace gWarGemColor {
inline constexpr int WHITE = 0;
inline constexpr int RED = 1;
inline constexpr int YELLOW = 2;
inline constexpr int BLUE = 3;
inline constexpr int GREEN = 4;
inline constexpr int PURPLE = 5;
inline constexpr int ORANGE = 6;
}  // namespace gWarGemColor

inline constexpr int WAR_GEM_BAG_CELL_MAX = 500;
inline constexpr int WAR_GEM_BAG_CELL_MAX_SHOW = 64;  // shown even when the bag is empty
inline constexpr int WAR_GEM_BAG_CELL_OVERLAP_MAX = 9999;

namespace gWarGemMsgType {
inline constexpr int ADD_TO_BAG = 1;
inline constexpr int DEL_FROM_BAG = 2;
inline constexpr int ADD_TO_PANEL = 3;
inline constexpr int DEL_FROM_PANEL = 4;
inline constexpr int OPEN_GEM_BOX = 5;
}  // namespace gWarGemMsgType

inline constexpr double SMALLEST_ATTR = 0.00001;
