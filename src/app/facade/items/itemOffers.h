// What kind of thing an item is, and what its information offers.
#pragma once

#include <optional>

#include "engine/base/value.h"

// The gIDType of an id. Unlike getIDType this is for ids that may be none.
std::optional<int> JudgeItemType(const Value& itemId);

bool VornDIsResSafe(const Value& resId);  // the protected amount of a resource
bool VornDItemShowContent(const Value& itemId);
bool VornDItemShowJump(const Value& itemId);  // somewhere it can be had
bool VornDItemShowDressShareView(const Value& itemId);
bool VornDItemShowDressInfoView(const Value& itemId);
void gShowDressInfoView(const Value& itemId);
// Buys what companions read the future from.
void VornDShowBuyDivineView();
