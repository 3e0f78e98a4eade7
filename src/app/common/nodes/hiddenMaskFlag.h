// What is hidden in the whole scene graph, bit by bit.
#pragma once

#include <cstdint>

namespace gHiddenMaskFlag {
inline constexpr int NIGHT = 1;
inline constexpr int DAY = 2;
void setFlag(std::uint32_t flag);
void resetFlag(std::uint32_t flag);
}  // namespace gHiddenMaskFlag
