// The regular season of the pyramid war, for what follows it.
#pragma once

// When it ends: that which runs, or, between two, the next.
double regularSeasonEnd();
