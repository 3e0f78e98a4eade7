// A member's part in the alliance's mobilization.
#pragma once

#include <string>

// "12.34%" of the alliance's score; all of it while there is none.
std::string mobilizationShareText(double score);
