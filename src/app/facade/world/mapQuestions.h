// The kingdom's map: whose it is, what it shows, and where an alliance may build.
#pragma once

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/city/cityBase.h"

// ---- the map that is shown
bool VornDIsLookMyKingdom();  // false only while the map shows another one
// On a map of the pyramid war without taking part in it.
bool VornDIsWatchingPyramidBattle();
Value VornDClickFromKingManager();
bool VornDIsWorldMap();
// Whether something meant for views at least that near may show.
bool VornDIsWorldMapLODShow(int showLOD = gWorldLODDef::LOD0);
void VornDRemovePyramidBattleMapView();

// Whether a building of that kind would stand too close to one of the alliance's own.
bool VornDCheckAtkAlliancebuildId(SiteId bid, CityTile pos);
