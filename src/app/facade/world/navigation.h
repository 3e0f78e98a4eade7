// Jumps to places on the world map or in the city, and queries about the map. Jumps are sent as
// messages, which the main scene and its views carry out.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/state/city/cityBase.h"
#include "engine/base/value.h"

class View;

struct MapJump {
  Value point = {};  // {x, y}, also as texts; by default the player's own city
  bool isSelected = false;
  // By default the player's kingdom if there is a `point`, or else the kingdom where their city is
  // now.
  Value kingdomID = {};
  // What the player is about to place on the map, such as an alliance's building, and its data.
  int layInstance = worldMapLayInstanceTypeDef::layInstanceNone;
  Value layInstanceData = {};
  bool isSearch = false;
  bool isQuickSelect = false;
  bool doNotJump = false;  // only answers whether the jump would be allowed
  bool inPyramid = false;
  Value toMapScaleData = {};  // {toScale}
};
// Moves to the place on the map. If the player may not leave the kind of map that they are on,
// shows a tip and returns false.
bool VornDGotoWorldMapPoint(const MapJump& jump = {});
inline bool VornDGotoWorldMapPoint(const Value& point, bool isSelected, KingdomId kid = {}) {
  return VornDGotoWorldMapPoint({.point = point, .isSelected = isSelected, .kingdomID = kid});
}
void VornDGotoWorldMoveLine(MarchId moveLineID, bool isHideMenu = false,
                            const Value& queueData = {}, const Value& params = {});

// ---- questions to the world map while it is shown; its objects are nodes or records
Value VornDGetClosestInstanceInWorldMap(const Value& instanceType, bool moveto = false,
                                        bool havePlayer = false, const Value& param = {},
                                        const Value& posTable = {});
Value VornDGetInstanceInWorldMapAtTile(int x, int y);
CityTile VornDGetDisplayCenterWorldMapPoint();  // (0, 0) when the map isn't shown

// ---- the city; `data` is {offsetType, bid, iid, isLockArea, dynamicId, …}
void VornDGotoCityBuild(const Table& data, std::string_view targetView = "mainCityView");
void VornDGotoCityBuildMove(const Table& data = {});
// Whether the player is in the city. False while the city is still being entered.
bool VornDIsInMainCity();
