/*
 * Works out from the time of the last claim whether today's login reward is open and how long the
 * row of days is, and feeds the activity centre's count of rewards.
 */
#include "app/state/activities/loginRewardCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/records.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/shop/rechargeActivityCtrl.h"

PLAYER_MODULE(loginRewardCtrl);

static const ConfigTable rewards("loginReward");

// Counts the rewards to claim: today's, and the one for the first purchase of the day.
static const FeatureEntry<ActivityRewards> waiting(
    {gACtivityCenterUIEnum::DAILY_LOGIN, [] {
       const rechargeActivityCtrl& purchases = module<rechargeActivityCtrl>();
       const bool isForToday =
           module<loginRewardCtrl>().getLoginRewardData()["isReceive"] == EnumReceive::notReceive;
       const bool isForPurchase =
           !purchases.getIsDayFirstRecharge() && !purchases.getIsDayFirstRechargeHasBeenClaimed();
       // Gives 0, 1 or 2.
       return int(isForToday) + int(isForPurchase);
     }});

Table loginreward::rows() {
  Table days;
  // Stops at the first missing day, so the table's days must run from 1 without gaps.
  for (int day = 1; rewards.has(day); ++day) days.push(rewards.row(day));
  return days;
}

Table loginRewardCtrl::getLoginRewardData() const {
  const Table record = records("loginReward");
  const double received = record["receivedAt"].num();
  const auto wasReceived = [=](double time) {
    // A time of 0 means that nothing was ever received.
    return received > 0 && serviceFunctions::isSameDayByServerTimeZone(received, time);
  };
  constexpr double kDay = 86400;
  const double now = serviceFunctions::systemTime();
  // After a claim yesterday the reward is open and the sequence stands; after one two days ago the
  // sequence is 0.
  const bool isReceived = wasReceived(now), isInRow = isReceived || wasReceived(now - kDay);
  return {{"isReceive", isReceived ? EnumReceive::hadReceive : EnumReceive::notReceive},
          {"sequence", isInRow ? record["sequence"] : Value(0)}};
}
