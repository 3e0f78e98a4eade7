// The rules for placing a flag of the alliance.
#pragma once

#include <string>

namespace flagRules {

int count();  // flags that the alliance has
// The text that explains what a flag is, and how much land it claims.
std::string description();
// The text that says why the alliance can't have another flag now; empty if it can.
std::string unlockedObstacle();
// Whether the alliance has a territory to place flags in.
bool hasTerritory();

}  // namespace flagRules
