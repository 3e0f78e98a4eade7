// Which screens carry an advert.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace rechargeADRead {

// {ADType, menuID}: ADType is false without an advert, 1 for one that has yet to be placed, and 2
// for one that is already placed.
Table isADOpen(std::string_view screenName);

}  // namespace rechargeADRead
