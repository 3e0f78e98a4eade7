// What kind of thing an item is, and which details its information offers.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The gIDType of an id, or nothing. Unlike getIDType, this logs nothing if the id is invalid.
std::optional<int> JudgeItemType(ThingId itemId);

bool VornDIsResSafe(ResourceId resId);  // whether it is a protected resource
bool VornDItemShowContent(ItemId itemId);
bool VornDItemShowJump(ItemId itemId);  // whether the player can be led to a source
bool VornDItemShowDressShareView(ItemId itemId);
bool VornDItemShowDressInfoView(ItemId itemId);
void gShowDressInfoView(ItemId itemId);
// Lets the player get coffee, which the companions need to tell fortunes.
void VornDShowBuyDivineView();
