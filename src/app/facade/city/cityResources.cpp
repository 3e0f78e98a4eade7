/*
 * Finds a resource's safe id by comparing it with each wholeResource.
 */
#include "app/facade/city/cityResources.h"

#include "app/constdef/safeResources.h"

Value VornDConverToSafeId(ResourceId resId) {
  for (int safe = gIDDef::FOOD_SAFE; safe <= gIDDef::MITHRIL_SAFE; ++safe)
    if (resId == wholeResource(safe)) return safe;
  return resId;
}
