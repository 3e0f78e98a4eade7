// The cloud-peak war of four camps from several servers.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

namespace gGentingBattleSeasonState {
inline constexpr int CLOSE = 1, MATCH = 2, ACTIVITY = 3, RESULT = 4;
}  // namespace gGentingBattleSeasonState

// The stage of the season that a kingdom is in.
namespace gGentingBattleKingdomState {
inline constexpr int MATCH = 100, HOME = 101, CROSS = 102, WAIT = 103, CLOUD = 104, RESULT = 105;
}  // namespace gGentingBattleKingdomState

namespace gGentingBattleActivityState {
inline constexpr int STAGE_1 = 201, STAGE_2 = 202, STAGE_3 = 203, STAGE_4 = 204;
}  // namespace gGentingBattleActivityState

namespace gCloudKingdomRewardType {
inline constexpr int personalPoint = 1, kingdomPoint = 2, personalRank = 3, kingdomRank = 4;
}  // namespace gCloudKingdomRewardType

namespace gCloudCrossRewardType {
inline constexpr int personalPoint = 1, kingdomPoint = 2;
}  // namespace gCloudCrossRewardType

namespace gCloudRewardType {
inline constexpr int personalPoint = 1, kingdomPoint = 2, personalRank = 3, allianceRank = 4,
                     kingdomRank = 5;
}  // namespace gCloudRewardType

namespace CLOUDPEAK_CAMP {
inline constexpr int EAST = 1, SOUTH = 2, WEST = 3, NORTH = 4, NONE = 5;
}  // namespace CLOUDPEAK_CAMP

namespace CLOUDPEAK_BUILDING_TYPE {
inline constexpr int center = 1, big = 2, small = 3;
}  // namespace CLOUDPEAK_BUILDING_TYPE

namespace CLOUDPEAK_MSG_TYPE {
inline constexpr int WAR_DATA = 1;
inline constexpr int OCCUPY_ALLIANCE_CHANGE = 2;
inline constexpr int CAMP_BOSS_BUFF_LIST = 3;
inline constexpr int CITY_POS = 4;
inline constexpr int CAMP_SCORE = 5;
inline constexpr int BOSS_REFRESH_TIME = 6;
inline constexpr int PLAYER_SCORE = 7;
inline constexpr int TEAM_SCORE = 8;
inline constexpr int WAR_SETTLE = 9;
inline constexpr int WAR_GM = 10;
inline constexpr int CAMP_PLAYER_NUM = 11;
}  // namespace CLOUDPEAK_MSG_TYPE

namespace CLOUDPEAK_CITY_DETAIL_TYPE {
inline constexpr int GAIN = 1, SCORE = 2;
}  // namespace CLOUDPEAK_CITY_DETAIL_TYPE

// Text key of a kingdom's stage; empty for a stage without a title.
constexpr std::string_view CLOUDPEAK_TITLE(int kingdomState) {
  switch (kingdomState) {
    case gGentingBattleKingdomState::HOME:
      return "Teamfight_text_63";
    case gGentingBattleKingdomState::CROSS:
      return "Teamfight_text_69";
    case gGentingBattleKingdomState::WAIT:
    case gGentingBattleKingdomState::CLOUD:
      return "Teamfight_text_70";
  }
  return {};
}

// The number shown for a stage of the activity.
constexpr std::string_view CLOUDPEAK_STAGE_VALUE(int activityState) {
  switch (activityState) {
    case gGentingBattleActivityState::STAGE_1:
      return "1";
    case gGentingBattleActivityState::STAGE_2:
      return "2";
    case gGentingBattleActivityState::STAGE_3:
      return "3";
    case gGentingBattleActivityState::STAGE_4:
      return "4";
  }
  return {};
}

// Text key of a camp's name; empty for NONE.
constexpr std::string_view CLOUDPEAK_CAMP_NAME(int camp) {
  switch (camp) {
    case CLOUDPEAK_CAMP::EAST:
      return "Teamfight_text_03";
    case CLOUDPEAK_CAMP::SOUTH:
      return "Teamfight_text_04";
    case CLOUDPEAK_CAMP::WEST:
      return "Teamfight_text_05";
    case CLOUDPEAK_CAMP::NORTH:
      return "Teamfight_text_06";
  }
  return {};
}

// The two buildings that a camp attacks, in this order.
struct CloudPeakTargets {
  int buildings[2];
};
inline constexpr auto CLOUDPEAK_CAMP_ATK_BUILD = definitionMap<int, CloudPeakTargets>({
    {CLOUDPEAK_CAMP::EAST, {3012, 3013}},
    {CLOUDPEAK_CAMP::SOUTH, {3019, 3018}},
    {CLOUDPEAK_CAMP::WEST, {3001, 3024}},
    {CLOUDPEAK_CAMP::NORTH, {3006, 3007}},
});

// A camp's area, in tiles.
struct CloudPeakRange {
  int x, y, width, height;
};
inline constexpr auto CLOUDPEAK_CAMP_RANGE = definitionMap<int, CloudPeakRange>({
    {CLOUDPEAK_CAMP::EAST, {270, 0, 29, 29}},
    {CLOUDPEAK_CAMP::SOUTH, {270, 270, 29, 29}},
    {CLOUDPEAK_CAMP::WEST, {0, 270, 29, 29}},
    {CLOUDPEAK_CAMP::NORTH, {0, 0, 29, 29}},
});

// The pictures of a dragon, by its id.
struct CloudPeakDragon {
  std::string_view frame, frame_small, frame_icon, icon, bg, light;
};
inline constexpr auto CLOUDPEAK_DRAGON_ASSETS = definitionMap<int, CloudPeakDragon>({
    {16,
     {"ydzz_yellowdragkuang_big.png", "ydzz_yellowdragkuang_small.png", "ydzz_dragon_tu.png",
      "ydzz_tulong.png", "ydzz_yellowdragondi.png", "ydzz_yellowdragon.png"}},
    {17,
     {"ydzz_buledragonkuang_big.png", "ydzz_buledragonkuang_small.png", "shenshou13.png",
      "ydzz_shuilong.png", "ydzz_buledragondi.png", "ydzz_buledragon.png"}},
    {18,
     {"ydzz_reddragonkuang_big.png", "ydzz_reddragonkuang_small.png", "shenshou12.png",
      "ydzz_huolong.png", "ydzz_reddragondi.png", "ydzz_reddragon.png"}},
    {19,
     {"ydzz_greendragonkuang_big.png", "ydzz_greendragonkuang_small.png", "ydzz_dragon_feng.png",
      "ydzz_fenglong.png", "ydzz_greendragondi.png", "ydzz_greendragon.png"}},
});
