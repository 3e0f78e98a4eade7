// The kingdom's map: whose it is, what it shows, and where an alliance has built or may build.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/city/cityBase.h"

// ---- the map that is shown
bool VornDIsLookMyKingdom();  // false only while the map shows another kingdom
// Whether the player is watching a pyramid war without taking part in it.
bool VornDIsWatchingPyramidBattle();
Value VornDClickFromKingManager();
bool VornDIsWorldMap();
// Whether the map is close enough to show things of that level of detail.
bool VornDIsWorldMapLODShow(int showLOD = gWorldLODDef::LOD0);
void VornDRemovePyramidBattleMapView();

// The tile of the alliance's main building; nothing before it has been placed.
std::optional<CityTile> VornDhaveAllianceMainBuilding();
// Whether a building of that kind at `pos` would be too close to one of the alliance's own.
bool VornDCheckAtkAlliancebuildId(SiteId bid, CityTile pos);
