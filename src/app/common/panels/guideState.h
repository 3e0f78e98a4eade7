// Questions to the new player's guide, and what it has to do with heroes.
#pragma once

#include "engine/scene/node.h"

// Hides the node while the main guide runs and the main screen is hidden.
void VornDSetNodeVisibleInGuide(Node& node);
bool VornDIsInGuide();
// The step to which the guide goes back; nothing without a guide.
Value VornDInGuideReturnStep();
