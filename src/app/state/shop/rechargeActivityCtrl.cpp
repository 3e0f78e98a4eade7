#include "app/state/shop/rechargeActivityCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/premiumStoreCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeltCtrl.h"

PLAYER_MODULE(rechargeActivityCtrl);
MODULE_OPERATION(rechargeActivityCtrl, checkExtraTimeValid);
MODULE_OPERATION(rechargeActivityCtrl, getGiftData);
MODULE_OPERATION(rechargeActivityCtrl, getIsAccountFirstRecharge);

namespace {

bool isToday(double time) { return time > 0 && serviceFunctions::isSameDayByServerTimeZone(time); }

}  // namespace

Value rechargeActivityCtrl::getGiftData(const Value& giftId) const {
  const Table gift = rechargeGiftV3Ctrl::getGiftDataById(giftId);
  return gift.isEmpty() ? Value() : Value(gift);
}

bool rechargeActivityCtrl::checkExtraTimeValid(const Table& gift) const {
  return gift["extraTime"].num(1) > 0;
}

bool rechargeActivityCtrl::isWeekCardOrMonthCardActivityOpened() const { return false; }

bool rechargeActivityCtrl::getIsAccountFirstRecharge() const {
  return module<premiumStoreCtrl>().getDollor() <= 0;
}
bool rechargeActivityCtrl::getIsDayFirstRecharge() const {
  return !isToday(module<paidOrders>().lastBought());
}
bool rechargeActivityCtrl::getIsDayFirstRechargeHasBeenClaimed() const {
  return isToday(claimedTime_);
}

Request rechargeActivityCtrl::getDialyFirstRechargeRewards() {
  return putOff("rechargeActivityCtrl.getDialyFirstRechargeRewards", [this] {
    if (getIsDayFirstRecharge()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (getIsDayFirstRechargeHasBeenClaimed()) return refuse(gErrDef::Err_HAVE_GETRWD);
    claimedTime_ = serviceFunctions::systemTime();
    playerGoods::gainList(rechargeltCtrl::getRechargeDayFirstReward()[1]["award"].table());
    answer("MESSAGE_CLIENT_RECHARGECENTER_DAYFIRST_GET_REWARDS");
  });
}

Request rechargeActivityCtrl::reqRechargeExchangeSparPackagr(const Value& rid,
                                                             const Value& voucherId) {
  return putOff("rechargeActivityCtrl.reqRechargeExchangeSparPackagr", std::tie(rid, voucherId),
                [this](const Value& rid, const Value& voucherId) {
                  const Table bought = module<paidOrders>().exchange(rid, voucherId);
                  bought.has("err") ? refuse(bought["err"].text()) : answer(bought);
                });
}
