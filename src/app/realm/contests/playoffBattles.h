// The older playoffs, which follow the regular season. Each match has a battlefield of its own.
#pragma once

// The regular season ends then; playoffs that run already go on.
void awaitSeason(double end);
// The battlefield on which the own alliance fights now; 0 without one.
int openOwnPlayoff();
