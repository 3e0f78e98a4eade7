/*
 * Replaces just the colours that `itemSingleUse` uses.
 */
#include "app/game/items/bag/itemSingleUse.h"

class zym_itemSingleUse : public itemSingleUse {
 protected:
  Colors colors() const override { return {{255, 234, 0}, {{88, 255, 22}, {255, 25, 25}}}; }
};

VIEW_OVERLAY(itemSingleUse);
