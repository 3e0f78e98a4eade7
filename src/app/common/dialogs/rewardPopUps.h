// Pop-ups that show what the player has just received.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// Shows the items flying over the screen. `itemList` holds counts by id or, with `isArray`, records
// {id, count, quality}; itemID or itemId may replace id, and num may replace count. Shows nothing
// for an empty list.
Handle<basePanel> VornDMailGainItems(const Table& itemList, bool isArray = false,
                                     Fn<void()> endCallback = {}, const Value& param = {});
void VornDPopGainItem(ThingId itemID, double count);
// Lists the contents of a gift, given as counts by id.
void VornDOpenGiftView(const Table& itemList, const Value& params = {});
// Lists the contents of the packs that the player has opened, given as records {id, count}. Shows
// nothing for an empty list.
void VornDShowPackContents(const Table& items);
// Opens a special box for certain precious items, if there are any among the records {itemID}.
Handle<basePanel> VornDSpecialItemView(const Table& itemList);
