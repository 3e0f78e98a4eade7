// Equipment and runes.
#pragma once

namespace gEquipOperateType {
// Counting starts at 1, so a zero-initialised value names no operation.
inline constexpr int FORGE = 1;
inline constexpr int BAPTIZE = 2;
inline constexpr int INTENSIFY = 3;
}  // namespace gEquipOperateType

// How the value of a property is displayed.
namespace gEquipmentSillValueType {
inline constexpr int typePercent = 1;
inline constexpr int typeValue = 2;
}  // namespace gEquipmentSillValueType

// Mode of the material screen.
namespace gEquipMaterialType {
inline constexpr int MATERIAL = 1;
inline constexpr int EQUIP = 2;
}  // namespace gEquipMaterialType

namespace gEquipTypeDef {
// Zero is a real type here: a value that was never set reads as normal equipment, not as missing.
inline constexpr int EQUIP_NORMAL = 0;
inline constexpr int EQUIP_LEGEND = 1;
}  // namespace gEquipTypeDef

namespace gEquipmentPart {
// The numbers don't run from head to foot: weapon and body come before head, and hand is last. A
// list sorted by part takes this order.
inline constexpr int WEAPON = 1;
inline constexpr int BODY = 2;
inline constexpr int HEAD = 3;
inline constexpr int LEG = 4;
inline constexpr int FOOT = 5;
inline constexpr int HAND = 6;
}  // namespace gEquipmentPart

// What a piece of equipment improves.
namespace gEquipmentBaseProperty {
// The values run from 11 to 41 without a gap. The alias gEquipmentProperty below names this same
// namespace, so a constant added here is visible under both names.
inline constexpr int RESOURCE_OUTPUT = 11;
inline constexpr int MARCH_MONSTER_SPEED = 12;
inline constexpr int TRAP_ATTACK = 13;
inline constexpr int MAKE_TRAP_SPEED = 14;
inline constexpr int WOUNDED_SOLDIER_LIMIT = 15;
inline constexpr int CURE_SOLDIER_SPEED = 16;
inline constexpr int RESEARCH_SPEED = 17;
inline constexpr int FORGE_EQUIPMENT_SPEED = 18;
inline constexpr int KILL_MONSTER_EXP = 19;
// Attack, defense and HP form three blocks of four with the same troop order: infantry, cavalry,
// archer, siege vehicles. A value is therefore 20 + 4 * block + troop; cavalry defense is 20 + 4 *
// 1 + 1 = 25. Inserting a value inside a block would break this pattern.
inline constexpr int INFANTRY_ATTACK = 20;
inline constexpr int CAVALRY_ATTACK = 21;
inline constexpr int ARCHER_ATTACK = 22;
inline constexpr int SIEGE_VEHICLES_ATTACK = 23;
inline constexpr int INFANTRY_DEFENSE = 24;
inline constexpr int CAVALRY_DEFENSE = 25;
inline constexpr int ARCHER_DEFENSE = 26;
inline constexpr int SIEGE_VEHICLES_DEFENSE = 27;
inline constexpr int INFANTRY_HP = 28;
inline constexpr int CAVALRY_HP = 29;
inline constexpr int ARCHER_HP = 30;
inline constexpr int SIEGE_VEHICLES_HP = 31;
inline constexpr int SOLDIER_LOAD = 32;
inline constexpr int RESOURCE_PROTECT = 33;
inline constexpr int WISH_RESOURCE = 34;
inline constexpr int GATHER_SPEED_BOOST = 35;
inline constexpr int SOLDIER_TRAIN_SPEED = 36;
inline constexpr int BUILD_BUILDING_SPEED = 37;
// The properties for soldiers in general run HP, attack, defense, unlike the attack, defense, HP
// order of the blocks per troop, so the same arithmetic doesn't carry over.
inline constexpr int SOLDIER_HP = 38;
inline constexpr int SOLDIER_ATTACK = 39;
inline constexpr int SOLDIER_DEFENSE = 40;
inline constexpr int MARCH_VALUE_LIMIT_BOOST = 41;
}  // namespace gEquipmentBaseProperty
namespace gEquipmentProperty = gEquipmentBaseProperty;

// Tabs of the equipment screen.
namespace gEquipmentSystemTypeView {
inline constexpr int equipment = 1;
inline constexpr int artifact = 2;
inline constexpr int forging = 3;
inline constexpr int smelt = 4;
}  // namespace gEquipmentSystemTypeView

namespace gRunePageType {
// These pages are numbered separately from gEquipmentSystemTypeView, where artifact is 2 and
// forging is 3. Passing a value of one where the other is expected selects a different page: 2
// means forging here but artifact there.
inline constexpr int artifact = 1;
inline constexpr int forging = 2;
}  // namespace gRunePageType
