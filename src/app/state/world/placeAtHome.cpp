/*
 * Reads the home position from the record "allianceWar" while in the pyramid; elsewhere, or if
 * that is empty, the city's current position serves.
 */
#include "app/state/world/placeAtHome.h"

#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/world/worldMapDefine.h"

CityTile placeAtHome() {
  const Table home = records("allianceWar")["home"].table();
  if (!worldMapDefine::isInPyramid() || home.isEmpty()) return playerCity().getCurCityPos();
  return {home["x"].integer(), home["y"].integer()};
}
