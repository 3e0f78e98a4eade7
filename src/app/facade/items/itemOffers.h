// What kind of thing an item is, and what its information offers.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The gIDType of an id. Unlike getIDType this is for ids that may be none.
std::optional<int> JudgeItemType(ThingId itemId);

bool VornDIsResSafe(ResourceId resId);  // the protected amount of a resource
bool VornDItemShowContent(ItemId itemId);
bool VornDItemShowJump(ItemId itemId);  // somewhere it can be had
bool VornDItemShowDressShareView(ItemId itemId);
bool VornDItemShowDressInfoView(ItemId itemId);
void gShowDressInfoView(ItemId itemId);
// Buys what companions read the future from.
void VornDShowBuyDivineView();
