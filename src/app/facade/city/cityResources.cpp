#include "app/facade/city/cityResources.h"

#include "app/constdef/gameIDDef.h"

Value VornDConverToSafeId(const Value& resId) {
  switch (resId.integer()) {
    case gIDDef::FOOD:
      return gIDDef::FOOD_SAFE;
    case gIDDef::WOOD:
      return gIDDef::WOOD_SAFE;
    case gIDDef::IRON:
      return gIDDef::IRON_SAFE;
    case gIDDef::MITHRIL:
      return gIDDef::MITHRIL_SAFE;
    default:
      return resId;
  }
}
