// The points that the alliance's shop accepts.
#pragma once

// Returns the player's honour for gIDDef::ALLIANCE_HONOR, otherwise the alliance's score.
double alliancePoints(int currencyId);
