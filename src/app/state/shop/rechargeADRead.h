// Which screens carry an advert.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace rechargeADRead {

// {ADType, menuID}. ADType is false if the screen has no advert bar, 1 if the bar has yet to be
// placed on the screen, and 2 if it has been placed.
Table isADOpen(std::string_view screenName);

}  // namespace rechargeADRead
