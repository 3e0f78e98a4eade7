// The gifts that are on sale for money.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace rechargeGiftV3Ctrl {

bool isGiftExists(PackId giftId);
bool isAnyGiftIdExists(const Table& giftIds);
bool isAnyGiftIdExistsAll(const Table& giftIds);
// {ID, payType, already_buy, buy_limit}; payType is a gRechargeActivityBuyType, and there is no
// limit without one. Empty when there is no such gift.
Table getGiftDataById(PackId giftId);
bool isLadderGift(PackId giftId);
bool isLuckyGift(PackId rid);
bool isSparGift(PackId rid);      // paid in gems
double getSparPrice(PackId rid);  // in gems
Value getGiftPrice(PackId rid);   // in dollars; nothing when there is no such gift

// What the player chose to be in a gift, id, count, …; kept for this run.
Table getSelfChooseGiftCache(PackId rid);
void setSelfChooseGiftCacheWithTable(PackId rid, const Table& choice);

// Bracket the opening of the store; its duration goes to the log.
void startRecordFuncCall();
void endRecordFuncCall();

}  // namespace rechargeGiftV3Ctrl
