// Which wounded troops may be sent away.
#pragma once

#include "engine/base/value.h"

// Whether these wounded may be dismissed: only if the player can train far better soldiers.
bool canDismissWounded(const Value& armyId);
