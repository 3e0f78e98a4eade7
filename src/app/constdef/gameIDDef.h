// The id space: every countable thing (a building, a troop, gold, an item) has one id in it.
#pragma once

#include <string_view>

#include "app/constdef/attributeDef.h"
#include "app/constdef/definition.h"

// Resources and currencies. A `_SAFE` id is the protected amount of that resource.
namespace gIDDef {
inline constexpr int GOLD = 1001;
inline constexpr int FOOD = 1002;
inline constexpr int WOOD = 1003;
inline constexpr int IRON = 1004;
inline constexpr int MITHRIL = 1005;
inline constexpr int STEEL = 1006;
inline constexpr int STAMINA = 1007;
inline constexpr int EXP = 1008;
inline constexpr int VIP_POINT = 1009;
inline constexpr int FREE_WISH_TIMES = 1010;
inline constexpr int ALLIANCE_SCORE = 1011;
inline constexpr int ALLIANCE_HONOR = 1012;
inline constexpr int COPPER = 1013;
inline constexpr int DRAGON_COIN = 1014;
inline constexpr int TIME = 1015;
inline constexpr int HT_POINT = 1016;
inline constexpr int VIP_30_DAY = 1017;
inline constexpr int MILITARY_POINT = 1018;
inline constexpr int MILITARY_EXPLOIT = 1019;
inline constexpr int ELITE_POINT = 1020;
inline constexpr int PET_POINT = 1021;
inline constexpr int FOOD_SAFE = 1022;
inline constexpr int WOOD_SAFE = 1023;
inline constexpr int IRON_SAFE = 1024;
inline constexpr int MITHRIL_SAFE = 1025;
inline constexpr int S_VIP_POINT = 1026;
inline constexpr int CRYSTAL = 1027;
inline constexpr int CRYSTAL_SAFE = 1028;
inline constexpr int DEVIL_VALLEY_POINT = 1031;
inline constexpr int FANFAN_CARD = 1032;
inline constexpr int REMAINSWAR_POINT = 1033;
inline constexpr int PET_SCORE = 1034;
inline constexpr int SPAR = 1041;
inline constexpr int THIRD_CASH = 1042;
inline constexpr int PVE_POINT = 1043;
inline constexpr int ALLIANCE_FOOD = 1044;
inline constexpr int ALLIANCE_WOOD = 1045;
inline constexpr int ALLIANCE_IRON = 1046;
inline constexpr int ALLIANCE_MITHRIL = 1047;
inline constexpr int BLESS_POINT = 1048;
inline constexpr int ROSE_SEED = 1049;
inline constexpr int RESCUE_VALUE = 1053;
inline constexpr int MEIGUIHUAYUAN = 1054;
inline constexpr int LORD_TICKET = 4000;

// Whether an id is one of these resources and currencies. All other ids are items, troops,
// buildings, …
constexpr bool isKnown(int id) {
  return (id >= GOLD && id <= CRYSTAL_SAFE) || (id >= DEVIL_VALLEY_POINT && id <= PET_SCORE) ||
         (id >= SPAR && id <= ROSE_SEED) || id == RESCUE_VALUE || id == MEIGUIHUAYUAN ||
         id == LORD_TICKET;
}
}  // namespace gIDDef

// Classes of ids. The class of a single currency has the same number as its id, and callers rely on
// this.
namespace gIDType {
inline constexpr int BUILD = 1;
inline constexpr int TROOP = 2;
inline constexpr int INEER_CITY = 4;
inline constexpr int OUTER_CITY = 5;
inline constexpr int QUEUE = 6;
inline constexpr int TROOP_PROPERTY = 7;
inline constexpr int HERO = 8;
inline constexpr int HEROINE = 9;
inline constexpr int TOWER_EFFECT = 10;
inline constexpr int ITEM = 11;
inline constexpr int LORD_SKILL_BATTLE = 12;
inline constexpr int LORD_SKILL_DEVELOP = 13;
inline constexpr int LORD_SKILL_ASSIST = 14;
inline constexpr int NPC = 15;
inline constexpr int PACKAGE = 16;
inline constexpr int ACT_STRONGEST_LORD = 17;
inline constexpr int DRESS = 18;
inline constexpr int SAFE_RES = 19;
inline constexpr int EQUIPMENT = 20;
inline constexpr int FAKE_ITEM = 21;
inline constexpr int PACKAGE_TWO = 22;

inline constexpr int GOLD = 1001;
inline constexpr int STAMINA = 1007;
inline constexpr int EXP = 1008;
inline constexpr int VIP_POINT = 1009;
inline constexpr int FREE_WISH_TIMES = 1010;
inline constexpr int ALLIANCE_SCORE = 1011;
inline constexpr int ALLIANCE_HONOR = 1012;
inline constexpr int COPPER = 1013;
inline constexpr int DRAGON_COIN = 1014;
inline constexpr int TIME = 1015;
inline constexpr int HT_POINT = 1016;
inline constexpr int VIP_30_DAY = 1017;
inline constexpr int MILITARY_POINT = 1018;
inline constexpr int MILITARY_EXPLOIT = 1019;
inline constexpr int ELITE_POINT = 1020;
inline constexpr int S_VIP_POINT = 1026;
inline constexpr int DEVIL_VALLEY_POINT = 1031;
inline constexpr int REMAINSWAR_POINT = 1033;
inline constexpr int LORD_TICKET = 4000;

inline constexpr int CITYRES = 1002;   // the city resources
inline constexpr int HEROITEM = 1027;  // not the crystal, whose id is the same number
}  // namespace gIDType

struct IdRange {
  int IDTYPE;
  int START;
  int END;  // the last id of the range
};

// Sorted by START and free of overlaps, so that a class can be found by binary search.
inline constexpr IdRange ID_RANGE[] = {
    {gIDType::BUILD, 101, 301},
    {gIDType::TROOP, 401, 999},
    {gIDType::GOLD, 1001, 1001},
    {gIDType::CITYRES, 1002, 1006},
    {gIDType::STAMINA, 1007, 1007},
    {gIDType::EXP, 1008, 1008},
    {gIDType::VIP_POINT, 1009, 1009},
    {gIDType::FREE_WISH_TIMES, 1010, 1010},
    {gIDType::ALLIANCE_SCORE, 1011, 1011},
    {gIDType::ALLIANCE_HONOR, 1012, 1012},
    {gIDType::COPPER, 1013, 1013},
    {gIDType::DRAGON_COIN, 1014, 1014},
    {gIDType::HT_POINT, 1016, 1016},
    {gIDType::VIP_30_DAY, 1017, 1017},
    {gIDType::MILITARY_POINT, 1018, 1018},
    {gIDType::MILITARY_EXPLOIT, 1019, 1019},
    {gIDType::ELITE_POINT, 1020, 1020},
    {gIDType::SAFE_RES, 1022, 1025},
    {gIDType::CITYRES, 1027, 1027},
    {gIDType::SAFE_RES, 1028, 1028},
    {gIDType::INEER_CITY, 1050, 1099},
    {gIDType::OUTER_CITY, 1100, 1199},
    {gIDType::QUEUE, 1200, 1220},
    {gIDType::TROOP_PROPERTY, 1301, 1324},
    {gIDType::HERO, 1400, 1499},
    {gIDType::HEROINE, 1500, 1599},
    {gIDType::TOWER_EFFECT, 2000, 2999},
    {gIDType::NPC, 3001, 3030},
    {gIDType::LORD_TICKET, 4000, 4999},
    {gIDType::ACT_STRONGEST_LORD, 7001, 7010},
    {gIDType::ITEM, 100000, 999999},
    {gIDType::LORD_SKILL_BATTLE, 1100000, 1199999},
    {gIDType::LORD_SKILL_DEVELOP, 1200000, 1299999},
    {gIDType::LORD_SKILL_ASSIST, 1300000, 1399999},
    {gIDType::PACKAGE, 1400000, 1499999},
    {gIDType::PACKAGE_TWO, 1500000, 1599999},
    {gIDType::HEROITEM, 5800000, 5802999},
    {gIDType::EQUIPMENT, 6000000, 6999999},
    {gIDType::DRESS, 9002100, 9002999},
    {gIDType::TROOP, 10000401, 10009999},
    {gIDType::FAKE_ITEM, 20000000, 20099999},
};

// The order in which resources are listed, by the id as text; lower numbers come first.
inline constexpr auto gIDSortMap = definitionMap<std::string_view, int>({
    {"1018", -2},  // MILITARY_POINT
    {"1019", -1},  // MILITARY_EXPLOIT
    {"1001", 1},   // GOLD
    {"1002", 2},   // FOOD
    {"1003", 3},   // WOOD
    {"1004", 4},   // IRON
    {"1005", 5},   // MITHRIL
    {"1006", 6},   // STEEL
    {"1007", 7},   // STAMINA
    {"1008", 8},   // EXP
    {"1009", 9},   // VIP_POINT
    {"1010", 10},  // FREE_WISH_TIMES
    {"1011", 11},  // ALLIANCE_SCORE
    {"1012", 12},  // ALLIANCE_HONOR
    {"1013", 13},  // COPPER
    {"1014", 14},  // DRAGON_COIN
    {"1015", 15},  // TIME
    {"1016", 16},  // HT_POINT
    {"1017", 17},  // VIP_30_DAY
    {"1020", 20},  // ELITE_POINT
});

// The bonus target that stands for the output of a city resource.
inline constexpr auto gResIdRefNewAttribute = definitionMap<int, int>({
    {gIDDef::WOOD, gAttrTargetDef::WOOD},
    {gIDDef::FOOD, gAttrTargetDef::FOOD},
    {gIDDef::IRON, gAttrTargetDef::IRON},
    {gIDDef::MITHRIL, gAttrTargetDef::GEM},
});

// Fallbacks for configured images that may be missing.
namespace gDefaultPNG {
inline constexpr std::string_view NONE = "icon_item_common.png";
inline constexpr std::string_view ITEM = "icon_item_common.png";
inline constexpr std::string_view ITEM_BG = "frame_item_base_01.png";
inline constexpr std::string_view RECHARGE_POPBG = "bg_recharge_content_06.png";
inline constexpr std::string_view RECHARGE_PAGEBG = "bg_recharge_content_06.png";
inline constexpr std::string_view RECHARGE_TINYPAGE = "bg_recharge_tiny_06.png";
inline constexpr std::string_view RECHARGE_MONTHLY_PAGE = "bg_goods.png";
inline constexpr std::string_view ACTIVITY_ICON = "icon_activity_match.png";
inline constexpr std::string_view ACTIVITY_BG = "bg_activity_03.png";
inline constexpr std::string_view MAIL_INFOBG = "bg_mailinfo_attacksuccess.png";
}  // namespace gDefaultPNG
