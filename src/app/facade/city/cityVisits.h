// Visits to the cities of other players, and what the city's view shows now.
#pragma once

#include "engine/base/value.h"

// {kid, uid, otherInfo}: by default the own city, in the kingdom that the map shows. Asks the
// server first; a second request takes the place of one that waits.
void VornDVisitPlayerCity(const Table& data = {});
// {kid, uid, layoutId}: a layout that the player has saved, by default the first.
void VornDViewCityLayout(const Table& data = {});

// The mode of the second edition's city; in the first edition each answer is false.
bool VornDIsNormalCity();
bool VornDIsHomePageCity();
bool VornDIsLayoutViewCity();
bool VornDIsLayoutEditCity();
