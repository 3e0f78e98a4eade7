#include "app/state/shop/rechargeGiftV3Ctrl.h"

#include <algorithm>

#include "app/constdef/rechargeDef.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/base/log.h"
#include "engine/system/clock.h"

namespace {
double openingSince = 0;
}

bool rechargeGiftV3Ctrl::isGiftExists(const Value& giftId) {
  return rechargeRead::getRechargePrice(giftId) > 0;
}

bool rechargeGiftV3Ctrl::isAnyGiftIdExists(const Table& giftIds) {
  return std::ranges::any_of(giftIds.values(), isGiftExists);
}

Table rechargeGiftV3Ctrl::getGiftDataById(const Value& giftId) {
  if (!isGiftExists(giftId)) return {};
  return {{"ID", giftId.num()}, {"payType", rechargeRead::getPayType(giftId)}};
}

bool rechargeGiftV3Ctrl::isLadderGift(const Value& giftId) {
  return getGiftDataById(giftId)["payType"] == gRechargeActivityBuyType::LADDER;
}

void rechargeGiftV3Ctrl::startRecordFuncCall() { openingSince = steadyTime(); }

void rechargeGiftV3Ctrl::endRecordFuncCall() {
  logNote("recharge view: " + numberText(steadyTime() - openingSince) + " s");
}
