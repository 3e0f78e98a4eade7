// Badges of VIP levels, as they stand beside names.
#pragma once

#include "engine/pictures/sprite.h"

// Shows the level's badge on the image, by default a new one, which becomes as large as the badge.
Ref<Image> VornDSetVipImage(int vipLv, Image* vipImage = nullptr);
// The level as a word and digits; the caller places the node.
Ref<Node> VornDSetVipNode(int vipLv, Node* vipNode = nullptr);
