// The player and his alliance, as its rules need them.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

Member ownMember();
std::optional<Alliance> ownAlliance();  // nothing without one
bool mayOwn(int permission);            // a gAPermission that the player's rank holds

// Screens read the members again.
void pushMemberUpdate();
