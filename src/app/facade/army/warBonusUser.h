// The bonuses that a captain gives to an army, as screens list them.
#pragma once

#include "engine/base/value.h"

namespace WarBonusUser {

// Converts the server's values by buff to a list of {id, value}, leaving out zeros.
Table parseWarData(const Table& rspData);

}  // namespace WarBonusUser
