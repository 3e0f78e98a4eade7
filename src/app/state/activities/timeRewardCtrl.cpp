#include "app/state/activities/timeRewardCtrl.h"

#include "app/constdef/city/queueTypeDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/putOff.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(timeRewardCtrl);

static const ConfigTable cargo("timeReward");

Table timeRewardCtrl::getReward() const {
  const Table row = cargo.row(next_);
  return {{"itemID", row["itemID"]}, {"num", row["num"]}};
}

bool timeRewardCtrl::isReady() const {
  return !module<queueCtrl>().queryQueue(gQueueTypeDef::time_reward);
}

Request timeRewardCtrl::receiveReward() {
  return putOff("timeRewardCtrl.receiveReward", [this] {
    if (!isReady()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    const Table reward = getReward();
    playerGoods::gain(reward["itemID"], reward["num"].num());
    next_ = next_ % cargo.rows().count() + 1;
    module<queueCtrl>().start(gQueueTypeDef::time_reward, cargo.value(next_, "seconds").num());
    answer("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK");
  });
}
