// Periods of the day.
#pragma once

namespace gDay {
inline constexpr int DAY_DAWN = 1, DAY_TIME = 2, DAY_DUSK = 3, DAY_NIGHT = 4;
}  // namespace gDay
