// When each of the other players was last online.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Marks a player as online, whatever their usual hours. Call when they do something that the player
// sees.
void showUp(PlayerId uid);
