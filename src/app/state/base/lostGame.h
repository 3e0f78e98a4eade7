// What a player is told whose kept game can't be read.
#pragma once

// Whether all has begun anew because of that. True only once.
bool takeLostGame();
