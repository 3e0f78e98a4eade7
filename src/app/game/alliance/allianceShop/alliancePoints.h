// The points that the alliance's shop accepts.
#pragma once

// Honour for gIDDef::ALLIANCE_HONOR, else the alliance's score.
double alliancePoints(int currencyId);
