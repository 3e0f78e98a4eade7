// Nodes that look disabled, and lists of nodes shown or hidden together.
#pragma once

#include <string_view>
#include <vector>

#include "engine/pictures/sprite.h"

// How much each channel counts.
struct GrayWeights {
  double uR = 0.2989, uG = 0.587, uB = 0.114;
};

// Pictures turn gray, and so do the colours of all else: a text becomes white again afterwards,
// other nodes take back the colour that they had when they were first grayed.
void VornDSetNodeGray(Node* node, bool isGray, bool isSpecialGray = false,
                      const GrayWeights& specialParam = {});
// Grays the node or gives its colours back; with `cascaded` also all nodes below.
void VornDSetGray(Node* node, bool isGray, bool cascaded = false);
void VornDSetArrayGray(const std::vector<Node*>& nodeArray, bool isGray,
                       bool isSpecialGray = false);
void VornDSetNodeArrayVisible(const std::vector<Node*>& nodeArray, bool isVisible);

// The same for a sprite alone, or for a new one with that picture. The special gray has weights of
// its own.
Ref<Sprite> VornDCreateGraySprite(const Ref<Sprite>& sprite, bool specialGray = false,
                                  const GrayWeights& specialParam = {});
Ref<Sprite> VornDCreateGraySprite(std::string_view fileName, bool specialGray = false,
                                  const GrayWeights& specialParam = {});
Ref<Sprite> VornDNormalSprite(const Ref<Sprite>& sprite);
Ref<Sprite> VornDNormalSprite(std::string_view fileName);

// Calls once, as an action of the node: never when that ends before.
void VornDCallOnNextFrame(Node& target, Fn<void()> func, double delay = 0.0001);
