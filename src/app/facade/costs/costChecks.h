// Whether the player can pay. The checks answer immediately. Those that guard a purchase also tell
// the player what is missing and where to get it, unless `notShow` is set. None of them sends the
// request for the purchase.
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
// Always false, so goods that cost spar can't be bought.
constexpr bool VornDEnoughSpar(double needSpar, bool notShow = false) { return false; }
bool VornDEnoughItem(ItemId itemId, double needNum);
// Whether the player has `needCurrency` gold for an entry of the shop. Always false if the entry is
// sold in another currency.
bool VornDEnoughCurrencyForBagShop(ShopItemId shopID, double needCurrency, bool notShow = false);
// Whether the limit on war badges lets the player buy that many more. Also true if the limit is
// already used up: this check then doesn't stop the purchase.
bool VornDEnoughWarBadge(int needBadge, ItemId badgeID, bool notShow = false);
// Whether the player can send another march. If not, a box says how to get more marches.
bool VornDEnoughTroops();

void VornDExchangeSparToGold(double num, bool isUseRight = false);
// Despite its name: whether the castle level is high enough for the resource.
bool VornDResIsLock(ResourceId rid);
// Whether an id belongs to an item, not to a resource, a currency or a kind of points.
bool VornDJudgeResOrItem(ThingId qid);

// ---- lists that read id, count, id, count, …; a last id without a count is ignored
Table VornDArrary2Table(std::string_view text);    // [{id, num}] as texts
Table VornDIntArr2Table(const Table& list);        // counts by id
Table VornDIntArr2FormatTable(const Table& list);  // [{id, num}] as numbers
