// The older playoffs, which follow the regular season. Each match has a battlefield of its own.
#pragma once

// Sets when the regular season ends and the next playoffs begin. Playoffs that are already running
// go on.
void awaitSeason(double end);
// Opens the battlefield on which the player's alliance is fighting, and returns its kingdom; 0 if
// there is none.
int openOwnPlayoff();
