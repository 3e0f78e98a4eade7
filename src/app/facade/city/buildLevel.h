// Levels of the player's buildings, whatever the edition.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The highest level of the player's buildings with that id.
int gGetBuildMaxLv(BuildingId bid);
// The level of the first building with that id; -1 if the city has none.
int gGetBuildLv(BuildingId bid);

// ---- the level of the first building of a kind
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
ShownLevel VornDGetBuildWarLv(int buildLv);
std::string buildingLevelText(int buildLv);  // "War Lv. 3" or "Level 12"
