#include "app/state/items/usedItemScreen.h"

#include "app/state/items/backpackltCtrl.h"

void showUsedItem(const Table& used) {
  for (const UsedItemScreen* screen : FeatureEntry<UsedItemScreen>::all())
    if (screen->effect == backpackltCtrl::getResultType(used["id"]))
      return screen->open(used["items"].table());
}
