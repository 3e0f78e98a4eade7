// What placing a flag of the alliance takes.
#pragma once

#include <string>

namespace flagRules {

int count();  // flags that the alliance has
// What a flag is, and how much land it claims.
std::string description();
// Why the alliance can have no further flag now, or nothing.
std::string unlockedObstacle();
// Whether the alliance has a territory to place flags in.
bool hasTerritory();

}  // namespace flagRules
