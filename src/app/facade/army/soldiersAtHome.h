// Whether any soldiers are ready in the city, and if not, why.
#pragma once

#include <string>

bool isAnySoldierHome();
// The text that tells the player why no soldiers can be sent: they are away, wounded or being
// healed, or there are none.
std::string whyNobodyIsHome();
