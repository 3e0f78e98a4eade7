// The rewards for coming back: one for each day, and what the ship or, in the edition `zym`, the
// train brings from time to time.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/realm/shop/orders.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/schedule/activityShowCtrl.h"

namespace {

const ConfigTable cargo("timeReward");

void tellBadge() {
  push("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
       {{"eventID", gACtivityCenterUIEnum::DAILY_LOGIN}});
}

const Rule signIn(loginRewardCtrl::receiveReward, []() -> Answer {
  const Table known = module<loginRewardCtrl>().getLoginRewardData();
  if (known["isReceive"] == EnumReceive::hadReceive) return refusal(gErrDef::Err_HAVE_GETRWD);
  Table record = records("loginReward");
  record.merge(
      {{"receivedAt", serviceFunctions::systemTime()}, {"sequence", known["sequence"].num() + 1}});
  playerGoods::gainList(loginreward::rows()[1]["reward"].table());
  tellBadge();
  return {"MESSAGE_DAILYLOGIN_RECEIVEREWARD_SUCCESS"};
});

const FeatureEntry<Clockwork> days({[](double before, double now) {
  if (serviceFunctions::isSameDayByServerTimeZone(before, now)) return;
  // The editions' days end at different hours, so a game saved in the other edition has the wrong
  // time.
  if (auto time = module<activityShowCtrl>().getTimeInfoByID(gACtivityCenterUIEnum::DAILY_LOGIN))
    time->finishTime(serviceFunctions::getTomorrowZeroHourUTC(now));
  // Rewards that the player has paid for but not collected are sent by mail.
  const ItIsStill then(serviceFunctions::getTomorrowZeroHourUTC(before));
  givePrizes("Daily_Recharge_name_1", prizesOf(orders::takeDayReward()), "daily_sign_title");
  push("MESSAGE_DAILYLOGIN_NOTIFY_DAILYREWARD");
  tellBadge();
}});

const Rule unload(timeRewardCtrl::receiveReward, []() -> Answer {
  if (!module<timeRewardCtrl>().isReady()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const Table reward = module<timeRewardCtrl>().getReward();
  playerGoods::gain(reward["itemID"], reward["num"].num());
  push("MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS",
       {{"items", Table::list({Table{{"id", reward["itemID"]}, {"num", reward["num"]}}})}});
  const int next = records("timeReward")["next"].integer() % cargo.rows().count() + 1;
  records("timeReward").set("next", next);
  queues::start(gQueueTypeDef::time_reward, cargo.value(next, "seconds").num());
  return {"MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK"};
});

}  // namespace
