// Joining an alliance, with the same rules in the list and in a profile.
#pragma once

#include "app/state/others/allianceRecords.h"

// Returns the gAJoinBtnType: join immediately, apply, or withdraw an application.
int allianceJoinKind(const Alliance& alliance);
// Whether the player meets the alliance's requirements. An invitation overrides them.
bool meetsRequirements(const Alliance& alliance);
// Whether the alliance has invited the player, which overrides all requirements.
bool isInvitedTo(const Alliance& alliance);
// Joins the alliance or applies to it, according to `kind`, the gAJoinBtnType that the button
// showed. Tells the player if that isn't possible.
void joinAlliance(const Alliance& alliance, int kind);
