/*
 * Tells whether gifts exist, which means that they have a price above 0, and logs how long the
 * recharge view took. startRecordFuncCall must run before endRecordFuncCall, because they share
 * one start time.
 */
#include "app/state/rechargeGiftV3Ctrl.h"

#include <algorithm>

#include "app/state/rechargeRead.h"
#include "engine/clock.h"
#include "engine/log.h"

namespace {
double openingSince = 0;
}

bool rechargeGiftV3Ctrl::isGiftExists(const Value& giftId) {
  return rechargeRead::getRechargePrice(giftId) > 0;
}

bool rechargeGiftV3Ctrl::isAnyGiftIdExists(const Table& giftIds) {
  // An empty table gives false.
  return std::ranges::any_of(giftIds.values(), isGiftExists);
}

void rechargeGiftV3Ctrl::startRecordFuncCall() { openingSince = steadyTime(); }

void rechargeGiftV3Ctrl::endRecordFuncCall() {
  logNote("recharge view: " + numberText(steadyTime() - openingSince) + " s");
}
