// What the player has unlocked or reached, and what the game therefore offers them.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

bool VornDIsPetBuildingLocked();
bool VornDIsHuntAndXunluoLocked();
bool gCityLayoutUnLocked();  // whether the layout editor is unlocked
bool gHeroCanDraw();
bool VornDIsHeroRedPointOpenZYM();  // whether badges may point at heroes
bool gIsAllObstacleDemolished();
bool VornDIsAutoUseResource();
bool VornDIsNewWestQuset(int kid);
bool VornDCheckChangeName();  // whether the player still has the initial name and can change it
bool VornDRescueTaskQueueExist();
// Whether this is the heroine, who is away while a rescue queue runs.
bool VornDIsHeroine(const Value& heroId);
bool VornDIsClassBPlayerOfABTest();
bool VornDIsBeautyOpenForClassB();
