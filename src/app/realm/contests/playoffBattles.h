// The older playoffs, which follow the regular season: when they begin, and their matches, each on
// a battlefield of its own.
#pragma once

// When the regular season ends: that which runs, or, between two, the next.
double regularSeasonEnd();

// The battlefield on which the own alliance fights now; 0 without one.
int openOwnPlayoff();
