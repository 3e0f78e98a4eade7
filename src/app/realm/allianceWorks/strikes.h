// Strikes against the alliance's members, and what is dealt back for them.
#pragma once

#include "app/state/others/allianceRecords.h"

namespace strikes {

// An outsider has marched on a member, who lost so much power.
void suffered(const Member& striker, const Member& victim, double lostPower);
// The gold that this damage earns: that of the strike, once all of it is paid back.
double dealtBack(const Member& striker, double hurt);

}  // namespace strikes
