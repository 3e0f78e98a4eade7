// Sets and clears the bits that hide nodes in the whole scene graph (engine/scene/hiddenMask.h).
#pragma once

#include <cstdint>

namespace gHiddenMaskFlag {
inline constexpr int NIGHT = 1;
inline constexpr int DAY = 2;
void setFlag(std::uint32_t flag);
void resetFlag(std::uint32_t flag);
}  // namespace gHiddenMaskFlag
