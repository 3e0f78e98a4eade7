// The matches of the alliance league: who meets whom, how the lanes of two alliances fight, and the
// reports.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/contests/leagueDuel.h"

namespace leagueMatches {

// The defenders of that round by the ids of their attackers.
Table arrangement(int round);
// Returns the match in the form that the answer to reqWarReport has.
Table report(int round, AllianceId atkAid, AllianceId defAid);
Table own(int round);  // the match of the player's alliance
int lanesWon(const Table& match, AllianceId aid);
// Return the enemy power that one side of a duel, or an alliance in a match, has destroyed.
double destroyedIn(const LeagueDuel& duel, bool byAttacker);
double destroyedBy(const Table& match, AllianceId aid);
int decidedRounds();  // a battle that is being fought has no result yet

}  // namespace leagueMatches
