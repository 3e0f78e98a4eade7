// Which troops may be sent away, from the camp or from the hospital.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Whether these troops may be dismissed: only if the player can train far better ones.
bool canDismiss(ArmyId armyId);
