// Levels of the player's buildings, whatever the edition.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The highest of the buildings with that id.
int gGetBuildMaxLv(BuildingId bid);
// The level of the player's building; -1 when he has none.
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
// What is written for a building's level.
ShownLevel VornDGetBuildWarLv(int buildLv);
std::string buildingLevelText(int buildLv);  // "War Lv. 3" or "Level 12"
