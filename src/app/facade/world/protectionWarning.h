#pragma once

#include "engine/base/fn.h"

// Warns the player that the march ends the protection of their city, and calls `march` if they
// confirm.
void warnOfLostProtection(Fn<void()> march);
