// What to tell the player when their saved game can't be read, or can no longer be written.
#pragma once

#include "engine/base/fn.h"

// The key of the text that tells the player that the game has started anew, or that it will be lost
// when the client closes. Null if there is nothing to tell, or if the key has already been
// returned.
const char* takeLostGame();

// Called when the game can no longer be saved, for example because the disk is full.
extern Fn<void()> gameUnsaved;
