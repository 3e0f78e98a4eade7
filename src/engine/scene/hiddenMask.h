// What is hidden throughout the scene graph, one bit for each reason. A node whose field `hiddenBy`
// contains one of the set bits is neither drawn nor touched, nor is anything below it.
#pragma once

#include <cstdint>

class Node;

inline std::uint32_t hiddenMask = 0;

// Whether the node is hidden, by the mask or because it isn't visible itself.
bool isHidden(const Node& node);
