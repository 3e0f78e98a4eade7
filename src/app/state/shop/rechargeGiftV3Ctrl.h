// The gifts that are on sale for money.
#pragma once

#include "engine/base/value.h"

namespace rechargeGiftV3Ctrl {

bool isGiftExists(const Value& giftId);
bool isAnyGiftIdExists(const Table& giftIds);
bool isAnyGiftIdExistsAll(const Table& giftIds);
// {ID, payType, already_buy, buy_limit}; payType is a gRechargeActivityBuyType, and there is no
// limit without one. Empty when there is no such gift.
Table getGiftDataById(const Value& giftId);
bool isLadderGift(const Value& giftId);
bool isLuckyGift(const Value& rid);
bool isSparGift(const Value& rid);      // paid in gems
double getSparPrice(const Value& rid);  // in gems
Value getGiftPrice(const Value& rid);   // in dollars; nothing when there is no such gift

// What the player chose to be in a gift, id, count, …; kept for this run.
Table getSelfChooseGiftCache(const Value& rid);
void setSelfChooseGiftCacheWithTable(const Value& rid, const Table& choice);

// Bracket the opening of the store; its duration goes to the log.
void startRecordFuncCall();
void endRecordFuncCall();

}  // namespace rechargeGiftV3Ctrl
