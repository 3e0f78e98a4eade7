// Alliances that were dissolved: contests that they took part in still name them.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"

std::optional<Alliance> dissolvedAlliance(AllianceId aid);
// As it is now, or as it was in the end.
std::optional<Alliance> allianceEver(AllianceId aid);
