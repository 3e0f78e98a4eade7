/*
 * Takes the size from the building's configuration for alliance buildings, gardens and mines, and
 * from the object's type otherwise.
 */
#include "app/state/world/mapObjectSize.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

int sizeOf(const MapObject& object) {
  // A missing size counts as 1, and smaller numbers are raised to 1.
  if (object.objType() == mapObjTypeAllianceBuild || object.objType() == mapTypeRoseGarden ||
      object.objType() == mapObjTypeSuperResource)
    return std::max(1, worldMapDefine::getAllianceBuildInfo(object.objId())["size"].integer(1));
  return serviceFunctions::getMapObjSizeByMapType(object.objType());
}
