/*
 * Looks up a map tile and pairs its building data with its map object.
 */
#include "app/game/alliance/allianceBuildings/garrisonSamples.h"

#include "app/state/world/kingdomMapCtrl.h"

Args garrisonSample(int x, int y) {
  const auto object = module<realmMap>().at(x, y);
  if (!object) return {};
  return {module<kingdomMapCtrl>().getBuild(*object), object->table};
}
