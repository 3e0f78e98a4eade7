// Levels of the player's buildings, whatever the edition.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The level of the highest building with that id.
int gGetBuildMaxLv(BuildingId bid);
// The level of the player's building; -1 if there is none.
int gGetBuildLv(BuildingId bid);

// ---- buildings of which there is one
int gGetCastleLv();
int gGetDepotLv();
int gGetWishingWellLv();
int gGetCollegeLv();
int gGetBlackSmithLv();
int gGetHospitaltLv();
int gGetResurectionHallLv();
int gGetMiracleLv();
int gGetWatchTowerLv();
int gGetHallOfWarLv();
int gGetWallLv();

struct ShownLevel {
  bool isWarLv = false;
  int lv = 0;
};
// A building's level as it is shown.
ShownLevel VornDGetBuildWarLv(int buildLv);
std::string buildingLevelText(int buildLv);  // "War Lv. 3" or "Level 12"
