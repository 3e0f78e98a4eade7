#include "app/facade/world/writtenPlace.h"

#include <algorithm>

#include "app/constdef/constValue.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/facade/world/navigation.h"
#include "app/state/overall/gametop.h"
#include "app/state/world/worldMapDefine.h"

static bool isOnBattlefield(const Value& place) {
  return worldMapDefine::isInPyramid() &&
         std::max(place["x"].num(), place["y"].num()) <
             gConstValue::MAPCONF.find(gKingdomClassType::pyramid)->rang.maxX;
}

bool gotoWrittenPlace(const Value& place, const Value& kingdom) {
  const bool isHere = kingdom.isNothing() && isOnBattlefield(place);
  return VornDGotoWorldMapPoint(place, true, isHere ? module<gametop>().getMapID() : kingdom);
}
