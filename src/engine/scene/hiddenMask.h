// What is hidden in the whole scene graph, a bit for each reason. A node that carries one of the
// set bits, as a number in its field `hiddenBy`, is neither drawn nor touched, with all below it.
#pragma once

#include <cstdint>

class Node;

inline std::uint32_t hiddenMask = 0;

// By the mask, or because the node itself isn't visible.
bool isHidden(const Node& node);
