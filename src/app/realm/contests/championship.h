// The parts of the pyramid war's post-season that its source files share.
#pragma once

// Advances the post-season to `now`.
void followChampionship(double now);
// Releases the fighters of an alliance whose championship is over, so that they can take part in
// the next round of the regular season. The alliance is shown as finished until that round begins.
void releaseFighters();
// Gives the rewards that the matches and the season have brought by `now`.
void settleChampionship(double now);
// Whether the player's alliance has won its match that began at `begin`. Call when the match is
// over. If the player has left the alliance that took part, the match counts as won.
bool hasWonOwnMatch(double begin);
// Opens the battlefields of the matches that are fought at `now`.
void openMatches(double now);
// Enters the season that has just been decided into the Hall of Fame.
void rememberSeason();
