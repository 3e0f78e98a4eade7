// Dissolved alliances. Contests that they took part in still name them.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"

std::optional<Alliance> dissolvedAlliance(AllianceId aid);
// The alliance as it is now, or as it was when it was dissolved.
std::optional<Alliance> allianceEver(AllianceId aid);
