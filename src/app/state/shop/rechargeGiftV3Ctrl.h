// The gifts that are on sale for money.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace rechargeGiftV3Ctrl {

bool isGiftExists(PackId giftId);
bool isAnyGiftIdExists(const Table& giftIds);
bool isAnyGiftIdExistsAll(const Table& giftIds);
// {ID, payType, already_buy, buy_limit}; payType is a gRechargeActivityBuyType. `buy_limit` is
// missing if there is no limit. Empty when there is no such gift.
Table getGiftDataById(PackId giftId);
bool isLadderGift(PackId giftId);
bool isLuckyGift(PackId rid);
bool isSparGift(PackId rid);      // paid in gems
double getSparPrice(PackId rid);  // in gems
Value getGiftPrice(PackId rid);   // in dollars; nothing when there is no such gift

// The contents that the player chose for a gift: id, count, … They are forgotten when the player
// logs out.
Table getSelfChooseGiftCache(PackId rid);
void setSelfChooseGiftCacheWithTable(PackId rid, const Table& choice);

// Called before and after the store opens, to log how long that takes.
void startRecordFuncCall();
void endRecordFuncCall();

}  // namespace rechargeGiftV3Ctrl
