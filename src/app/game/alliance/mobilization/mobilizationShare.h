// A member's part in the alliance's mobilization.
#pragma once

#include <string>

// "12.34%" of the score of the alliance that he is in now.
std::string mobilizationShareText(double score);

// For whoever has earned no points: invites him to, unless he can't any more or has no part in it.
std::string mobilizationInvitation();
