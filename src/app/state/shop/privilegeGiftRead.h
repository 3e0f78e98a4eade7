// The gifts that a castle's new level offers.
#pragma once

#include "engine/base/value.h"

namespace privilegeGiftRead {

// {castleLv, isSpar 0 or 1, price, originalPrice (gems), price2, originalPrice2 (dollars), gold,
// totalResource, totalSpeed (seconds), discount = [kind, value], rewards = id, count, …,
// alliancegift, vipPoint}; nothing for any other id.
Value getRechargeGiftByID(const Value& rid);
Table getGoods(const Value& rid);  // all that it brings: id, count, id, count, …
bool isPrivilegeGiftIdValid(const Value& rid, int version);
Table getGiftsOfLevel(int castleLv);  // their ids

}  // namespace privilegeGiftRead
