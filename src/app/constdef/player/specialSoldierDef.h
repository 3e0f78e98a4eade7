// Special soldiers.
#pragma once

#include <string_view>

#include "app/constdef/player/armyDef.h"

namespace gSpecialSoldierType {
// These four numbers are separate from the gArmyType values that key the eight pictures below, so
// don't use them to look up a picture. Archer comes before cavalry here, the reverse of the order
// in gEquipmentBaseProperty.
inline constexpr int infantry = 21, archer = 22, cavalry = 23, charists = 24;
}

// Pictures of special soldiers, by their gArmyType.
inline constexpr auto specialArmyTypeIcon = definitionMap<int, std::string_view>({
    {gArmyType::infantryDf, "special_army_body_1.png"},
    {gArmyType::infantryAk, "special_army_body_2.png"},
    {gArmyType::cavalry, "special_army_body_3.png"},
    {gArmyType::cavalryArrow, "special_army_body_4.png"},
    {gArmyType::archer, "special_army_body_5.png"},
    {gArmyType::crossbow, "special_army_body_6.png"},
    {gArmyType::charists, "special_army_body_7.png"},
    {gArmyType::siegeVehicles, "special_army_body_8.png"},
});
