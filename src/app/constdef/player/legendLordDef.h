// The legend lord: the war for the title, and what its holder may do.
#pragma once

// The id of the war's kingdom. Higher ids belong to the kingdoms of other wars.
inline constexpr int LEGENDLORD_KINGDOM_ID_START = 9999;

namespace gLegendOpType {
inline constexpr int OP_REWARD = 1, OP_KINGDOM = 2, OP_WORLD = 3, OP_GIFT = 4, OP_HISTORY = 5,
                     OP_WAR_RANK = 6, OP_MANAGE = 7, OP_ARMY = 8;
}  // namespace gLegendOpType

namespace gLegendOfficialId {
inline constexpr int KING = 1;
}  // namespace gLegendOfficialId

// Whether a whole kingdom or a single player bears a title.
namespace gLegendBuffType {
inline constexpr int KINGDOM = 1, PLAYER = 2;
}  // namespace gLegendBuffType

namespace gLegendOfficialType {
inline constexpr int BAD = 0, GOOD = 1;
}  // namespace gLegendOfficialType
