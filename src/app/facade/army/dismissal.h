// Which troops may be sent away, from the camp or from the hospital.
#pragma once

#include "engine/base/value.h"

// Only those well below the best that the player can train.
bool canDismiss(const Value& armyId);
