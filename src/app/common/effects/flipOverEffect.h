// Turns a picture of some nodes over like a card, which is a model in space.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/node.h"

struct FlipOverPlace {
  Node* parent = nullptr;
  int localZOrder = 0;
  Point scale = {1, 1};  // the card of our own model is 100 by 100 points
  Point position = {};   // of the card's middle
};
struct FlipOverParams {
  std::string model = "sprite3d/qiandao/qiandao.glb";
};
// The nodes are drawn at their own places in a picture of that size. The card goes once around,
// then it leaves and `cb` is called. A model without an animation stays, and nothing is called.
void VornDShowFlipOverEffect(const std::vector<Ref<Node>>& renderObjects, Size rtSize,
                             const FlipOverPlace& transform, const FlipOverParams& otherParams = {},
                             Fn<void()> cb = {});
