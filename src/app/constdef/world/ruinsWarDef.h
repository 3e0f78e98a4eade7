// The ruins war between two camps of teams.
#pragma once

#include <string_view>

namespace RUINS_WAR_STATE {
inline constexpr int NONE = 0, PREPARE = 1, MATCH1 = 2, MATCH2 = 3, MATCH3 = 4, BATTLE = 5,
                     FINISH = 6;
}  // namespace RUINS_WAR_STATE

namespace RUINS_WAR_TEAM_STATE {
inline constexpr int NONE = 0, MATCHING = 1, BATTLE = 2, REST = 3;
}  // namespace RUINS_WAR_TEAM_STATE

namespace REMAIS_WAR_BUILD_TYPE {
inline constexpr int SPRING = 1, DRAGON = 2, ANCIENT = 3, NIGHTMARE = 4;
}  // namespace REMAIS_WAR_BUILD_TYPE

// The `_KEY` constants name a camp in records that are keyed by text.
namespace RW_CAMP {
inline constexpr int SOUTH = 1;
inline constexpr int NORTH = 2;
inline constexpr std::string_view SOUTH_KEY = "1";
inline constexpr std::string_view NORTH_KEY = "2";
}  // namespace RW_CAMP

namespace RW_SPRING_ID {
inline constexpr int SOUTH = 1, NORTH = 2;
}  // namespace RW_SPRING_ID

namespace RW_MSG_TYPE {
inline constexpr int WAR_DATA = 1;
inline constexpr int CAMP_POINTS = 2;
inline constexpr int ADD_TEAM_BUFF = 3;
inline constexpr int REMOVE_TEAM_BUFF = 4;
inline constexpr int UPDATE_TEAM_BUFF = 5;
inline constexpr int ADD_PLAYER_BUFF = 6;
inline constexpr int REMOVE_PLAYER_BUFF = 7;
inline constexpr int OCCUPY_ALLIANCE_CHANGE = 8;
inline constexpr int MOVE_CITY_CD_END_TIME = 9;
inline constexpr int PLAYER_ATK_CITY_WIN = 10;
inline constexpr int BOSS_REFRESH_TIME = 11;
inline constexpr int KILL_BOSS = 12;
inline constexpr int CITY_POS = 13;
inline constexpr int RUINS_WAR_OVER_MOMENT = 14;
inline constexpr int QUEUE_BACK = 15;
}  // namespace RW_MSG_TYPE

// Where a buff came from.
namespace RW_BUFF_SRC {
inline constexpr int KILL_WEST_BOSS = 1, KILL_EAST_BOSS = 2, KILL_RED_NPC = 3, KILL_BLUE_NPC = 4,
                     ATK_WEST_BOSS = 5, ATK_EAST_BOSS = 6, JOIN_RW_BUFF = 7;
}  // namespace RW_BUFF_SRC

namespace RW_WIN_REASON {
inline constexpr int END_TIME = 1, POINTS_DIFF = 2, TEAM_ALL_QUIT = 3;
}  // namespace RW_WIN_REASON

namespace RUINS_BUFF {
inline constexpr int HALLOF_WAR_CAPACITY = 400000, EMBASSY_REINFORCEMENTS = 360000,
                     ARMY_PEOPLE_COUNT = 8;
}  // namespace RUINS_BUFF

// Battles against a boss.
namespace RUNINS_MONSTER_BATTLE_TYPE {
inline constexpr int BLUE_DRAKE = 3101, RED_DRAKE = 3100, ANCIENT_DRAGON = 12,
                     NIGHTMARE_DRAGON = 11;
}  // namespace RUNINS_MONSTER_BATTLE_TYPE

// What earns battle points.
namespace RUNINS_BATTLE_POINT_TYPE {
inline constexpr int DRAGON_BUILDING = 1, RED_DRAKE = 2, BLUE_DRAKE = 3, NIGHTMARE_DRAGON = 4,
                     ANCIENT_DRAGON = 5, KILL_ARMY = 6, ANCIENT_BUILDING = 7,
                     NIGHTMARE_BUILDING = 8;
}  // namespace RUNINS_BATTLE_POINT_TYPE

namespace RUINS_WAR_SEGMENT {
inline constexpr int RUINS_WAR_SEGMENT_1 = 1, RUINS_WAR_SEGMENT_2 = 2, RUINS_WAR_SEGMENT_3 = 3,
                     RUINS_WAR_SEGMENT_4 = 4, RUINS_WAR_SEGMENT_5 = 5, RUINS_WAR_SEGMENT_6 = 6,
                     RUINS_WAR_SEGMENT_7 = 7;
}  // namespace RUINS_WAR_SEGMENT

// Teams, and sharing; times in seconds.
inline constexpr int TEAM_APPROVAL_TYPE_ADD = 1;
inline constexpr int TEAM_APPROVAL_TYPE_INVITED = 2;
inline constexpr int TEAM_MEMBER_MIN = 1;
inline constexpr int TEAM_MEMBER_MAX = 8;
inline constexpr int REMAIS_WAR_HISTORY_SHARE_GOLD = 50;
inline constexpr int REMAIS_WAR_HISTORY_SHARE_CDTIME = 60;
inline constexpr int REMAIS_WAR_TEAM_SHARE_CDTIME = 60;
inline constexpr int RUINS_WAR_NIGHTMARE_BUFF = 5419;

// The castle level that opens the ruins shop.
namespace RW_SHOP_CONDITION {
inline constexpr int CITYLV = 27;
}

struct RuinsWarTile {
  int x, y;
};
inline constexpr RuinsWarTile RW_WAR_REVIVAL_POS[] = {{5, 64}, {64, 5}};

// Mountains that close off the corners of the map.
struct RuinsWarMountain {
  RuinsWarTile tile;
  std::string_view image;
  int offsetX, offsetY;
};
inline constexpr RuinsWarMountain RW_WAR_MOUNTAIN_POS[] = {
    {{2, 2}, "#map_ruins_top.png", -100, -50},
    {{67, 67}, "#map_ruins_bottom.png", 0, 0},
};
