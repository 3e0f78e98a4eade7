// What is hidden in the whole scene graph, a bit for each reason. A node that carries one of the
// set bits isn't drawn.
#pragma once

#include <cstdint>

inline std::uint32_t hiddenMask = 0;
