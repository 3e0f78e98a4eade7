// Tips about heroes, for buttons.
#pragma once

#include "app/common/panels/basePanel.h"

// Creates a tip above the button. Its text key is in the button's `titleDes` field. The caller adds
// the tip to the scene.
Handle<basePanel> VornDCreateHeroTitieTip(Node& button, double x, double y);
