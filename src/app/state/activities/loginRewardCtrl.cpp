#include "app/state/activities/loginRewardCtrl.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(loginRewardCtrl);

static const ConfigTable rewards("loginReward");

static const FeatureEntry<ActivityRewards> waiting(
    {gACtivityCenterUIEnum::DAILY_LOGIN, [] {
       return int(module<loginRewardCtrl>().getLoginRewardData()["isReceive"] ==
                  EnumReceive::notReceive);
     }});

Table loginreward::rows() {
  Table days;
  for (int day = 1; rewards.has(day); ++day) days.push(rewards.row(day));
  return days;
}

loginRewardCtrl::loginRewardCtrl() : record_(realm("loginReward")) {
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) {
    announce("MESSAGE_DAILYLOGIN_NOTIFY_DAILYREWARD");
    tellBadge();
  });
}

void loginRewardCtrl::tellBadge() {
  announce("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
           {{"eventID", gACtivityCenterUIEnum::DAILY_LOGIN}});
}

Table loginRewardCtrl::getLoginRewardData() const {
  const bool isReceived =
      receivedAt_ > 0 && serviceFunctions::isSameDayByServerTimeZone(receivedAt_);
  return {{"isReceive", isReceived ? EnumReceive::hadReceive : EnumReceive::notReceive},
          {"sequence", record_["sequence"]}};
}

Request loginRewardCtrl::receiveReward() {
  return putOff("loginRewardCtrl.receiveReward", [this] {
    if (getLoginRewardData()["isReceive"] == EnumReceive::hadReceive)
      return refuse(gErrDef::Err_HAVE_GETRWD);
    receivedAt_ = serviceFunctions::systemTime();
    record_.set("sequence", record_["sequence"].num() + 1);
    playerGoods::gainList(loginreward::rows()[1]["reward"].table());
    answer("MESSAGE_DAILYLOGIN_RECEIVEREWARD_SUCCESS");
    tellBadge();
  });
}
