// Which troops may be sent away, from the camp or from the hospital.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Whether these troops may be dismissed: only if the player can train troops at least two levels
// higher.
bool canDismiss(ArmyId armyId);
