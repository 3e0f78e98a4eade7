/*
 * Takes the reward from the configuration row that the record's "next" names. The reward is ready
 * as soon as queueCtrl has no time_reward queue.
 */
#include "app/state/activities/timeRewardCtrl.h"

#include "app/constdef/city/queueTypeDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/records.h"
#include "app/state/city/queueCtrl.h"

PLAYER_MODULE(timeRewardCtrl);

static const ConfigTable cargo("timeReward");

Table timeRewardCtrl::getReward() const {
  const Table row = cargo.row(records("timeReward")["next"]);
  return {{"itemID", row["itemID"]}, {"num", row["num"]}};
}

bool timeRewardCtrl::isReady() const {
  return !module<queueCtrl>().queryQueue(gQueueTypeDef::time_reward);
}
