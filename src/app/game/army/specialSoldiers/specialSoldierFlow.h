// Leads through the screens of special soldiers: opens the next on what the player does in one,
// asks for evolutions and skills, and shows what came of it.
#pragma once

#include "app/common/tabMachine/context.h"

// Runs beside the overview. `begun` gets the flow when it has started, `changed` runs after every
// soldier and skill that was won.
Tab specialSoldierFlow(Fn<void(Context& flow)> begun, Fn<void()> changed);
