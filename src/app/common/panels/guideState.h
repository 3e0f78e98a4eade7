// The state of the new player's guide.
#pragma once

#include "engine/scene/node.h"

// Hides the node while the main guide runs and the main screen is hidden.
void VornDSetNodeVisibleInGuide(Node& node);
bool VornDIsInGuide();
// The step to which the guide returns; nothing when no guide runs.
Value VornDInGuideReturnStep();
