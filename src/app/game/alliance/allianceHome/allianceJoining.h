// The ways into an alliance, the same from the list and from a profile.
#pragma once

#include "app/state/others/allianceRecords.h"

// gAJoinBtnType: joining at once, applying, or taking back an application.
int allianceJoinKind(const Alliance& alliance);
// Whether the alliance would have him; an invitation counts more than all it asks for.
bool meetsRequirements(const Alliance& alliance);
// Whether the player was invited, which counts more than all requirements.
bool isInvitedTo(const Alliance& alliance);
// Joins or applies, whichever the button offered: `kind` is what it showed. Where that can't be,
// the player is told why.
void joinAlliance(const Alliance& alliance, int kind);
