#include "app/constdef/guideDef.h"

#include "engine/value.h"

Table& gGuideCsbNodeCache() {
  static Table cache;
  return cache;
}
