// What achievements improve.
#pragma once

namespace gAchieveProperty {
inline constexpr int SOLDIER_ATTACK = 1;
inline constexpr int SOLDIER_DEFENSE = 2;
inline constexpr int SOLDIER_TRAIN_SPEED = 3;
inline constexpr int MARCH_SPEED = 4;
inline constexpr int BUILD_BUILDING_SPEED = 5;
inline constexpr int RESOURCE_OUTPUT = 6;
inline constexpr int MARCH_MONSTER_SPEED = 7;
inline constexpr int WOUNDED_SOLDIER_LIMIT = 8;
inline constexpr int FORGE_EQUIPMENT_SPEED = 9;
inline constexpr int SOLDIER_HP = 10;
inline constexpr int RESOURCE_PROTECT_BOOST = 11;
inline constexpr int SOLDIER_LOAD = 12;
inline constexpr int CURE_SOLDIER_SPEED = 13;
inline constexpr int MARCH_LIMIT_BOOST = 14;
inline constexpr int WISH_RESOURCE_BOOST = 15;
inline constexpr int LORD_NAME_DRESS_UP = 16;
inline constexpr int MARCH_EFFECT = 17;
}  // namespace gAchieveProperty
