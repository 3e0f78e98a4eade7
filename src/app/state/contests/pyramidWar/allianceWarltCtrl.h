// The configuration of battles between two alliances: the buildings of their battlefield, and the
// rewards.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

namespace allianceWarltCtrl {

struct FieldBuilding : Record {
  RECORD(FieldBuilding)
  FIELD(double, continueOccupyPoints)  // points for the alliance that holds the building
  FIELD(int, actionType)               // gAllianceWarBuildingActionType
  FIELD(double, actionParam)
};
FieldBuilding getAllianceWarBuildingById(SiteId id);

// Reward lists are [{point, reward}]: `point` is the lowest and the highest place or number of
// points for the reward, and `reward` is id, count, id, count, …
inline constexpr double kNoUpperPoint = 999999999;

// The rewards of players; `kind` is a gPersonalRewardType, `season` a gSeasonType.
Table getAlliancewarPersonalReward(int kind, int season);
Table getHegemonyPointRewards();  // rewards for points in the championship
// The rewards of alliances; `type` is a gPostSeasonAllianceReward.
Table getAlliancewarAllianceReward(int type);
// How many gift packs an alliance of that rank may give its members.
int getAlliancewarAllianceRewardSendMax(int rank);

// The reward for that number of points, or an empty list.
Table rewardFor(int kind, int season, double points);

}  // namespace allianceWarltCtrl
