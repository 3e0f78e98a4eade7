// Dresses: what a player's castle, marches and chat lines look like.
#pragma once

#include <string_view>

namespace gDressVersion {
// Both constants here hold the same text, "1", so the value alone can't tell a caller which of the
// two was meant.
inline constexpr std::string_view NEWEST = "1";
inline constexpr std::string_view PERFORM_BUFF = "1";
}  // namespace gDressVersion

// What a dress is worn on.
namespace gDressType {
// The types are text, so they sort as text: "10" comes before "2". Convert them to numbers first
// wherever numeric order matters.
inline constexpr std::string_view CASTLE = "1";
inline constexpr std::string_view CASTLE_NAMEPLATE = "2";
inline constexpr std::string_view MARCH = "3";
inline constexpr std::string_view CHAT_TEXT_FRAME = "4";
inline constexpr std::string_view CHAT_AVATAR_FRAME = "5";
inline constexpr std::string_view MARCH_ARMY = "6";
inline constexpr std::string_view CHAT_AVATAR_CROWN = "7";
inline constexpr std::string_view TITLE = "8";
inline constexpr std::string_view SCENE = "9";
inline constexpr std::string_view CASTLE_EFFECT = "10";
// The numbering jumps from "10" to "99", so a loop that counts up through the types doesn't reach
// this one.
inline constexpr std::string_view BUILDING = "99";
}  // namespace gDressType

// How a dress is obtained.
namespace gDressObtainType {
inline constexpr int Default = 0;
inline constexpr int Shopping = 1;
inline constexpr int Conditional = 2;
}  // namespace gDressObtainType

namespace gDressLifeType {
// Counting starts at 1, so a zero-initialised life type matches neither value.
inline constexpr int FOREVER = 1;
inline constexpr int TIMING = 2;
}  // namespace gDressLifeType

namespace gDressSubType {
inline constexpr int NONE = 0;
inline constexpr int NEW_KING_RISE = 1;
inline constexpr int KINGDDOM_CASTLE = 2;
inline constexpr int KINGDDOM_NAME = 3;
inline constexpr int KING_MOVING = 4;
inline constexpr int MEDAL_MOVING = 5;
// The chat ranks follow 5 + n, so VIP_CHAT_3 is 8. The head ranks below follow 10 + n, so
// VIP_HEAD_3 is 13. Keep each run of five unbroken if code computes the subtype from a rank.
inline constexpr int VIP_CHAT_1 = 6;
inline constexpr int VIP_CHAT_2 = 7;
inline constexpr int VIP_CHAT_3 = 8;
inline constexpr int VIP_CHAT_4 = 9;
inline constexpr int VIP_CHAT_5 = 10;
inline constexpr int VIP_HEAD_1 = 11;
inline constexpr int VIP_HEAD_2 = 12;
inline constexpr int VIP_HEAD_3 = 13;
inline constexpr int VIP_HEAD_4 = 14;
inline constexpr int VIP_HEAD_5 = 15;
inline constexpr int KINGDOM_CHAT = 16;
inline constexpr int FLOWER_NAME = 17;
// The same pattern with another base, 17 + n: RICH_NAME_4 is 21.
inline constexpr int RICH_NAME_1 = 18;
inline constexpr int RICH_NAME_2 = 19;
inline constexpr int RICH_NAME_3 = 20;
inline constexpr int RICH_NAME_4 = 21;
inline constexpr int RICH_NAME_5 = 22;
inline constexpr int KING_HEAD = 23;
// From here on the values have gaps (23, 43, 55, 66 and so on), so they can't serve as compact
// array indexes.
inline constexpr int Emperor = 43;
inline constexpr int ZhongZhuangZhanLang = 55;
inline constexpr int SNOW_MAN = 66;
inline constexpr int FEITU_WAR = 82;
inline constexpr int Qiangshen = 91;
inline constexpr int Mechanical = 134;
inline constexpr int HaiDao = 152;
}  // namespace gDressSubType

// The march dress of the king.
namespace gDressArmyWalk {
inline constexpr int NONE = 0;
inline constexpr int KING = 80530011;
}  // namespace gDressArmyWalk
