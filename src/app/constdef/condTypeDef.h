// Conditions under which a menu shows an entry to the player.
#pragma once

// A condition is {condtype, condvalue}. Depending on the type, the value is a castle level, a rank,
// a permission, a player or an alliance.
namespace gCondType {
inline constexpr int castlelv = 1;
inline constexpr int allianceRank = 2;
inline constexpr int allianceRankEqual = 3;
inline constexpr int allianceInShield = 4;
inline constexpr int playerInShiled = 5;
inline constexpr int alliancePermission = 6;
inline constexpr int playerInAllianceShiled = 7;
}  // namespace gCondType
