// What the main scene shows, and how its camera moves.
#pragma once

namespace gSwitchWorldMapTypeDef {
inline constexpr int switchWorldMapType_in = 1, switchWorldMapType_out = 2;
}  // namespace gSwitchWorldMapTypeDef

inline constexpr int VIEW_TYPE_NONE = 0;
inline constexpr int VIEW_TYPE_CITY = 1;
inline constexpr int VIEW_TYPE_MAP = 2;

// Moves of the camera over the city.
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD = 1;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_RECOVER = 2;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP = 3;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND = 4;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_BUILD_NO_HAND = 5;
inline constexpr int MAINCITYVIEW_OFFSET_TYPE_LOCK_AREA = 6;
