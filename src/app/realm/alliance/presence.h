// Players come and go: when each was last online.
#pragma once

#include "engine/base/value.h"

// Who does something that the player sees is online, whatever his hours.
void showUp(const Value& uid);
