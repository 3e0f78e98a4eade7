// Leads the player through the screens of special soldiers: opens the screens, requests evolutions
// and skills, and shows the results.
#pragma once

#include "app/common/tabMachine/context.h"

// The flow runs while `specialSoldierView` is open. `begun` gets the flow when it has started;
// `changed` runs after every new soldier and skill.
Tab specialSoldierFlow(Fn<void(Context& flow)> begun, Fn<void()> changed);
