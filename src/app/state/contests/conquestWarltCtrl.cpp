/*
 * Reads the war's points and rewards from the "conquestWar" config table, either a whole list or
 * one entry by its id. Each result is a deep copy, so callers can change it without altering the
 * rules.
 */
#include "app/state/contests/conquestWarltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable rules("conquestWar");

Table copyOf(const char* list) { return rules.row(list).deepCopy(); }

}  // namespace

Table conquestWarltCtrl::getConquestWarScoreConf(int eventType) {
  return rules.row("scores").byId(eventType).table().deepCopy();
}
Table conquestWarltCtrl::getConquestWarScoreList() { return copyOf("levelScores"); }
Table conquestWarltCtrl::getStageRewardByType(int kind) {
  return rules.row("stages").byId(kind).table().deepCopy();
}
Table conquestWarltCtrl::getConquestWarPersonalReward() { return copyOf("personalReward"); }
Table conquestWarltCtrl::getConquestWarKingdomReward() { return copyOf("kingdomReward"); }
