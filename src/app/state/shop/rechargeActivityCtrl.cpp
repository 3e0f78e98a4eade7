/*
 * Answers questions about gifts and about the player's first purchases by combining other modules:
 * the dollar total comes from premiumStoreCtrl, the time of the last purchase from paidOrders, and
 * the claim of the daily reward from the "orders" record.
 */
#include "app/state/shop/rechargeActivityCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/premiumStoreCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"

PLAYER_MODULE(rechargeActivityCtrl);
MODULE_OPERATION(rechargeActivityCtrl, checkExtraTimeValid);
MODULE_OPERATION(rechargeActivityCtrl, getGiftData);
MODULE_OPERATION(rechargeActivityCtrl, getIsAccountFirstRecharge);

namespace {

// A time of 0 means that it never happened, so it must not be taken for a day.
bool isToday(double time) { return time > 0 && serviceFunctions::isSameDayByServerTimeZone(time); }

}  // namespace

Value rechargeActivityCtrl::getGiftData(PackId giftId) const {
  const Table gift = rechargeGiftV3Ctrl::getGiftDataById(giftId);
  return gift.isEmpty() ? Value() : Value(gift);
}

bool rechargeActivityCtrl::checkExtraTimeValid(const Table& gift) const {
  // A gift without extraTime counts as 1 and stays valid; 0 or less means its time is up.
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
  return isToday(records("orders")["dayRewardTime"].num());
}
