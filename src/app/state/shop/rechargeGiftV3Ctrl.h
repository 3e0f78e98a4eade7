// The gifts that are on sale for money.
#pragma once

#include "engine/base/value.h"

namespace rechargeGiftV3Ctrl {

bool isGiftExists(const Value& giftId);
bool isAnyGiftIdExists(const Table& giftIds);
// {ID, payType}, a gRechargeActivityBuyType; empty when there is no such gift.
Table getGiftDataById(const Value& giftId);
bool isLadderGift(const Value& giftId);
// Bracket the opening of the store; its duration goes to the log.
void startRecordFuncCall();
void endRecordFuncCall();

}  // namespace rechargeGiftV3Ctrl
