// Who fights for the own alliance in the pyramid war.
#pragma once

#include "engine/base/value.h"

// Whether somebody beside the player can sign the alliance up.
bool hasOtherOfficers();
void appointToPyramid(long long uid, int slot);  // 0: to none
int pyramidFighters(int slot);                   // how many are appointed to it
// Sends the strongest who fight nowhere else, before them those who asked for that slot. Answers
// {state, joinNumber} of each, by his id as text.
Table fillPyramidTeam(int slot);
