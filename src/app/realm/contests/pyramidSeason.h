// The parts of the pyramid war's regular season that the championship and the playoffs use.
#pragma once

// Advances the regular season to `now`.
void followRegularSeason(double now);
// Returns when the current season ends, or between two seasons, when the next one ends.
double regularSeasonEnd();
// Returns the first end of a season after `time`, which may be long ago if the player was away.
double regularSeasonEndAfter(double time);
