// A screen that shows what came of using an item.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// For items of that effect. `gained` is the answer's, with what only this screen tells of under
// names of its own; `extra` is what the request sent.
struct UsedItemScreen {
  int effect;  // gItemEffectDef
  void (*open)(const Table& gained, const Value& extra);
};
