// Turns a picture of some nodes over like a card.
#pragma once

#include <vector>

#include "engine/scene/node.h"

struct FlipOverPlace {
  Node* parent = nullptr;
  int localZOrder = 0;
  Point scale = {1, 1};
  Point position = {};  // of its middle
};
// The nodes are drawn at their own places in a picture of that size. The card goes once around,
// then it leaves and `cb` is called.
void VornDShowFlipOverEffect(const std::vector<Ref<Node>>& renderObjects, Size rtSize,
                             const FlipOverPlace& transform, Fn<void()> cb = {});
