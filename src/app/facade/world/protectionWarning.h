#pragma once

#include "engine/base/fn.h"

// Asks whether the player wants to march though it ends the protection of his city.
void warnOfLostProtection(Fn<void()> march);
