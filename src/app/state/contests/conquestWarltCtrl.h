// The rules of the conquest war: what earns points, and what the points earn.
#pragma once

#include "engine/base/value.h"

namespace conquestWarltCtrl {

// The points for a gConquestWarScoreEventTp: [{condition, score}].
Table getConquestWarScoreConf(int eventType);
Table getConquestWarScoreList();  // points for killing a thousand soldiers, by their level
// The stages of a gConquestWarStageRewardType: [{needscore, reward = id, count, …}].
Table getStageRewardByType(int kind);
Table getConquestWarPersonalReward();  // [{startrank, endrank, reward = [{id, count}]}]
// The kingdom's rewards by the outcome of the war: [{type, reward = id, count, …}].
Table getConquestWarKingdomReward();

}  // namespace conquestWarltCtrl
