// The gifts on sale when the castle reaches a new level.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace privilegeGiftRead {

// {castleLv, isSpar 0 or 1, price, originalPrice (gems), price2, originalPrice2 (dollars), gold,
// totalResource, totalSpeed (seconds), discount = [kind, value], rewards = id, count, …,
// alliancegift, vipPoint}; nothing if `rid` is no such gift.
Value getRechargeGiftByID(PackId rid);
Table getGoods(PackId rid);   // all that the gift brings, gold first: id, count, …
Table getAwards(PackId rid);  // `getGoods` without the gold
bool isPrivilegeGiftIdValid(PackId rid, int version);
Table getGiftsOfLevel(int castleLv);  // ids of the gifts

}  // namespace privilegeGiftRead
