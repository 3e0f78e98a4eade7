// Badges of VIP levels, as they stand beside names.
#pragma once

#include "engine/pictures/sprite.h"

// Shows the level's badge on the image, by default a new one, which becomes as large as the badge.
Ref<Image> VornDSetVipImage(int vipLv, Image* vipImage = nullptr);
// Made of a word and digits; their owner places them.
Ref<Node> VornDSetVipNode(int vipLv, Node* vipNode = nullptr);
