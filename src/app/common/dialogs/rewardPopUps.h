// Pop-ups that show what the player has just received.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// Flies the items over the screen. `itemList` holds counts by id or, with `isArray`, records
// {id, count, quality}, which may also name them itemID, itemId and num. Nothing for an empty list.
Handle<basePanel> VornDMailGainItems(const Table& itemList, bool isArray = false,
                                     Fn<void()> endCallback = {}, const Value& param = {});
void VornDPopGainItem(ThingId itemID, double count);
// Lists what a gift held: counts by id.
void VornDOpenGiftView(const Table& itemList, const Value& params = {});
// Lists what was in the packs that the player has opened: records {id, count}, or nothing.
void VornDShowPackContents(const Table& items);
// A box of its own for some precious items, when there is one among the records {itemID}.
Handle<basePanel> VornDSpecialItemView(const Table& itemList);
