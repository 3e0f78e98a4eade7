// The shine of war gems.
#pragma once

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

void VornDAdjustGemScale(Node* node, GemId gemId);
// Shows the gem's frame and shine in the node's children "effect_bottom" and "effect_top".
void VornDWarGemItemEffect(GemId wargemId, Node& node, bool isCircle = false);
