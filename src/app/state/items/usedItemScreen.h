// A screen that shows the result of using an item.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// The screen for items with a certain effect. `gained` comes from the answer and may have
// additional fields that only this screen shows.
struct UsedItemScreen {
  int effect;  // gItemEffectDef
  void (*open)(const Table& gained);
};

// For screens from which the player uses items: opens the screen that shows the result, if there is
// one. `used` is the message MESSAGE_ITEM_UES_FROM_BAG_BACK.
void showUsedItem(const Table& used);
