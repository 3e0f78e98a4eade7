// The legend lord: the war for the title, and what its holder may do.
#pragma once

// Kingdoms with this id or a higher one belong to the war.
inline constexpr int LEGENDLORD_KINGDOM_ID_START = 9999;

namespace gLegendOpType {
inline constexpr int OP_REWARD = 1, OP_KINGDOM = 2, OP_WORLD = 3, OP_GIFT = 4, OP_HISTORY = 5,
                     OP_WAR_RANK = 6, OP_MANAGE = 7, OP_ARMY = 8;
}  // namespace gLegendOpType

namespace gLegendOfficialId {
inline constexpr int KING = 1;
}  // namespace gLegendOfficialId

// The scope of a title.
namespace gLegendBuffType {
inline constexpr int KINGDOM = 1, PLAYER = 2;
}  // namespace gLegendBuffType

namespace gLegendOfficialType {
inline constexpr int BAD = 0, GOOD = 1;
}  // namespace gLegendOfficialType
