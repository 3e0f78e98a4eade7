// Who fights for the own alliance in the pyramid war.
#pragma once

#include "engine/base/value.h"

// Who beside the player can sign the alliance up; 0 for nobody.
long long otherOfficer();
void appointToPyramid(long long uid, int slot);  // 0: to none
int pyramidFighters(int slot);                   // how many are appointed to it
// How many could still be appointed, to whichever slot.
int pyramidReserve();
// Whom an officer has taken out of a team of this round.
bool isTakenBack(long long uid);
// Sends the strongest who fight nowhere else, before them those who asked for that slot, and leaves
// enough for the alliance's other teams. Who was taken back comes again only by the player's own
// order. Answers {state, joinNumber} of each, by his id as text.
Table fillPyramidTeam(int slot, bool isOrdered = false);
