// Buffs: what they do and where they come from.
#pragma once

#include <string_view>

namespace gBuffEffect {
inline constexpr int TROOP_ATTACK_BOOST = 1;
inline constexpr int TROOP_ATTACK_REDUCE = 2;
inline constexpr int TROOP_DEFENSE_BOOST = 3;
inline constexpr int TROOP_DEFENSE_REDUCE = 4;
inline constexpr int MARCH_SPEED_BOOST = 5;
inline constexpr int MARCH_SPEED_REDUCE = 6;
inline constexpr int RESOURCE_OUTPUT_BOOST = 7;
inline constexpr int RESOURCE_OUTPUT_REDUCE = 8;
inline constexpr int RESOURCE_PROTECT_BOOST = 9;
inline constexpr int RESOURCE_PROTECT_REDUCE = 10;
inline constexpr int TRAIN_SPEED_BOOST = 11;
inline constexpr int TRAIN_SPEED_REDUCE = 12;
inline constexpr int RESEARCH_SPEED_BOOST = 13;
inline constexpr int STUDY_SPEED_REDUCE = 14;
inline constexpr int FOOD_CONSUME_BOOST = 15;
inline constexpr int FOOD_CONSUME_REDUCE = 16;
inline constexpr int GATHER_SPEED_BOOST = 17;
inline constexpr int BUILD_SPEED_BOOST = 18;
inline constexpr int MARCH_LIMIT_BOOST = 19;
inline constexpr int PEACE_SHIELD = 20;
inline constexpr int ANTI_SCOUT = 21;
inline constexpr int CAMOUFLAGE = 22;
inline constexpr int LURE_ENEMY = 23;
inline constexpr int RESOURCE_PROTECT = 24;
inline constexpr int ASSISTANCE_SPEED_BOOST = 25;
inline constexpr int TROOP_PROTECT = 26;
inline constexpr int WOUNDED_SOLDIER_LIMIT_BOOST = 27;
inline constexpr int TROOP_HP_BOOST = 28;
inline constexpr int INSTANT_BUILD_SPEED_BOOST = 29;
inline constexpr int MARCH_TROOP_TOTAL_BOOST = 30;
inline constexpr int MARCH_MONSTER_SPEED_BOOST = 31;
inline constexpr int STAMINA_RECOVER_SPEED_BOOST = 32;
inline constexpr int FOOD_OUTPUT_BOOST = 33;
inline constexpr int WOOD_OUTPUT_BOOST = 34;
inline constexpr int IRON_OUTPUT_BOOST = 35;
inline constexpr int MITHRIL_OUTPUT_BOOST = 36;
inline constexpr int FOOD_OUTPUT_REDUCE = 37;
inline constexpr int GATHER_ARMY_PROTECT = 38;
inline constexpr int CASTLE_DRESS_UP = 39;
inline constexpr int HIGH_CASTLE_DRESS_UP = 40;
inline constexpr int LORD_NAME_DRESS_UP = 41;
inline constexpr int PRODUCE_MATERIAL_QUALITY = 42;
inline constexpr int TRANDFORM_WOUNDED = 45;
inline constexpr int TRANDFORM_SAFE_RESOURCE_BOOST = 55;
inline constexpr int CLUMP_NUM_BOOST = 56;
inline constexpr int ARP_GATHER_SPEED_BOOST = 57;
inline constexpr int AT_DONATE_HONOR_BOOST = 58;
inline constexpr int AT_DONATE_BONUS_BOOST = 59;
inline constexpr int AT_RESEARCH_SPEED_BOOST = 60;
inline constexpr int STUDY_RESOURCE_REDUCE = 61;
inline constexpr int HALLOFWAR_ARMY_UP_PERCENT = 62;
inline constexpr int REINFORCEMENTS_MAX_COUNT = 63;
inline constexpr int SKILL_CDTIME_REDUCE = 64;
inline constexpr int MASSACRE = 65;
inline constexpr int SALVATION = 66;
inline constexpr int RESOURCE_PLUNDER_UP = 67;
inline constexpr int PROTECT_POWER_EXCHANGE_UP = 68;
inline constexpr int ELITE_POWER_UP = 69;
inline constexpr int MASS_ATTACK_SPEED_UP = 70;
inline constexpr int FREE_SECOND_BUILD_QUEUE = 71;
inline constexpr int PRODUCE_MATERIAL_SPEED_BOOST = 72;
inline constexpr int FOOD_GATHER_SPEED_BOOST = 73;
inline constexpr int WOOD_GATHER_SPEED_BOOST = 74;
inline constexpr int IRON_GATHER_SPEED_BOOST = 75;
inline constexpr int MITHRIL_GATHER_SPEED_BOOST = 76;
inline constexpr int INSTANT_RESEARCH_SPEED_BOOST = 77;
inline constexpr int MASS_ATTACK_ATK_PLUS = 78;
inline constexpr int SINGLE_ATTACK_MASSACRE_UP = 79;
inline constexpr int ARMY_DEFENCE_REDUCE = 80;
inline constexpr int ALL_FOOD_OUTPUT_BOOST = 81;
inline constexpr int ALL_WOOD_OUTPUT_BOOST = 82;
inline constexpr int ALL_IRON_OUTPUT_BOOST = 83;
inline constexpr int ALL_MITHRIL_OUTPUT_BOOST = 84;
inline constexpr int ELITE_POWER_MAX_ADD = 85;
inline constexpr int ELITE_SOLDIER_TRAIN_SPEED_UP = 87;
inline constexpr int ELITE_SOLDIER_MAX_COUNT = 88;
inline constexpr int UPGRADE_CASTLE_COST_RES_REDUCE = 89;
inline constexpr int DAILY_QUEST_BOOST = 93;
inline constexpr int ONLINE_REWARD_BOOST = 94;
inline constexpr int WOUNDED_SOLDIER_VALUE_LIMIT_BOOST = 95;
inline constexpr int MARCH_VALUE_LIMIT_BOOST = 96;
inline constexpr int SNEAK_INTO = 97;
inline constexpr int CRYSTAL_OUTPUT_BOOST = 98;
inline constexpr int ALL_CRYSTAL_OUTPUT_BOOST = 99;
inline constexpr int TRAP_ATTACK = 100;
inline constexpr int MAKE_TRAP_SPEED_BOOST = 101;
inline constexpr int CURE_SOLDIER_SPEED_BOOST = 102;
inline constexpr int REFINE_EQUIPMENT_SPEED_BOOST = 103;
inline constexpr int KILL_MONSTER_EXP_BOOST = 104;
inline constexpr int INFANTRY_ATTACK_BOOST = 105;
inline constexpr int CAVALRY_ATTACK_BOOST = 106;
inline constexpr int ARCHER_ATTACK_BOOST = 107;
inline constexpr int SIEGE_VEHICLES_ATTACK_BOOST = 108;
inline constexpr int INFANTRY_DEFENSE_BOOST = 109;
inline constexpr int CAVALRY_DEFENSE_BOOST = 110;
inline constexpr int ARCHER_DEFENSE_BOOST = 111;
inline constexpr int SIEGE_VEHICLES_DEFENSE_BOOST = 112;
inline constexpr int INFANTRY_HP_BOOST = 113;
inline constexpr int CAVALRY_HP_BOOST = 114;
inline constexpr int ARCHER_HP_BOOST = 115;
inline constexpr int SIEGE_VEHICLES_HP_BOOST = 116;
inline constexpr int SOLDIER_LOAD_BOOST = 117;
inline constexpr int WISH_RESOURCE_BOOST = 118;
inline constexpr int TRAIN_ARMY_COUNT_BOOST = 119;
inline constexpr int LOCAL_ARENA_FIGHT = 120;
inline constexpr int MARCH_EFFECT = 202;
inline constexpr int ELITE_SOLDIER_DEFENSE_BOOST = 203;
inline constexpr int ELITE_SOLDIER_ATTACK_BOOST = 204;
inline constexpr int ELITE_SOLDIER_HP_BOOST = 205;
inline constexpr int TECHNOLOGY_FREE_ADD_TIME = 208;
inline constexpr int PYRAMID_ONE_KEY_PLAY = 209;
inline constexpr int CHANGE_LORD_SKILL = 210;
inline constexpr int PYRAMID_PLAY_FREE_FEFRESH = 211;
inline constexpr int CUSTOM_HEAD_ICON = 212;
inline constexpr int MUTI_KILL = 213;
inline constexpr int CUSTOM_SIGN = 214;
inline constexpr int ARMY_COMPILE_RANGE = 215;
inline constexpr int PHYSICAL_LIMIT = 216;
inline constexpr int OVERHEAT = 218;
inline constexpr int SHIELD_CD = 219;
inline constexpr int WALL_FIRE = 220;
inline constexpr int BUILD_TIME_DEC = 221;
inline constexpr int TECHNOLOGY_TIME_DEC = 222;
inline constexpr int RUINS_WAR_SEND_ROME = 301;
inline constexpr int RUINS_WAR_OCCUPY_DOUBLE_POINTS = 302;
}  // namespace gBuffEffect

namespace gBuffType {
inline constexpr std::string_view BOOST = "BUFF";
inline constexpr std::string_view REDUCE = "DEBUFF";
}  // namespace gBuffType

namespace gBuffSource {
inline constexpr int CITY = 1;
inline constexpr int OFFICIAL = 2;
inline constexpr int SKILL = 3;
inline constexpr int VIP = 4;
inline constexpr int EQUIPMENT = 5;
inline constexpr int ACHIEVEMENT = 6;
inline constexpr int ACTIVITY = 7;
inline constexpr int MILITARY = 8;
inline constexpr int CONQUESTWAR = 9;
inline constexpr int PET = 10;
inline constexpr int RECHARGE_MONTH_CARD = 11;
inline constexpr int RECHARGE_WEEK_CARD = 12;
inline constexpr int KINGDOM_LEVEL = 13;
inline constexpr int WAR_GEM = 14;
inline constexpr int LEGEND_TITLE = 15;
inline constexpr int ALLIANCE_OFFICER = 16;
inline constexpr int DRESS = 17;
inline constexpr int HERO = 18;
inline constexpr int PERI = 19;
inline constexpr int FORBIDSHIELD = 20;
}  // namespace gBuffSource

// Whether a buff raises or lowers morale, and whose.
namespace gBuffClientMoraleEffectType {
inline constexpr int increaseMine = 1;
inline constexpr int increaseEnemy = 2;
inline constexpr int decreaseMine = 3;
inline constexpr int decreaseEnemy = 4;
}  // namespace gBuffClientMoraleEffectType

inline constexpr int gBuffDailyEarningsId = 99;
