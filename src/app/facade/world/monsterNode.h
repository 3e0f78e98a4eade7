// The monsters of the world map.
#pragma once

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// A group as its configuration places it. With `needAction` each stands and now and then shows off.
Ref<Node> VornDCreateMonsterNode(ObjId monsterId, double scale = 1, bool isFlipX = false,
                                 bool needAction = false);
