// The bags and their contents.
#pragma once

// The player's bags. NORMAL holds items that are timed separately, BEAUTY the companions' items.
namespace gBackpackDef {
inline constexpr int PROPS = 1, HERO_FRAGMENT = 2, NORMAL = 3, AUTO_USE = 4, BEAUTY = 5,
                     BEAUTY_SKILL = 6;
}  // namespace gBackpackDef

// Tabs of the bag.
namespace gItemClassifyType {
inline constexpr int ALL = 1, RESOURCE = 2, WAR = 3, BUFF = 4, OTHER = 5, BEAUTY_SKILL_DEVELOP = 6,
                     BEAUTY_SKILL_AUXILIARY = 7;
}  // namespace gItemClassifyType

// What an item needs before it can be used.
namespace gItemUseCondType {
inline constexpr int ITEM = 1;
}  // namespace gItemUseCondType

// What a speed-up item works on. Callers may give a queue type (1200 and up) instead.
namespace gAbbrSpeedUpType {
inline constexpr int BUILD_UPGRADE = 1, CURE = 2, TRAIN_TROOP = 3, BUILD_TRAP = 4, TECH = 5;
}  // namespace gAbbrSpeedUpType

namespace gBadgeItemID {
inline constexpr int COMMON_BADGE_ID = 301101, ADVANCED_BADGE_ID = 301102,
                     SCIENCE_BADGE_ID = 301103;

constexpr bool isBadge(int itemId) {
  return itemId >= COMMON_BADGE_ID && itemId <= SCIENCE_BADGE_ID;
}
}  // namespace gBadgeItemID

namespace gBadgeExchangeType {
inline constexpr int COMMON_BADGE_TYPE = 1, ADVANCED_BADGE_TYPE = 2;
}  // namespace gBadgeExchangeType
