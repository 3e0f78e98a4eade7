// Functions for joining an alliance, shared by the list of alliances and the alliances' profiles.
#pragma once

#include "app/state/others/allianceRecords.h"

// Returns the gAJoinBtnType: join immediately, apply, or withdraw an application.
int allianceJoinKind(const Alliance& alliance);
// Whether the player meets the alliance's requirements. An invitation overrides them.
bool meetsRequirements(const Alliance& alliance);
bool isInvitedTo(const Alliance& alliance);
// Joins the alliance or applies to it, according to `kind`, the gAJoinBtnType that the button
// showed. Tells the player if that isn't possible.
void joinAlliance(const Alliance& alliance, int kind);
