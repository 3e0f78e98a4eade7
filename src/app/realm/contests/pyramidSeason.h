// The regular season of the pyramid war, for what follows it.
#pragma once

// Its time passes until then.
void followRegularSeason(double now);
// When it ends: that which runs, or, between two, the next.
double regularSeasonEnd();
// The first end of a season after that time, which may lie far behind for who was away.
double regularSeasonEndAfter(double time);
