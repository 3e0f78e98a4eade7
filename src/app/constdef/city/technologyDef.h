// Research.
#pragma once

#include <string_view>

// The research trees.
namespace TECHNOLOGY_ATTR {
// The trees are told apart by text, and string_view compares the characters themselves. The
// spelling and case must therefore match the data exactly.
inline constexpr std::string_view resource = "resource";
inline constexpr std::string_view cityDevelop = "cityDevelop";
inline constexpr std::string_view anchor = "anchor";
inline constexpr std::string_view military = "military";
inline constexpr std::string_view special = "special";
inline constexpr std::string_view soldier = "soldier";
// Written as one lower-case word, unlike cityDevelop and advancedMilitary. A key spelled
// "warTechnology" wouldn't compare equal.
inline constexpr std::string_view wartechnology = "wartechnology";
inline constexpr std::string_view leader = "leader";
inline constexpr std::string_view hero = "hero";
// A tree of its own beside military, so a check for military alone doesn't cover it.
inline constexpr std::string_view advancedMilitary = "advancedMilitary";
}  // namespace TECHNOLOGY_ATTR

namespace TECHNOLOGY_RESEARCH {
// Not the numbers of OPERATE_MODE, where normal is 0 and immediate is 2. Passing research (1) as a
// mode would mean GOLD_REPLACE.
inline constexpr int research = 1;
inline constexpr int instantResearch = 2;
}  // namespace TECHNOLOGY_RESEARCH

// Kinds of conditions for research or a special soldier. Also used to tell which condition isn't
// met.
namespace TECHNOLOGY_SINGLE_TYPE {
// Being zero, NONE tests as false and the six real kinds test as true.
inline constexpr int NONE = 0;
inline constexpr int BUILD = 1;
inline constexpr int TECHNOLOGY = 2;
inline constexpr int QUEUE = 3;
inline constexpr int RES = 4;
inline constexpr int WAR = 5;
// Special technology has its own kind, so code that handles TECHNOLOGY (2) doesn't handle this one
// as well.
inline constexpr int TECHNOLOGY_SPECIAL = 6;
}  // namespace TECHNOLOGY_SINGLE_TYPE

// Whether the player had all resources, or first bought the missing ones with gold.
namespace UPGRADE_CONDITION {
// Both values are nonzero, so they must be compared by name. Used as a boolean,
// RESOURCES_NOT_ENOUGH (2) would be true as well.
inline constexpr int RESOURCES_ENOUGH = 1;
inline constexpr int RESOURCES_NOT_ENOUGH = 2;
}  // namespace UPGRADE_CONDITION

// What research improves.
namespace gTechnologyType {
// Productivity (1 to 4) and collection (5 to 8) list the resources in the same order: wood, food,
// iron, mithril. Adding 4 leads from one to the other, as from IRON_PRODUCTIVITY (3) to
// IRON_COLLECTION (7).
inline constexpr int WOOD_PRODUCTIVITY = 1;
inline constexpr int FOOD_PRODUCTIVITY = 2;
inline constexpr int IRON_PRODUCTIVITY = 3;
inline constexpr int MITHRIL_PRODUCTIVITY = 4;
inline constexpr int WOOD_COLLECTION = 5;
inline constexpr int FOOD_COLLECTION = 6;
inline constexpr int IRON_COLLECTION = 7;
inline constexpr int MITHRIL_COLLECTION = 8;
// Gold has no productivity partner here: 9 - 4 = 5 is WOOD_COLLECTION, so the offset of 4 must not
// be applied to it.
inline constexpr int GOLD_COLLECTION = 9;
inline constexpr int WAREHOUSE_PROTECTION = 10;
inline constexpr int FORCE_LOAD = 11;
inline constexpr int KILL_MARCH_SPEED = 12;
inline constexpr int PHYSICAL_REPLY = 13;
inline constexpr int CONSTRUCTION_SPEED = 14;
inline constexpr int WOUNDED_QUANTITY = 15;
inline constexpr int WOUNDED_REPLY = 16;
inline constexpr int FRCES_CONSUMPTION = 17;
inline constexpr int DEFENSE_ADD = 18;
inline constexpr int DEFENDERS_ATTACK = 19;
inline constexpr int DEFENDERS_DEFENSE = 20;
inline constexpr int TRAP_ATTACK = 21;
inline constexpr int TRAP_CAP = 22;
inline constexpr int CONSTRUCTION_SPEED_TRAP = 23;
inline constexpr int ROCKETS_CAVALRY_INJURY = 24;
inline constexpr int ROCKFALL_DAMAGE_INFANTRY = 25;
inline constexpr int BOWLS_ARCHER_INJURY = 26;
inline constexpr int EXPEDITION_LOSS = 27;
inline constexpr int SOLDIERS_TRAIN_SPEED = 28;
// From 29 to 40 the values form a grid: attack, defense and health, each for infantry, cavalry,
// archers and chariots. The value is 29 + 4 * stat + arm, both counted from 0. ARCHER_HEALTH is 29
// + 4 * 2 + 2 = 39. A constant inserted in this block would break the pattern.
inline constexpr int INFANTRY_ATTACK = 29;
inline constexpr int CAVALRY_ATTACK = 30;
inline constexpr int ARCHER_ATTACK = 31;
inline constexpr int CHARIOTS_ATTACK = 32;
inline constexpr int INFANTRY_DEFENSE = 33;
inline constexpr int CAVALRY_DEFENSE = 34;
inline constexpr int ARCHER_DEFENSE = 35;
inline constexpr int CHARIOTS_DEFENSE = 36;
inline constexpr int INFANTRY_HEALTH = 37;
inline constexpr int CAVALRY_HEALTH = 38;
inline constexpr int ARCHER_HEALTH = 39;
inline constexpr int CHARIOTS_HEALTH = 40;
inline constexpr int MARCH_SPEED = 41;
inline constexpr int EXPEDITION_TROOPS = 42;
inline constexpr int SINGLE_TROOP_STRENGTH = 43;
inline constexpr int JUNIOR_COLLECT_PLUNDER = 44;
inline constexpr int JUNIOR_COLLECT_KO = 45;
inline constexpr int JUNIOR_COLLECT_TREATMENT = 46;
inline constexpr int JUNIOR_COLLECT_MAKEUP = 47;
// Curing (48 to 51) and training (52 to 55) keep the same order of arms, so adding 4 turns a cure
// boost into the training boost of that arm. The first arm is called FOOTSOLDIER here and INFANTRY
// in the attack, defense and health block.
inline constexpr int CURE_FOOTSOLDIER_SPEED_BOOST = 48;
inline constexpr int CURE_CAVALRY_SPEED_BOOST = 49;
inline constexpr int CURE_ARCHER_SPEED_BOOST = 50;
inline constexpr int CURE_CHARIOTS_SPEED_BOOST = 51;
inline constexpr int TRAIN_FOOTSOLDIER_SPEED_BOOST = 52;
inline constexpr int TRAIN_CAVALRY_SPEED_BOOST = 53;
inline constexpr int TRAIN_ARCHER_SPEED_BOOST = 54;
inline constexpr int TRAIN_CHARIOTS_SPEED_BOOST = 55;
inline constexpr int SIEGE_PLUNDER = 56;
inline constexpr int SIEGE_KO = 57;
// The medium level has KO and treatment but no plunder. Its values lie 13 above the junior ones
// (45 to 58, 46 to 59), but 44 + 13 = 57 is SIEGE_KO, so the step doesn't work for plunder.
inline constexpr int MEDIUM_COLLECT_KO = 58;
inline constexpr int MEDIUM_COLLECT_TREATMENT = 59;
inline constexpr int RECRUIT_HORN = 60;
inline constexpr int SOLDIER_COMPILE = 61;
// These three name no arm, unlike the values from 29 to 40, so they fall outside the grid of stat
// and arm.
inline constexpr int SOLDIER_ATTACK = 62;
inline constexpr int SOLDIER_DEFENSE = 63;
inline constexpr int SOLDIER_LIFE = 64;
inline constexpr int ENERGY_CONVERSION = 65;
inline constexpr int ENERGY_LIMIT = 66;
// Kingdom, conquest war and pyramid each have attack, defense and health in this order, but the
// groups aren't equally long. The latter two add a troop strength. KINGDOM_HP_UP to
// CONQUEST_WAR_HP_UP is a step of 3 (69 to 72), while the next step to PYRAMID_HP_UP is 4 (72 to
// 76).
inline constexpr int KINGDOM_ATTACK_UP = 67;
inline constexpr int KINGDOM_DEF_UP = 68;
inline constexpr int KINGDOM_HP_UP = 69;
inline constexpr int CONQUEST_WAR_ATTACK_UP = 70;
inline constexpr int CONQUEST_WAR_DEF_UP = 71;
inline constexpr int CONQUEST_WAR_HP_UP = 72;
inline constexpr int CONQUEST_WAR_SINGLE_TROOP_STRENGTH = 73;
inline constexpr int PYRAMID_ATTACK_UP = 74;
inline constexpr int PYRAMID_DEF_UP = 75;
inline constexpr int PYRAMID_HP_UP = 76;
inline constexpr int PYRAMID_SINGLE_TROOP_STRENGTH = 77;
// The order differs from that of TECHNOLOGY_ATTR, so an index into that list can't be added to 78.
// Anchor is third there, but 78 + 2 = 80 is the reduction for military. The trees wartechnology,
// hero and advancedMilitary have no reduction of their own here.
inline constexpr int RESOURCE_TECH_COST_REDUCE = 78;
inline constexpr int CITY_DEVELOP_TECH_COST_REDUCE = 79;
inline constexpr int MILITARY_TECH_COST_REDUCE = 80;
inline constexpr int ANCHOR_TECH_COST_REDUCE = 81;
inline constexpr int SOLDIER_TECH_COST_REDUCE = 82;
inline constexpr int LEADER_TECH_COST_REDUCE = 83;
inline constexpr int SPECIAL_TECH_COST_REDUCE = 84;
// Concerns building and not a research tree, so the run of tree reductions ends at 84.
inline constexpr int BUILD_COST_REDUCE = 85;
inline constexpr int TECH_RESEARCH_SPEED_BOOST = 86;
inline constexpr int RES_PRODUCTIVITY_BOOST = 87;
inline constexpr int CRYSTAL_PRODUCTIVITY_BOOST = 88;
inline constexpr int RES_COLLECTION_SPEED_BOOST = 89;
inline constexpr int WARHALL_CAPACITY_VALUE_BOOST = 90;
inline constexpr int ELITE_SOLDIER_LIMIT_VALUE_BOOST = 91;
}  // namespace gTechnologyType

// What the lord's skills improve.
namespace gLordTechnologyType {
// The numbers are independent of gTechnologyType even where the names agree: INFANTRY_ATTACK is 1
// here and 29 there. The grid is also turned round, with four values for each arm. ARCHER_DEFENSE
// is 1 + 4 * 2 + 1 = 10.
inline constexpr int INFANTRY_ATTACK = 1;
inline constexpr int INFANTRY_DEFENSE = 2;
inline constexpr int INFANTRY_LIFE = 3;
// The fourth value of an arm differs in meaning from arm to arm: reduced injury, charge, added
// injury and siege damage. Code that treats the block as a regular grid may do so for the first
// three values alone.
inline constexpr int INFANTRY_REDUCE_INJURY = 4;
inline constexpr int CAVALRY_ATTACK = 5;
inline constexpr int CAVALRY_DEFENSE = 6;
inline constexpr int CAVALRY_LIFE = 7;
inline constexpr int CAVALRY_CHARGE = 8;
inline constexpr int ARCHER_ATTACK = 9;
inline constexpr int ARCHER_DEFENSE = 10;
inline constexpr int ARCHER_LIFE = 11;
inline constexpr int ARCHER_PLUS_INJURY = 12;
inline constexpr int CHARIOTS_ATTACK = 13;
inline constexpr int CHARIOTS_DEFENSE = 14;
inline constexpr int CHARIOTS_LIFE = 15;
inline constexpr int CHARIOTS_SIEGE_DAMAGE = 16;
inline constexpr int FORCE_LOAD = 17;
inline constexpr int RETURN_IMMEDIATELY = 18;
inline constexpr int HELP = 19;
inline constexpr int GENERAL_MIBILIZATION = 20;
// Production and collection alternate here, and food comes before wood, unlike in gTechnologyType.
// The resources are 2 apart: food 21 and 22, wood 23 and 24, iron 25 and 26, mithril 27 and 28.
// Gold has collection alone.
inline constexpr int FOOD_PRODUCTION = 21;
inline constexpr int FOOD_COLLECTION = 22;
inline constexpr int WOOD_PRODUCTION = 23;
inline constexpr int WOOD_ACQUISITION = 24;
inline constexpr int IRON_ORE_PRODUCTION = 25;
inline constexpr int IRON_ORE_ACQUISITION = 26;
inline constexpr int MITHRIL_YIELD = 27;
inline constexpr int MITHRIL_COLLECTION = 28;
inline constexpr int GOLD_COLLECTION = 29;
inline constexpr int ACCELERATE_CONSTRUCTION = 30;
inline constexpr int ACCELERATED = 31;
inline constexpr int STOREHOUSE = 32;
inline constexpr int BUMPER = 33;
inline constexpr int RESOURCE_PROTECTION = 34;
inline constexpr int CRAZY_GATHER = 35;
inline constexpr int GATHER_PROTECT = 36;
// The values 37 to 40 have no constant, so the list can't be walked as a dense range.
inline constexpr int ATTACKING_MONSTER_MARCH_SPEED = 41;
inline constexpr int FORCE_OFF_MARCH_SPEED = 42;
inline constexpr int STAMINA_RECOVERY_RATE = 43;
inline constexpr int SINGLE_TRAINING_SOLDIERS_NUMBER = 44;
inline constexpr int SOLDIERS_TRAINING_SPEED = 45;
inline constexpr int MANUFACTURING_SPEED_TRAPS = 46;
inline constexpr int ATK_TRAP = 47;
inline constexpr int MAXIMUM_CAPACITY_HOSPITAL = 48;
inline constexpr int HOSPITAL_WOUNDED_SPEED = 49;
inline constexpr int TREATMENT_WOUNDED_RESOURCE = 50;
inline constexpr int TOWER_ATTACK = 51;
inline constexpr int TOWER_ATTACK_SPEED = 52;
inline constexpr int ALLIANCE_MARCH = 53;
inline constexpr int SKILLFUL_CRAFTSMAN = 54;
inline constexpr int PHYSICAL_ABUNDANT = 55;
inline constexpr int SUPER_MASS_NUM_UP = 56;
inline constexpr int CRYSTAL_PRODUCTION = 57;
inline constexpr int RESOURCE_PRODUCTION = 58;
inline constexpr int SNEAK_INTO = 59;
// The 5350 belongs to the name, not to the value. RESOURCE_OUTPUT_5351 is 65 and not 61, so one
// can't be reached from the other by adding 1.
inline constexpr int RESOURCE_OUTPUT_5350 = 60;
inline constexpr int RANDOM_ADD_SOLDIER = 61;
inline constexpr int RANDOM_TOP_ADDSOLDIER_BYTYPE = 62;
inline constexpr int DOUBLE_KILL = 63;
inline constexpr int WARBADGE_FOURKILL = 64;
inline constexpr int RESOURCE_OUTPUT_5351 = 65;
inline constexpr int MARCH_VALUE_LIMIT = 66;
inline constexpr int REF_ARMY_ADD_ADL_1 = 67;
inline constexpr int REF_ARMY_ADD_ADL_2 = 68;
inline constexpr int COLLECT_RES_SPEED_EXCEPT_GOLD = 69;
inline constexpr int CITY_RES_PRODUCE_SPEED = 70;
inline constexpr int CHANGE_TO_SAFE_FOOD = 71;
inline constexpr int STRONG_KILL = 72;
inline constexpr int DUEL_LORD = 73;
inline constexpr int USE_NEW_ATTR_LIMIT_TIMES = 74;
}  // namespace gLordTechnologyType
