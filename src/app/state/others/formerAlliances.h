// Alliances that were dissolved: contests that they took part in still name them.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

std::optional<Alliance> dissolvedAlliance(const Value& aid);
// As it is now, or as it was in the end.
std::optional<Alliance> allianceEver(const Value& aid);
