// Draws some nodes on a card, which is a 3D model, and turns it over.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/node.h"

struct FlipOverPlace {
  Node* parent = nullptr;
  int localZOrder = 0;
  Point scale = {1, 1};  // the default model's card is 100 by 100 points
  Point position = {};   // centre of the card
};
struct FlipOverParams {
  std::string model = "sprite3d/qiandao/qiandao.glb";
};
// Draws the nodes at their own positions into a picture of size `rtSize`. The card turns once, then
// it is removed and `cb` is called. A model without an animation stays, and `cb` isn't called.
void VornDShowFlipOverEffect(const std::vector<Ref<Node>>& renderObjects, Size rtSize,
                             const FlipOverPlace& transform, const FlipOverParams& otherParams = {},
                             Fn<void()> cb = {});
