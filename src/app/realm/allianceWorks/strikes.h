// Strikes against the alliance's members, and the damage dealt in return.
#pragma once

#include "app/state/others/allianceRecords.h"

namespace strikes {

// Records that an outsider has attacked a member, who lost `lostPower`.
void suffered(const Member& striker, const Member& victim, double lostPower);
// Records damage to a striker. Returns the gold earned: the strike's reward once enough damage has
// been dealt in return, otherwise 0.
double dealtBack(const Member& striker, double hurt);

}  // namespace strikes
