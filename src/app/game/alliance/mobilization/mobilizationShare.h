// A member's part in the alliance's mobilization.
#pragma once

#include <string>

// The share that `score` has in the score of the player's present alliance: "12.34%".
std::string mobilizationShareText(double score);

// Returns a text that invites a player without points to earn some.
std::string mobilizationInvitation();
