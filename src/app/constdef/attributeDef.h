// Attribute bonuses: where they come from, when they apply and to what.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

// The module that a bonus comes from.
namespace gAttrSourceModule {
// Module ids are text, not numbers. Compare them with strings, and convert them before sorting by
// number, because as text "10" comes before "2".
inline constexpr std::string_view TEST_GM = "0";
inline constexpr std::string_view HERO_APPOINT = "1";
inline constexpr std::string_view LUCKY_BLESS = "2";
inline constexpr std::string_view PRINCESS = "3";
inline constexpr std::string_view FORGING = "4";
inline constexpr std::string_view LORD_SKILL = "5";
inline constexpr std::string_view CONQUER = "6";
inline constexpr std::string_view BATTLE_GROUND = "7";
inline constexpr std::string_view WAR_GEM_HALL = "8";
inline constexpr std::string_view PET = "9";
inline constexpr std::string_view MERIT = "10";
inline constexpr std::string_view TECHNOLOGY = "11";
inline constexpr std::string_view ALLIANCE = "12";
inline constexpr std::string_view FIND_HEART = "13";
inline constexpr std::string_view ACTIVITY = "14";
inline constexpr std::string_view LEGEND_LEADER = "15";
inline constexpr std::string_view EQUIP = "16";
inline constexpr std::string_view RICH_MAN = "17";
inline constexpr std::string_view KINGDOM_WAR = "18";
}  // namespace gAttrSourceModule

// The labels of these modules, for developers.
inline constexpr auto gAttrSourceModuleName = definitionMap<std::string_view, std::string_view>({
    {"0", "GM测试"},
    {"1", "英雄委任"},
    {"2", "幸运祝福"},
    {"3", "王妃"},
    {"4", "符文"},
    {"5", "领主技能"},
    {"6", "征服"},
    {"7", "战场属性"},
    {"8", "魂石殿堂属性"},
    {"9", "宠物系统"},
    {"10", "功勋任务"},
    {"11", "学院科技"},
    {"12", "联盟"},
    {"13", "觅心之箭"},
    {"14", "本王国活动"},
    {"15", "密令类活动(传奇领袖)"},
    {"16", "装备"},
});

namespace gFormulaTypeDef {
inline constexpr int NORMAL_ATTR = 1;
inline constexpr int NORMAL_TIME = 2;
}  // namespace gFormulaTypeDef

namespace gAttrChangeType {
// The direction is a code and not a sign: REDUCE is 2, so it has to be tested for and can't be
// multiplied into a value.
inline constexpr int ADD = 1;
inline constexpr int REDUCE = 2;
}  // namespace gAttrChangeType

namespace gAttrValuePosOrNeg {
// Again codes rather than signs. NEGATIVE is 2, the same number as gAttrChangeType::REDUCE, yet
// the two sets are separate and a field holds one or the other.
inline constexpr int POSITIVE = 1;
inline constexpr int NEGATIVE = 2;
}  // namespace gAttrValuePosOrNeg

// The condition under which a bonus applies.
namespace gAttrCondDef {
// The one condition numbered 0, so a field initialised to zero reads as NONE.
inline constexpr int NONE = 0;
inline constexpr int ALL_WAR = 1;
inline constexpr int CASTLE_WAR = 2;
inline constexpr int MONSTER_WAR = 3;
inline constexpr int CAMP_WAR = 4;
inline constexpr int RESOURCE_WAR = 5;
// The GATHER conditions have no fixed distance from their plain forms. This one is 6 against
// CASTLE_WAR at 2, whereas GATHER_ALLIANCE_BUILD_WAR, GATHER_FORTRESS_WAR and
// GATHER_CASTLE_DEFENCE_WAR directly follow theirs.
inline constexpr int GATHER_CASTLE_WAR = 6;
inline constexpr int HELP_ALLY = 7;
inline constexpr int COLLECT_RESOURCE = 8;
inline constexpr int ALLIANCE_BUILD_WAR = 9;
inline constexpr int GATHER_ALLIANCE_BUILD_WAR = 10;
inline constexpr int KINGDOM_BUILD_WAR = 11;
inline constexpr int GATHER_KING_WAR = 12;
inline constexpr int FORTRESS_WAR = 13;
inline constexpr int GATHER_FORTRESS_WAR = 14;
inline constexpr int CASTLE_DEFENCE_WAR = 15;
inline constexpr int GATHER_CASTLE_DEFENCE_WAR = 16;
inline constexpr int RESEACE_TECHNOLOGY = 17;
inline constexpr int UPGRADE_BUILD = 18;
// The eight conditions from here to TRAIN_CHARISTS follow the order of the single troop kinds in
// gAttrTargetDef, 12 higher: INFANTRYDF is 7 there and 19 here, CHARISTS 14 and 26. TRAIN_ALL_ARMY
// breaks the pattern, as ALL_ARMY is 1 and not 15.
inline constexpr int TRAIN_INFANTRYDF = 19;
inline constexpr int TRAIN_INFANTRYAK = 20;
inline constexpr int TRAIN_ARCHER = 21;
inline constexpr int TRAIN_CROSSBOW = 22;
inline constexpr int TRAIN_CAVALRYARROW = 23;
inline constexpr int TRAIN_CAVALRY = 24;
inline constexpr int TRAIN_SIEGEVEHICLES = 25;
inline constexpr int TRAIN_CHARISTS = 26;
inline constexpr int TRAIN_ALL_ARMY = 27;
inline constexpr int SINGLE_CASTLE_WAR = 28;
inline constexpr int DEFENCE_WAR_BUILD = 29;
inline constexpr int SPY_WAR_BUILD = 30;
inline constexpr int ALL_PERSONAL_FIGHT = 31;
inline constexpr int ALL_UNION_FIGHT = 32;
inline constexpr int STRONGHOLD = 33;
inline constexpr int CAMP_DEFENCE_WAR = 34;
// 35 and 36 are not assigned, so the ids can't be walked as one unbroken range.
inline constexpr int ATTACK_WAR = 37;
inline constexpr int DEFENCE_WAR = 38;
inline constexpr int LEVY = 39;
}  // namespace gAttrCondDef

// What a bonus applies to. `GEM` means the resource mithril.
namespace gAttrTargetDef {
// Targets 1 to 5 name whole groups of troops, while 7 to 14 name single kinds. A bonus for one
// kind of troop can therefore be stored under more than one target, for example under ALL_ARCHER
// or ARCHER.
inline constexpr int ALL_ARMY = 1;
inline constexpr int ALL_INFANTRY = 2;
inline constexpr int ALL_ARCHER = 3;
inline constexpr int ALL_CAVALRY = 4;
inline constexpr int ALL_CHARISTS = 5;
inline constexpr int TRAP = 6;
inline constexpr int INFANTRYDF = 7;
inline constexpr int INFANTRYAK = 8;
inline constexpr int ARCHER = 9;
inline constexpr int CROSSBOW = 10;
inline constexpr int CAVALRYARROW = 11;
inline constexpr int CAVALRY = 12;
inline constexpr int SIEGEVEHICLES = 13;
inline constexpr int CHARISTS = 14;
inline constexpr int TRAP_WOOD = 15;
inline constexpr int TRAP_STONE = 16;
inline constexpr int TRAP_ARROW = 17;
// The resources are in a different order from the collecting tasks in gMobiMissionTypeDef: wood
// comes before food here, and gold comes first. Map them by name, not by offset.
inline constexpr int GOLD = 18;
inline constexpr int WOOD = 19;
inline constexpr int FOOD = 20;
inline constexpr int IRON = 21;
inline constexpr int GEM = 22;
inline constexpr int WOUNDED_ARMY = 23;
// Targets 24 to 37 mirror 1 to 14 for the enemy, 23 higher: ALL_ARMY 1 gives 24 and CHARISTS 14
// gives 37. Inserting a target into either run would break this match.
inline constexpr int ENEMY_ALL_ARMY = 24;
inline constexpr int ENEMY_ALL_INFANTRY = 25;
inline constexpr int ENEMY_ALL_ARCHER = 26;
inline constexpr int ENEMY_ALL_CAVALRY = 27;
inline constexpr int ENEMY_ALL_CHARISTS = 28;
inline constexpr int ENEMY_TRAP = 29;
inline constexpr int ENEMY_INFANTRYDF = 30;
inline constexpr int ENEMY_INFANTRYAK = 31;
inline constexpr int ENEMY_ARCHER = 32;
inline constexpr int ENEMY_CROSSBOW = 33;
inline constexpr int ENEMY_CAVALRYARROW = 34;
inline constexpr int ENEMY_CAVALRY = 35;
inline constexpr int ENEMY_SIEGEVEHICLES = 36;
inline constexpr int ENEMY_CHARISTS = 37;
inline constexpr int EMEMY = 38;
inline constexpr int SELF = 39;
// The enemy's three trap kinds are 25 above their own-side numbers, not 23: TRAP_WOOD 15 gives 40.
// Adding 23 to 15 would give 38, which is EMEMY.
inline constexpr int ENEMY_TRAP_WOOD = 40;
inline constexpr int ENEMY_TRAP_STONE = 41;
inline constexpr int ENEMY_TRAP_ARROW = 42;
inline constexpr int TECHNOLOGY = 43;
inline constexpr int BUILD = 44;
inline constexpr int RESOURCE_EXPECT_GOLD = 45;
inline constexpr int HERO = 46;
inline constexpr int MAX_COUNT_ARMY = 47;
// From here to 57 a target names two kinds of troop, and their order matters: INFANTRYAK_CAVALRY
// is 48 but CAVALRY_INFANTRYAK is 62. A range check on 48 to 57 misses the later pairs 62 and 63.
inline constexpr int INFANTRYAK_CAVALRY = 48;
inline constexpr int INFANTRYAK_CAVALRYARROW = 49;
inline constexpr int CAVALRY_INFANTRYDF = 50;
inline constexpr int CAVALRY_SIEGEVEHICLES = 51;
inline constexpr int CAVALRYARROW_ARCHER = 52;
inline constexpr int CAVALRYARROW_CHARISTS = 53;
inline constexpr int ARCHER_INFANTRYDF = 54;
inline constexpr int ARCHER_INFANTRYAK = 55;
inline constexpr int CHARISTS_INFANTRYDF = 56;
inline constexpr int CHARISTS_INFANTRYAK = 57;
inline constexpr int SINGLE_HERO = 58;
// 59 and 61, on either side of this target, are not assigned, and neither is 68 further down.
inline constexpr int ALL_REMOTE_COMBAT = 60;
inline constexpr int CAVALRY_INFANTRYAK = 62;
inline constexpr int CAVALRY_CAVALRY = 63;
// The hero kinds are ordered development, war, support, while the attributes 201 to 203 in
// gAttributeDef begin with war. No single offset links the two: 64 goes with 202, 65 with 201 and
// 66 with 203.
inline constexpr int DEVELOPE_HERO = 64;
inline constexpr int WAR_HERO = 65;
inline constexpr int ASSIST_HERO = 66;
inline constexpr int ACTIVITY = 67;
// The ARMY targets come in four rows of four, from 408 to 411 up to 708 to 711. With h as the
// hundreds and r as the rest, the target is 69 + 4 * (h - 4) + (r - 8); ARMY_610 gives 69 + 8 + 2
// = 79.
inline constexpr int ARMY_408 = 69;
inline constexpr int ARMY_409 = 70;
inline constexpr int ARMY_410 = 71;
inline constexpr int ARMY_411 = 72;
inline constexpr int ARMY_508 = 73;
inline constexpr int ARMY_509 = 74;
inline constexpr int ARMY_510 = 75;
inline constexpr int ARMY_511 = 76;
inline constexpr int ARMY_608 = 77;
inline constexpr int ARMY_609 = 78;
inline constexpr int ARMY_610 = 79;
inline constexpr int ARMY_611 = 80;
inline constexpr int ARMY_708 = 81;
inline constexpr int ARMY_709 = 82;
inline constexpr int ARMY_710 = 83;
inline constexpr int ARMY_711 = 84;
}  // namespace gAttrTargetDef

namespace gAttributeDef {
inline constexpr int P_RESOURCE_OUTPUT = 101;
// Attributes that raise the values of war, development and support heroes, in this order.
inline constexpr int WAR_VL_FT = 201;
inline constexpr int DEVELOPE_VL_FT = 202;
inline constexpr int ASSIST_VL_FT = 203;
// Follows the three hero value attributes in number but is not one of them, so a loop over the
// hero kinds has to stop at 203.
inline constexpr int HERO_AWK_SKILL_UP = 204;
}  // namespace gAttributeDef

// Attributes that an alliance grants, and their attribute ids.
namespace gAttributeForAllianceDef {
// These numbers are only keys for gNewAttributeForAllianceDef below; the attribute ids are the
// values of that map.
inline constexpr int Attack = 1;
inline constexpr int Defend = 2;
inline constexpr int HealthPoint = 3;
inline constexpr int Damage = 4;
inline constexpr int BeDamage = 5;
}  // namespace gAttributeForAllianceDef
// Convert through this map even though the first three keys equal their ids. Damage is key 4 but
// attribute 9, and BeDamage is key 5 but attribute 45, so a key used directly as an id would be
// wrong for those two. A new key above needs an entry here as well.
inline constexpr auto gNewAttributeForAllianceDef = definitionMap<int, int>({
    {gAttributeForAllianceDef::Attack, 1},
    {gAttributeForAllianceDef::Defend, 2},
    {gAttributeForAllianceDef::HealthPoint, 3},
    {gAttributeForAllianceDef::Damage, 9},
    {gAttributeForAllianceDef::BeDamage, 45},
});
