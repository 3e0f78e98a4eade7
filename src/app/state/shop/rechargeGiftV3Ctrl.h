// The gifts that are on sale for money.
#pragma once

#include "engine/base/value.h"

namespace rechargeGiftV3Ctrl {

bool isGiftExists(const Value& giftId);
bool isAnyGiftIdExists(const Table& giftIds);
// Bracket the opening of the store; its duration goes to the log.
void startRecordFuncCall();
void endRecordFuncCall();

}  // namespace rechargeGiftV3Ctrl
