// Bookmarks on the map.
#pragma once

namespace gCollectType {
inline constexpr int favorite = 1;
inline constexpr int friends = 2;
inline constexpr int enemy = 3;
}  // namespace gCollectType

namespace gCollectTempData {}
