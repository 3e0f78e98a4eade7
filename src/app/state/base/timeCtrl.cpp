#include "app/state/base/timeCtrl.h"

#include "engine/system/clock.h"

PLAYER_MODULE(timeCtrl);

// The realm runs on this device, so the two have one clock.
double timeCtrl::getServerTime() const { return deviceSeconds(); }
