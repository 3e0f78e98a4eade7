// Badges of VIP levels, as shown next to names.
#pragma once

#include "engine/pictures/sprite.h"

// Shows the level's badge on `vipImage`, by default a new image, and resizes the image to the
// badge.
Ref<Image> VornDSetVipImage(int vipLv, Image* vipImage = nullptr);
// The level as a word and digits; the caller places the node.
Ref<Node> VornDSetVipNode(int vipLv, Node* vipNode = nullptr);
