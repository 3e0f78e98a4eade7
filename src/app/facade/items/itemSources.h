// Where to get items: a panel for each item, the shop in the bag, and offers in the store.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The data for the tip that buys or uses an item, as far as it is known: {iid, gold, limitData,
// count, isBuyOnly, shopID}. Nothing if the player neither has the item nor can buy it, or may not
// use it. For a text, which is a resource's id followed by a type, returns {isSpecial, iid, resId,
// type}.
std::optional<Table> VornDCheckShopItem(const Value& itemID, const Value& isBuyOnly = {});

void VornDShowSourceView(const Value& id, const Value& needCount = {});
void VornDJumpBagShopByItem(ItemId itemid);
void VornDShowSecondQueueView();
void VornDShowWeekCardView();

// Warns the player that a march against other players may cost troops, and calls `backFun` once
// they agree. The player can turn the warning off for the rest of the day.
void VornDShowPvpTipsPanel(Fn<void()> backFun);
