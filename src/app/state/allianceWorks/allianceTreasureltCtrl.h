// Names and pictures of the alliance's treasures.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace allianceTreasureltCtrl {

std::string getTreasureName(int teasureID, int quality);
std::string getTreasureBox(int teasureID, int quality);  // a sprite frame

}  // namespace allianceTreasureltCtrl
