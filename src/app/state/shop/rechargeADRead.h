// Which screens carry an advert.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace rechargeADRead {

// {ADType, menuID}: ADType is false for none, 1 for one to be placed, 2 for one that stands there.
Table isADOpen(std::string_view screenName);

}  // namespace rechargeADRead
