// Leads through the screens of special soldiers: opens the next screen on what the player does in
// one, requests evolutions and skills, and shows the result.
#pragma once

#include "app/common/tabMachine/context.h"

// Runs alongside the overview. `begun` gets the flow when it has started; `changed` runs after
// every new soldier and skill.
Tab specialSoldierFlow(Fn<void(Context& flow)> begun, Fn<void()> changed);
