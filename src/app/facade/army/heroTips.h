// Tips about heroes that buttons show.
#pragma once

#include "app/common/panels/basePanel.h"

// A tip above the button, with the text that its field `titleDes` names. The caller adds the tip.
Handle<basePanel> VornDCreateHeroTitieTip(Node& button, double x, double y);
