// Players come and go: when each was last online.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Who does something that the player sees is online, whatever his hours.
void showUp(PlayerId uid);
