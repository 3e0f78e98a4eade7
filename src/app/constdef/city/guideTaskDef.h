// Tasks to which the guide's pointing finger leads the player.
#pragma once

namespace gNewPLayerTaskType {
inline constexpr int BUILD_UPGRADE = 1;
inline constexpr int TRAIN_SOLDIERS = 2;
inline constexpr int GOTO_PROMOTION_ARMY = 3;
inline constexpr int RESEARCH_TECHNOLOGY = 4;
inline constexpr int RESEARCH_TECHNOLOGY_SPECIAL = 5;
inline constexpr int HERO_LEVEL_UPGRADE = 6;
inline constexpr int TRAIN_ARMY_CLICK = 7;
inline constexpr int CLICK_QINGBAO_STATION = 8;
inline constexpr int JUMP_TO_BUILDING = 9;
inline constexpr int JUMP_TO_UNLOCK_BUILDING = 10;
inline constexpr int JUMP_TO_CITY_EVENT = 11;
inline constexpr int JUMP_TO_SPECIAL_SOLIDER_MACHINE = 12;
inline constexpr int ALLIANCE_DONATE = 13;
inline constexpr int GOTO_DAILYREWARD = 14;
}  // namespace gNewPLayerTaskType

// Tasks that a single action of the player completes.
namespace gEverydayTaskType {
inline constexpr int ALLIANCE_HELP = 1;
}  // namespace gEverydayTaskType
