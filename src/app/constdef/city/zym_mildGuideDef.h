// Priorities of the second edition's mild guides, which point at things but block nothing.
#pragma once

namespace gMildGuidePriority {
inline constexpr int default_ = 0, harvest = -25, trap = -26, train = -50, finger = -100,
                     backGround = -10000;
}  // namespace gMildGuidePriority
