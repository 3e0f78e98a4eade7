// The configuration of the legendary king: the titles that he gives.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace legendKingRead {

// `kind` is a gLegendBuffType: whether a player bears the title, or a kingdom.
std::string getOfficialName(int kind, const Value& titleID);

}  // namespace legendKingRead
