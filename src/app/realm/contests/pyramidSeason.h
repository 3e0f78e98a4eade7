// The regular season of the pyramid war, for what follows it.
#pragma once

// Its time passes until then.
void followRegularSeason(double now);
// When it ends: that which runs, or, between two, the next.
double regularSeasonEnd();
