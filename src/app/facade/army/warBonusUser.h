// The bonuses with which a captain leads others, as screens list them.
#pragma once

#include "engine/base/value.h"

namespace WarBonusUser {

// The bonuses as a list of {id, value}, from the server's values by buff.
Table parseWarData(const Table& rspData);

}  // namespace WarBonusUser
