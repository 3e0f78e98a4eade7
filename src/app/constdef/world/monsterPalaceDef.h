// The monster palace: battles that cost horns.
#pragma once

#include <string_view>

namespace gMonsterpalaceBattletype {
inline constexpr int NORMAL_BATTLE = 1, ELITE_BATTLE = 2;
}  // namespace gMonsterpalaceBattletype

namespace gMonsterpalaceAtkType {
inline constexpr int ATKTYPE_NORMAL = 1, ATKTYPE_CRITICAL = 2;
}  // namespace gMonsterpalaceAtkType

// The ids aren't in ascending order, as 805001 comes before 804901, so a lookup has to compare
// each entry; a binary search could miss one.
inline constexpr int gMonsterpalaceFeather[] = {804601, 804701, 804801, 805001, 804901};  // items

inline constexpr int MONSTERPALACE_HORNID = 502901;  // item
inline constexpr int MONSTERPALACE_NORMAL_MAXHP = 10;
inline constexpr int MONSTERPALACE_ELITE_MAXHP = 10;
inline constexpr int MONSTERPALACE_NORMAL_COSTHORN = 5;
// One elite battle costs as many horns as four normal ones: 20 against 5.
inline constexpr int MONSTERPALACE_ELITE_COSTHORN = 20;
inline constexpr int MONSTERPALACE_ANLAHMIN_RAND = 5;
inline constexpr int MONSTERPALACE_ANLAHMAX_RAND = 10;
inline constexpr int MONSTERPALACE_USERKILL_NORMALMAX = 200;
inline constexpr int MONSTERPALACE_USERKILL_ELITEMAX = 200;
inline constexpr int MONSTERPALACE_NEED_CASTLE_LEV = 6;
inline constexpr int MONSTERPALACE_NORMAL_GETANLAHBLESS = 55;
// Both kinds of battle give 11 per horn, 55 / 5 and 220 / 20, so a change to one cost or gain
// alone makes one kind the better bargain.
inline constexpr int MONSTERPALACE_ELITE_GETANLAHBLESS = 220;
inline constexpr int MONSTERPALACE_NORMAL_SERVER_KILLMAX = 100;
inline constexpr int MONSTERPALACE_ELITE_SERVER_KILLMAX = 100;
inline constexpr int MONSTERPALACE_NORMAL_ANLAH_RATE = 8;
inline constexpr int MONSTERPALACE_ELITE_ANLAH_RATE = 8;
inline constexpr int MONSTERPALACE_ELITE_STATUS_OPEN = 1;
// Closed is 2, not 0, so compare the status with these constants; as a plain condition, both
// states would count as true.
inline constexpr int MONSTERPALACE_ELITE_STATUS_CLOSE = 2;
inline constexpr int MONSTERPALACE_ELITE_BEGIN_WDAY = 2;
inline constexpr int MONSTERPALACE_ELITE_LAST_TIME = 24;
inline constexpr std::string_view MONSTERPALCE_ELITE_QUEUE_KEY = "MONSTERPALCE_ELITE_QUEUE_KEY";
