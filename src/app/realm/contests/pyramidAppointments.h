// Who fights for the own alliance in the pyramid war.
#pragma once

#include "engine/base/value.h"

// Who beside the player can sign the alliance up; 0 for nobody.
long long otherOfficer();
void appointToPyramid(long long uid, int slot);  // 0: to none
int pyramidFighters(int slot);                   // how many are appointed to it
// Whom an officer has taken out of a team of this round.
bool isTakenBack(long long uid);
// Sends the strongest who fight nowhere else, before them those who asked for that slot. Who was
// taken back comes again only by the player's own order. Answers {state, joinNumber} of each, by
// his id as text.
Table fillPyramidTeam(int slot, bool isOrdered = false);
