// Kings, kingdoms and the battlegrounds that players go to.
#pragma once

// Where the player is: at home, or in one of the wars.
namespace gPlayerBattleGround {
inline constexpr int CUR_KINGDOM = 1, CONQUEST_WAR_ENEMY_KINGDOM = 2, PYRAMID = 3, REMAINS = 4,
                     DREMAINS = 5, DEVIL_VALLEY = 6, CLOUD_PEAK = 7;
}  // namespace gPlayerBattleGround

// Whether the war over a kingdom is on. There is no status until the server has reported one.
namespace gKingdomWarStatusType {
inline constexpr int notInWar = 1, inWar = 2;
}  // namespace gKingdomWarStatusType

namespace gKingStatus {
inline constexpr int none = 0, king = 1;
}  // namespace gKingStatus

// The post of a lord; the other posts come from the configuration.
namespace gKingOfficialType {
inline constexpr int king = 1;
}  // namespace gKingOfficialType
