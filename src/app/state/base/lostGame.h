// What to tell the player when their saved game can't be read, or can no longer be written.
#pragma once

#include "engine/base/fn.h"

// The key of the text to show: the game has started anew, or lasts for this run only. Null if the
// game goes on as usual, or if the key has already been returned.
const char* takeLostGame();

// Called when the game can no longer be saved, for example because the disk is full.
extern Fn<void()> gameUnsaved;
