// What a player is told whose kept game can't be read, or written any more.
#pragma once

#include "engine/base/fn.h"

// The key of the text, once: all has begun anew, or lasts for this run only. Null when the game
// goes on.
const char* takeLostGame();

// Hears, once, that what is done from now on can't be kept: the disk may be full.
extern Fn<void()> gameUnsaved;
