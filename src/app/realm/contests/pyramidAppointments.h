// Decides who fights for the player's alliance in the pyramid war.
#pragma once

#include "engine/base/value.h"

// Returns an officer other than the player who can sign the alliance up; 0 if there is none.
long long otherOfficer();
void appointToPyramid(long long uid, int slot);  // slot 0: the member fights in no team
int pyramidFighters(int slot);                   // number of members appointed to the slot
// Returns how many members could still be appointed, to any slot.
int pyramidReserve();
// Whether an officer has taken the member out of a team of this round.
bool isTakenBack(long long uid);
// Appoints members who fight nowhere else: first those who asked for that slot, then the strongest.
// Leaves enough for the alliance's other teams. Members who were taken back are only appointed
// again if the player orders it (`isOrdered`). Returns {state, joinNumber} of each, by their id as
// text.
Table fillPyramidTeam(int slot, bool isOrdered = false);
