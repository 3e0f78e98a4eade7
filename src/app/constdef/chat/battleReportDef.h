// Constants for battle reports.
#pragma once

#include <string_view>

namespace gWarType {
inline constexpr int pve = 1;
inline constexpr int cityEvent = 2;
inline constexpr int drill = 3;
inline constexpr int strongholdNpc = 4;
inline constexpr int conquestNpc = 5;
inline constexpr int occupyNpc = 6;
inline constexpr int npcOccupy = 7;
inline constexpr int neturalBuildNpc = 8;
inline constexpr int atkFamousCityNpc = 9;
inline constexpr int atkHighFamousCityNpc = 10;
}  // namespace gWarType

namespace eWarCorp {
inline constexpr int null = 0, soldier = 1, trap = 2, tower = 3, hero = 4;
}  // namespace eWarCorp

// Keys of skill effects in a report.
inline constexpr std::string_view g_critKey = "1", g_wallKey = "6";

// The key under which a report stores the damage of this skill; empty for an unknown skill.
constexpr std::string_view g_skillDamage(std::string_view skill) {
  if (skill == "1") return "10";
  if (skill == "2") return "3";
  if (skill == "4") return "5";
  if (skill == "6") return "7";
  if (skill == "8") return "9";
  if (skill == "11") return "12";
  return {};
}

// Text key of the skill's name; empty for an unknown skill.
constexpr std::string_view g_skillName(std::string_view skill) {
  if (skill == "2") return "hero_skill_name_5610012";
  if (skill == "4") return "battle_report_text_18";
  if (skill == "6") return "hero_skill_name_5610010";
  if (skill == "8") return "hero_skill_name_5610011";
  if (skill == "11") return "battle_report_text_19";
  return {};
}

inline constexpr int g_commonSkill = 1, g_wallSkill = 9, g_dodgeSkill = 100, g_critSkill = 101;
