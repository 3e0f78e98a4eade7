// Whether soldiers stand ready in the city, and what keeps them when none does.
#pragma once

#include <string>

bool isAnySoldierHome();
// Tells the player why he can send nobody: they are out, hurt, or there are none.
std::string whyNobodyIsHome();
