// Military ranks.
#pragma once

namespace gMilitaryRankProperty {
// The values are sparse (1, 3, 43, 44), so use them as keys, not as positions.
inline constexpr int SOLDIER_ATTACK = 1;
inline constexpr int SOLDIER_DEFENSE = 3;
inline constexpr int SOLDIER_HP = 43;
inline constexpr int TRANDFORM_WOUNDED = 44;
}  // namespace gMilitaryRankProperty

// The rows below fill these fields by position. Reordering the fields would still compile but
// would swap the meaning of the numbers.
struct MilitaryRankSkillProperty {
  int SOLDIER_ATTACK;
  int SOLDIER_DEFENSE;
  int SOLDIER_HP;
};
// The rows aren't in numeric order: index 0 starts at 52, index 1 at 46 and index 2 at 49. Look a
// row up by index instead of computing its numbers.
inline constexpr MilitaryRankSkillProperty gMilitaryRankSkillProperty[] = {
    {52, 53, 54}, {46, 47, 48}, {49, 50, 51}};

namespace gMilitaryRankType {
// Ranks start at 1, so an array indexed directly by rank needs 14 entries to reach MARSHAL.
inline constexpr int PRIVATE = 1;
inline constexpr int WARRANT_OFFICER = 2;
inline constexpr int PILOT_OFFICER = 3;
inline constexpr int LIEUTENANT = 4;
inline constexpr int CAPTAIN = 5;
inline constexpr int MAJOR = 6;
inline constexpr int LIEUTENANT_COLONEL = 7;
inline constexpr int COLONEL = 8;
inline constexpr int BRIGADIER = 9;
inline constexpr int MAJOR_GENERAL = 10;
inline constexpr int LIEUTENANT_GENERAL = 11;
inline constexpr int GENERAL = 12;
inline constexpr int MARSHAL = 13;
}  // namespace gMilitaryRankType
