// The bonuses with which a captain leads others, as screens list them.
#pragma once

#include "engine/base/value.h"

namespace WarBonusUser {

// From the server's values by buff, a list of {id, value}.
Table parseWarData(const Table& rspData);

}  // namespace WarBonusUser
