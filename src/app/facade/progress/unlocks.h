// What the player has unlocked or reached, and what the game therefore offers him.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

bool VornDIsPetBuildingLocked();
bool VornDIsHuntAndXunluoLocked();
bool gCityLayoutUnLocked();  // the layout editor
bool gHeroCanDraw();
bool gIsAllObstacleDemolished();
bool VornDIsAutoUseResource();
bool VornDIsNewWestQuset(int kid);
bool VornDCheckChangeName();  // still has the name that everybody begins with, and may change it
bool VornDRescueTaskQueueExist();
// The heroine who is away on a rescue while such a queue runs.
bool VornDIsHeroine(const Value& heroId);
bool VornDIsClassBPlayerOfABTest();
bool VornDIsBeautyOpenForClassB();
