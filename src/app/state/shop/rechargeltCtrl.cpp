/*
 * Hands out a deep copy, so callers can't alter the configured reward.
 */
#include "app/state/shop/rechargeltCtrl.h"

#include "app/state/base/configTable.h"

static const ConfigTable rewards("rechargeReward");

Table rechargeltCtrl::getRechargeDayFirstReward() {
  return rewards.rows()["dayFirst"].table().deepCopy();
}
