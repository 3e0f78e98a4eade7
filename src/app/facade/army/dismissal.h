// Which wounded troops may be sent away.
#pragma once

#include "engine/base/value.h"

// Only those well below the best that the player can train.
bool canDismissWounded(const Value& armyId);
