// Nodes that look disabled, and lists of nodes shown or hidden together.
#pragma once

#include <string_view>
#include <vector>

#include "engine/pictures/sprite.h"

// The weight of each colour channel.
struct GrayWeights {
  double uR = 0.2989, uG = 0.587, uB = 0.114;
};

// Grays the node or, with `isGray` false, undoes that. A text then becomes white; other nodes get
// back the colour that they had when they were first grayed.
void VornDSetNodeGray(Node* node, bool isGray, bool isSpecialGray = false,
                      const GrayWeights& specialParam = {});
// Grays the node or restores its colours; with `cascaded` also those of all nodes below it.
void VornDSetGray(Node* node, bool isGray, bool cascaded = false);
void VornDSetArrayGray(const std::vector<Node*>& nodeArray, bool isGray,
                       bool isSpecialGray = false);
void VornDSetNodeArrayVisible(const std::vector<Node*>& nodeArray, bool isVisible);

// Turn a sprite, or a new sprite with that picture, gray or back to its normal colours. The special
// gray uses the weights of `specialParam`.
Ref<Sprite> VornDCreateGraySprite(const Ref<Sprite>& sprite, bool specialGray = false,
                                  const GrayWeights& specialParam = {});
Ref<Sprite> VornDCreateGraySprite(std::string_view fileName, bool specialGray = false,
                                  const GrayWeights& specialParam = {});
Ref<Sprite> VornDNormalSprite(const Ref<Sprite>& sprite);
Ref<Sprite> VornDNormalSprite(std::string_view fileName);

// Calls `func` once after `delay` seconds, unless the node's actions are stopped before that.
void VornDCallOnNextFrame(Node& target, Fn<void()> func, double delay = 0.0001);
