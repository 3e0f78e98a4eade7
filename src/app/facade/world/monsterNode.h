// The monsters of the world map.
#pragma once

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Creates a group of monsters as configured. With `needAction` they are animated, and show off from
// time to time.
Ref<Node> VornDCreateMonsterNode(ObjId monsterId, double scale = 1, bool isFlipX = false,
                                 bool needAction = false);
