/*
 * Names the pyramid war's buildings through `worldMapDefine` and its camps through text keys; each
 * key is checked first, so a camp without a text gives an empty string.
 */
#include "app/state/contests/pyramidBuildingRead.h"

#include "app/common/language/i18n.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/world/worldMapDefine.h"

READER_OPERATION(pyramidBuildingRead, getName);
READER_OPERATION(pyramidBuildingRead, getWarCampName);

std::string pyramidBuildingRead::getName(const Value& subMapType) {
  return worldMapDefine::getPyramidbuildingName(subMapType);
}

std::string pyramidBuildingRead::getWarCampName(const Value& camp) {
  const std::string key = "pyramid_camp_name_" + camp.text();
  return i18n.has(key) ? i18n(key) : "";
}
