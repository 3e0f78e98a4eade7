// The state of the new player's guide.
#pragma once

#include "engine/scene/node.h"

// Hides the node if the main guide runs and the main screen is hidden.
void VornDSetNodeVisibleInGuide(Node& node);
bool VornDIsInGuide();
// The guide's current step; nothing when no guide runs.
Value VornDInGuideReturnStep();
