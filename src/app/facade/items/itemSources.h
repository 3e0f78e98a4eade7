// Where things come from: the item's own panel, the shop in the bag, and offers of the store.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// What the tip that buys or uses an item needs: {iid, gold, limitData, count, isBuyOnly, shopID},
// as far as it is known. Nothing for what can neither be used nor bought. An id as text stands for
// a resource with a kind behind it: {isSpecial, iid, resId, type}.
std::optional<Table> VornDCheckShopItem(const Value& itemID, const Value& isBuyOnly = {});

void VornDShowSourceView(const Value& id, const Value& needCount = {});
void VornDJumpBagShopByItem(ItemId itemid);
void VornDShowSecondQueueView();
void VornDShowWeekCardView();

// Warns of what a march against other players may cost, once a day if the player wishes so, and
// goes on when he does.
void VornDShowPvpTipsPanel(Fn<void()> backFun);
