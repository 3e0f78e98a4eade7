// Gifts that are free or cost money or gems, and the rewards for players who buy them.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/shop/rechargeRequests.h"

class rechargeActivityCtrl : public rechargeRequests {
 public:
  // {ID, payType, already_buy, buy_limit} of a gift on sale, else nothing.
  Value getGiftData(PackId giftId) const;
  bool checkExtraTimeValid(const Table& gift) const;  // whether the gift can still be bought
  bool isWeekCardOrMonthCardActivityOpened() const;

  // Whether the player has yet to make their first purchase ever, or of the day.
  bool getIsAccountFirstRecharge() const;
  bool getIsDayFirstRecharge() const;
  bool getIsDayFirstRechargeHasBeenClaimed() const;

  // ---- requests
  // Claims the reward of the day's first purchase. Answered by
  // MESSAGE_CLIENT_RECHARGECENTER_DAYFIRST_GET_REWARDS.
  static constexpr Order<void()> getDialyFirstRechargeRewards{
      "rechargeActivityCtrl.getDialyFirstRechargeRewards"};
  // Buys a gift for gems; a voucher makes it cheaper. The answer is {rid, goods}.
  static constexpr Order<void(PackId rid, ItemId voucherId)> reqRechargeExchangeSparPackagr{
      "rechargeActivityCtrl.reqRechargeExchangeSparPackagr"};
};
