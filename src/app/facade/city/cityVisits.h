// Visits to the cities of other players, and the mode of the city's view.
#pragma once

#include "engine/base/value.h"

// Visits the city {kid, uid, otherInfo}, by default the player's own, in the kingdom that the map
// shows. Asks the server first; a new request replaces one that is pending.
void VornDVisitPlayerCity(const Table& data = {});
// Shows the layout {kid, uid, layoutId} that a player has saved, by default the first.
void VornDViewCityLayout(const Table& data = {});

// The mode that the second edition's city is in. In the first edition, all of these return false.
bool VornDIsNormalCity();
bool VornDIsHomePageCity();
bool VornDIsLayoutViewCity();
bool VornDIsLayoutEditCity();
