// The player's invitations to their rallies, with a wait between two of them.
#pragma once

#include "engine/base/value.h"

namespace rallyInvitations {

// When the player last invited others to that rally, in server time; 0 for never.
double getSelfInviteMassTime(const Value& indexID);
double coolDown();  // seconds between two invitations
// Seconds until the player may invite again; 0 or less when they may.
double remaining(const Value& indexID);
// Opens the list of the members who can be invited.
void openPicker(const Value& indexID);

}  // namespace rallyInvitations
