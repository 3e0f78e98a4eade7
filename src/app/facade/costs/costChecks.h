// Whether the player can pay. The checks answer at once, and those that guard a purchase also tell
// the player what is missing and lead to where it can be had, unless `notShow` is set. None of them
// sends the request.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

struct OwnedAmount {
  bool isEnough = false;
  double count = 0;
  explicit operator bool() const { return isEnough; }
};
OwnedAmount VornDEnoughRes(ResourceId rid, double needCount);
bool VornDEnoughGold(double needGold, bool notShow = false);
// Spar pays for nothing.
constexpr bool VornDEnoughSpar(double needSpar, bool notShow = false) { return false; }
bool VornDEnoughItem(ItemId itemId, double needNum);
// Whether the player has so much of the currency in which the shop sells that entry.
bool VornDEnoughCurrencyForBagShop(ShopItemId shopID, double needCurrency, bool notShow = false);
// Whether so many badges may still be bought; true also when none is left to buy.
bool VornDEnoughWarBadge(int needBadge, ItemId badgeID, bool notShow = false);
// Whether another march may go out; none does from a battlefield.
bool VornDEnoughTroops();

void VornDExchangeSparToGold(double num, bool isUseRight = false);
// In spite of its name: whether the castle is high enough for the resource.
bool VornDResIsLock(ResourceId rid);
// Whether an id is an item, and no resource, currency or kind of points.
bool VornDJudgeResOrItem(ThingId qid);

// ---- lists that read id, count, id, count, …; a last id without a count doesn't count
Table VornDArrary2Table(std::string_view text);    // [{id, num}] as texts
Table VornDIntArr2Table(const Table& list);        // counts by id
Table VornDIntArr2FormatTable(const Table& list);  // [{id, num}] as numbers
