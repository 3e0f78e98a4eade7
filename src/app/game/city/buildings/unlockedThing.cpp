#include "app/game/city/buildings/unlockedThing.h"

#include "app/constdef/city/buildDef.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/collegeDesRead.h"

std::optional<UnlockedThing> unlockedThing(BuildingId bid, const Value& id) {
  switch (bid.integer()) {
    case BUILDID::CASTLE:
      return UnlockedThing{.name = buildDescribeRead::getName(id),
                           .icon = buildDescribeRead::getIcon(id),
                           .des = buildDescribeRead::getDes(id)};
    case BUILDID::COLLEGE:
      return UnlockedThing{.name = collegeDesRead::getName(id),
                           .icon = collegeDesRead::getIcon(id),
                           .des = collegeDesRead::getDes(id)};
    case BUILDID::ELITE_PALACE:
    case BUILDID::STABLES:
    case BUILDID::RANGE:
    case BUILDID::CHARIOT_PLANT:
    case BUILDID::BARRACKS:
    case BUILDID::FORTRESS:
      return UnlockedThing{.name = armyDesRead::getName(id),
                           .icon = armyDesRead::getIcon(id),
                           .des = armyDesRead::getDes(id),
                           .badge = armyDesRead::getLvImg(id)};
  }
  return {};
}
