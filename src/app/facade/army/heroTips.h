#pragma once

#include "app/common/panels/basePanel.h"

// Creates a tip above the button. The button's field `titleDes` holds the key of the text. The
// caller adds the tip to the scene.
Handle<basePanel> VornDCreateHeroTitieTip(Node& button, double x, double y);
