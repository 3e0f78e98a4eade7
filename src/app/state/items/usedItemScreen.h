// A screen that shows the result of using an item.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// For items with that effect. `gained` comes from the answer and may have additional fields that
// only this screen shows. `extra` is what the request sent.
struct UsedItemScreen {
  int effect;  // gItemEffectDef
  void (*open)(const Table& gained, const Value& extra);
};
