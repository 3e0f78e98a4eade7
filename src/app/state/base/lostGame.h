// What a player is told whose kept game can't be read.
#pragma once

// The key of the text, once: all has begun anew, or lasts for this run only. Null when the game
// goes on.
const char* takeLostGame();
