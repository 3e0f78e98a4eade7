// The post-season of the pyramid war, as its rules share it.
#pragma once

// Its time passes until then.
void followChampionship(double now);
// Whose championship is over is told so until the next round of the regular season begins: its
// fighters can take part in that.
void releaseFighters();
// Gives what the matches and the season have brought until then.
void settleChampionship(double now);
// Whether the own alliance has won its match that began then; it has ended. Without the player it
// wins.
bool hasWonOwnMatch(double begin);
// Opens the battlefields of the matches that are fought then.
void openMatches(double now);
// The Hall of Fame takes in the season that has just been decided.
void rememberSeason();
