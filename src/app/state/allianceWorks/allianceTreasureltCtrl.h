// Names and pictures of the alliance's treasures.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace allianceTreasureltCtrl {

std::string getTreasureName(const Value& teasureID, const Value& quality);
std::string getTreasureBox(const Value& teasureID, const Value& quality);  // the box's frame

}  // namespace allianceTreasureltCtrl
