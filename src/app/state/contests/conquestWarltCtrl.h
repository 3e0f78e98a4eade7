// The rules of the conquest war: what earns points, and what the points earn.
#pragma once

#include "engine/base/value.h"

namespace conquestWarltCtrl {

// What an event is worth, a gConquestWarScoreEventTp: [{condition, score}].
Table getConquestWarScoreConf(int eventType);
Table getConquestWarScoreList();  // of a thousand soldiers, by their level
// The stages of a gConquestWarStageRewardType: [{needscore, reward = id, count, …}].
Table getStageRewardByType(int kind);
Table getConquestWarPersonalReward();  // [{startrank, endrank, reward = [{id, count}]}]
// The kingdom's rewards, by how the war ended for it: [{type, reward = id, count, …}].
Table getConquestWarKingdomReward();

}  // namespace conquestWarltCtrl
