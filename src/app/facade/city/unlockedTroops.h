// Troops that an upgrade of their building unlocks. The second edition tells the player of them
// once.
#pragma once

#include "app/constdef/ids.h"

// Remembers the troops that the upgrade will unlock.
void VornDSetArmyBuildingInQueue(BuildingId bid, int targetLv);
// Shows the remembered troops, if the building has reached their level.
void VornDShowArmyUnlockView(BuildingId bid);
