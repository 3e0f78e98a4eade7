// Tips about heroes that buttons show.
#pragma once

#include "app/common/panels/basePanel.h"

// Tells what the button's field `titleDes` names, above its upper edge; the caller adds it.
Handle<basePanel> VornDCreateHeroTitieTip(Node& button, double x, double y);
