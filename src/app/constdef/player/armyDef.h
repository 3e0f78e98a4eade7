// Troops and traps.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

// Columns of a troop in the configuration.
namespace ARMY_ATTR {
inline constexpr std::string_view ARMY_ID = "armyID";
inline constexpr std::string_view ARMY_TYPE = "armyType";
inline constexpr std::string_view BARRACK_ID = "barrackID";
inline constexpr std::string_view BARRACK_LEVEL = "barrackLevel";
inline constexpr std::string_view TRAINING_TIME = "trainingTime";
inline constexpr std::string_view COSTRES = "costRes";
inline constexpr std::string_view COST_ELITE_POINT = "UseElitePoint";
inline constexpr std::string_view GET_ELITE_POINT = "GetElitePoint";
inline constexpr std::string_view ELITE_POINT_MIN = "ElitePointMin";
inline constexpr std::string_view ATTACK = "attack";
inline constexpr std::string_view DEFENSE = "defense";
inline constexpr std::string_view LIFE = "life";
inline constexpr std::string_view ATK_INTERVAL = "atkInterval";
inline constexpr std::string_view ATK_DISTANCE = "atkDistance";
inline constexpr std::string_view STRIKE = "strike";
inline constexpr std::string_view POSITION = "position";
inline constexpr std::string_view SPEED = "speed";
inline constexpr std::string_view FREE_WEIGHT = "freeWeight";
inline constexpr std::string_view COSTFOOD = "costFood";
inline constexpr std::string_view POWER = "power";
inline constexpr std::string_view TRIGGER = "trigger";
inline constexpr std::string_view SPECIALITY = "speciality";
}  // namespace ARMY_ATTR

// How a troop's attribute is shown. `value` is the attribute id of the bonuses that increase it.
struct ArmyAttribute {
  int value;
  std::string_view icon;
  std::string_view name;  // text key
};
inline constexpr auto ARMY_ATTR_ID = definitionMap<std::string_view, ArmyAttribute>({
    {ARMY_ATTR::ATTACK, {69, "icon_gongji.png", "common_text_319"}},
    {ARMY_ATTR::DEFENSE, {70, "icon_fangyu.png", "common_text_320"}},
    {ARMY_ATTR::LIFE, {71, "icon_xueliang.png", "common_text_321"}},
});

// Which troops a count or a request concerns.
namespace gArmyOpType {
inline constexpr int normal = 1;
inline constexpr int wounded = 2;
inline constexpr int all = 3;
}  // namespace gArmyOpType

// Mode of the training screen.
namespace TRAIN_TYPE {
inline constexpr int SOLDIERS = 1;
inline constexpr int TRAP = 2;
inline constexpr int PROMOTION = 3;
}  // namespace TRAIN_TYPE

// Kind of a unit in battle data.
namespace eWarObj {
inline constexpr int null = 0;
inline constexpr int soldier = 1;
inline constexpr int trap = 2;
inline constexpr int tower = 3;
inline constexpr int hero = 4;
}  // namespace eWarObj

namespace gArmySpeciality {
inline constexpr int resourceWarAkPlus = 1;
inline constexpr int charge = 3;
inline constexpr int infantryAkRestrain = 4;
inline constexpr int archerRestrain = 5;
inline constexpr int crossbowRestrain = 6;
inline constexpr int cavalryRestrain = 7;
inline constexpr int cavalryArrowRestrain = 8;
inline constexpr int dodge = 9;
inline constexpr int cityWarAkPlus = 10;
inline constexpr int cityWarDfPlus = 11;
inline constexpr int priorInfantry = 12;
inline constexpr int priorCavalry = 13;
inline constexpr int priorArcher = 14;
inline constexpr int immuneDf = 15;
inline constexpr int hpPlus = 16;
inline constexpr int dfPlus = 17;
inline constexpr int akPlus = 18;
inline constexpr int atkInvPlus = 19;
inline constexpr int moveSpeed = 20;
inline constexpr int weightPlus = 22;
inline constexpr int crit = 27;
}  // namespace gArmySpeciality

namespace gS2CArmyAttr {
inline constexpr int MASSACRE = 1;
inline constexpr int REDEMPTION = 2;
inline constexpr int SIEGEKILL = 3;
inline constexpr int ATTACK = 4;
inline constexpr int DEFENCE = 5;
inline constexpr int LIFE = 6;
inline constexpr int HURT = 7;
inline constexpr int TRAP_ATK = 8;
inline constexpr int TRAP_HURT = 9;
inline constexpr int SUB_HURT = 10;
}  // namespace gS2CArmyAttr

namespace gArmyType {
inline constexpr int infantryDf = 1;
inline constexpr int infantryAk = 2;
inline constexpr int cavalry = 3;
inline constexpr int cavalryArrow = 4;
inline constexpr int archer = 5;
inline constexpr int crossbow = 6;
inline constexpr int charists = 7;
inline constexpr int siegeVehicles = 8;
inline constexpr int trap = 9;
inline constexpr int tower = 10;
inline constexpr int elite = 13;
}  // namespace gArmyType

// Text keys of the troop types' names.
inline constexpr auto gArmyTypeDes = definitionMap<int, std::string_view>({
    {gArmyType::infantryDf, "armyName_412"},
    {gArmyType::infantryAk, "armyName_411"},
    {gArmyType::cavalry, "armyName_512"},
    {gArmyType::cavalryArrow, "armyName_511"},
    {gArmyType::archer, "armyName_612"},
    {gArmyType::crossbow, "armyName_611"},
    {gArmyType::charists, "armyName_712"},
    {gArmyType::siegeVehicles, "armyName_711"},
    {gArmyType::tower, "buildDes_name_103"},
});

// The id of the highest-level troop of each type.
inline constexpr auto gHightLvArmyId = definitionMap<int, int>({
    {gArmyType::infantryDf, 412},
    {gArmyType::infantryAk, 411},
    {gArmyType::cavalry, 512},
    {gArmyType::cavalryArrow, 511},
    {gArmyType::archer, 612},
    {gArmyType::crossbow, 611},
    {gArmyType::charists, 712},
    {gArmyType::siegeVehicles, 711},
});

// Classes of troops, then of traps.
namespace gArmyClass {
inline constexpr int infantry = 1;
inline constexpr int cavalry = 2;
inline constexpr int archer = 3;
inline constexpr int charists = 4;
inline constexpr int wood = 5;
inline constexpr int arrow = 6;
inline constexpr int stone = 7;
}  // namespace gArmyClass

// The first and last id of each class's troops, apart from those with a war level.
struct ArmyIdSpan {
  int min;
  int max;
};
inline constexpr auto eArmyIdRange = definitionMap<int, ArmyIdSpan>({
    {gArmyClass::infantry, {401, 499}},
    {gArmyClass::cavalry, {501, 599}},
    {gArmyClass::archer, {601, 699}},
    {gArmyClass::charists, {701, 799}},
});

// Returns a troop's id without its war level: 405 for 10002405, which is troop 405 at war level 3.
constexpr int armyIdBelowWarLevels(int armyId) {
  return armyId > 10000000 && armyId < 10010000 ? armyId % 1000 : armyId;
}

// Which war or event sent a march; `normal` if a player did.
namespace gArmyFromType {
inline constexpr int normal = 0;
inline constexpr int allianceWar = 1;
inline constexpr int ruinsWar = 2;
inline constexpr int devilValley = 3;
inline constexpr int rome = 4;
}  // namespace gArmyFromType

// Backgrounds of troop cells by the troop's level. Levels that aren't listed use the background of
// level 1.
inline constexpr auto gArmySpeicalBg2 = definitionMap<int, std::string_view>({
    {1, "bg_army_2_01.png"},
    {2, "bg_army_2_02.png"},
    {3, "bg_army_2_03.png"},
    {4, "bg_army_2_04.png"},
    {5, "bg_army_2_05.png"},
    {6, "bg_army_2_06.png"},
    {7, "bg_army_2_07.png"},
    {8, "bg_army_2_08.png"},
    {9, "bg_army_2_09.png"},
    {10, "bg_army_2_10.png"},
    {11, "bg_army_2_11.png"},
    {12, "bg_army_2_12.png"},
});
inline constexpr auto gArmySpeicalBg3 = definitionMap<int, std::string_view>({
    {1, "bg_army_3_01.png"},
    {2, "bg_army_3_02.png"},
    {3, "bg_army_3_03.png"},
    {4, "bg_army_3_04.png"},
    {5, "bg_army_3_05.png"},
    {6, "bg_army_3_06.png"},
    {7, "bg_army_3_07.png"},
    {8, "bg_army_3_08.png"},
    {9, "bg_army_3_09.png"},
    {10, "bg_army_3_10.png"},
    {11, "bg_army_3_11.png"},
    {12, "bg_army_3_12.png"},
});
inline constexpr auto gArmySpeicalBg5 = definitionMap<int, std::string_view>({
    {0, "bg_army_5_00.png"},
    {1, "bg_army_5_01.png"},
    {2, "bg_army_5_02.png"},
    {3, "bg_army_5_03.png"},
    {4, "bg_army_5_04.png"},
    {5, "bg_army_5_05.png"},
    {6, "bg_army_5_06.png"},
    {7, "bg_army_5_07.png"},
    {8, "bg_army_5_08.png"},
    {9, "bg_army_5_09.png"},
    {10, "bg_army_5_10.png"},
    {11, "bg_army_5_11.png"},
    {12, "bg_army_5_12.png"},
});
inline constexpr auto gArmySpeicalBg6 = definitionMap<int, std::string_view>({
    {1, "bg_army_6_01.png"},
    {2, "bg_army_6_02.png"},
    {3, "bg_army_6_03.png"},
    {4, "bg_army_6_04.png"},
    {5, "bg_army_6_05.png"},
    {6, "bg_army_6_06.png"},
    {7, "bg_army_6_07.png"},
    {8, "bg_army_6_08.png"},
    {9, "bg_army_6_09.png"},
    {10, "bg_army_6_10.png"},
    {11, "bg_army_6_11.png"},
    {12, "bg_army_6_12.png"},
});
