// What a game master's command changes for a player.
#pragma once

#include <string_view>

namespace gCheatTypeDef {
// Each value spells out its constant's own name. Comparing string_views checks every character and
// the case, so "clear_backpack" would not match. When a command is renamed, whatever sends or
// receives the text must change with it. The views point at string literals, so they stay valid
// for the whole run and can be stored freely.
inline constexpr std::string_view CLEAR_BACKPACK = "CLEAR_BACKPACK";
inline constexpr std::string_view ADD_EQUIPMENT = "ADD_EQUIPMENT";
inline constexpr std::string_view RESET_TECHNOLOGY = "RESET_TECHNOLOGY";
inline constexpr std::string_view MODIFY_KILL_ARMY_COUNT = "MODIFY_KILL_ARMY_COUNT";
inline constexpr std::string_view CLEAR_EQUIPMENT = "CLEAR_EQUIPMENT";
inline constexpr std::string_view CLEAR_NORMAL_ARMY = "CLEAR_NORMAL_ARMY";
inline constexpr std::string_view MODIFY_MILITARY_LEVEL = "MODIFY_MILITARY_LEVEL";
inline constexpr std::string_view MODIFY_LORD_LEVEL_AND_EXP = "MODIFY_LORD_LEVEL_AND_EXP";
inline constexpr std::string_view MODIFY_ESCORT_COUNT = "MODIFY_ESCORT_COUNT";
inline constexpr std::string_view MODIFY_ESCORT_ROB_COUNT = "MODIFY_ESCORT_ROB_COUNT";
inline constexpr std::string_view MODIFY_ESCORT_ASSIST_COUNT = "MODIFY_ESCORT_ASSIST_COUNT";
inline constexpr std::string_view CLEAR_SKILL_COOLING_TIME = "CLEAR_SKILL_COOLING_TIME";
}  // namespace gCheatTypeDef
