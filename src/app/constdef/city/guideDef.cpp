/*
 * Holds the one guide node cache of the program, built on the first call and handed out by
 * reference.
 */
#include "app/constdef/city/guideDef.h"

#include "engine/base/value.h"

Table& gGuideCsbNodeCache() {
  static Table cache;
  return cache;
}
