// Buildings of the first edition's city.
#pragma once

#include <string_view>

namespace BUILDID {
// The ids fall into blocks of a hundred: 101 to 122 without a gap, then the blocks from 201 and
// from 301. Code that loops over a block must expect holes, since 208 and 209 are not defined.
inline constexpr int CASTLE = 101;
inline constexpr int WALLS = 102;
inline constexpr int TURRET = 103;
inline constexpr int WATCH_TOWER = 104;
inline constexpr int DEPOT = 105;
inline constexpr int EVENT_CENTER = 106;
inline constexpr int TRAVEL_MERCHANT = 107;
inline constexpr int HARBOR = 108;
inline constexpr int TROOP_DETAILS = 109;
inline constexpr int HELP = 110;
inline constexpr int EMBASSY = 111;
inline constexpr int MARKET = 112;
inline constexpr int COLLEGE = 113;
inline constexpr int WISHING_WELL = 114;
inline constexpr int BLACK_SMITH = 115;
inline constexpr int STABLES = 116;
inline constexpr int RANGE = 117;
inline constexpr int CHARIOT_PLANT = 118;
inline constexpr int BARRACKS = 119;
inline constexpr int FORTRESS = 120;
inline constexpr int DRILL_GROUDS = 121;
inline constexpr int HALL_OF_WAR = 122;
inline constexpr int FARM = 201;
inline constexpr int SAWMILL = 202;
inline constexpr int IRON_MINE = 203;
inline constexpr int STEEL = 204;
inline constexpr int MILITARY_TENT = 205;
inline constexpr int HOSTPITAL = 206;
inline constexpr int CRYSTAL_MINE = 207;
// The same number as buildIndexDef::index_Material_WorkShop in cityBuildConstDef.h, so here the id
// and the slot agree. That is no general rule: 302 is ELITE_PALACE as an id but
// index_LeisureCenter as a slot.
inline constexpr int MATERIAL_WORKSHOP = 210;
inline constexpr int MIRACLE = 301;
inline constexpr int ELITE_PALACE = 302;
inline constexpr int WATER_WHEEL = 303;

// Buildings that only the second edition has; in the first, these ids match nothing.
inline constexpr int BAR = -308;
// This is 309, the number of fixedBuildDef::ResurrectionHall, with its sign turned. Comparing it
// with a positive id is therefore false, which lets shared code name the building without a
// separate branch.
inline constexpr int RESURECTION_HALL = -309;
}  // namespace BUILDID

namespace BUILD_STATE {
// A building state is one of these values, not a set of flags: 3 is DEMOLISHING, not BUILDING and
// UPGRADEING together. Test it with ==, not with bit operations.
inline constexpr int NORMAL = 0;
inline constexpr int BUILDING = 1;
inline constexpr int UPGRADEING = 2;
inline constexpr int DEMOLISHING = 3;
inline constexpr int TRAINING = 4;
inline constexpr int TRAP_BUILDING = 5;
inline constexpr int TREATING = 6;
inline constexpr int STUDYING = 7;
inline constexpr int LOCK = 8;
inline constexpr int PROMOTIONING = 9;
}  // namespace BUILD_STATE

namespace BUILD_TYPE {
inline constexpr int INNER = 0;
inline constexpr int OUTER = 1;
}  // namespace BUILD_TYPE

// What a building panel is opened for.
namespace BUILD_OPERATE_TYPE {
// These are plain numbers too. UNLOCK_BUILD has its own value, 5, and cannot be made by combining
// UNLOCK (4) and BUILD (0).
inline constexpr int BUILD = 0;
inline constexpr int DEMOLISH = 1;
inline constexpr int UPGRADE = 2;
inline constexpr int EXCHANGE = 3;
inline constexpr int UNLOCK = 4;
inline constexpr int UNLOCK_BUILD = 5;
}  // namespace BUILD_OPERATE_TYPE

// How a boost of a building's output is paid for.
namespace BUILD_EXCHANGE_MODE {
// GOLD is 0, so a mode left at zero means paying with gold rather than "not chosen".
inline constexpr int GOLD = 0;
inline constexpr int TOOLS = 1;
inline constexpr int FREE = 2;
}  // namespace BUILD_EXCHANGE_MODE

// Columns of a building in the configuration.
namespace BUILD_ATTR {
// These keys are all lower case, unlike several in BUILD_LVINFO, such as "preCond". A lookup that
// respects case needs the exact spelling.
inline constexpr std::string_view BID = "bid";
inline constexpr std::string_view BTYPE = "btype";
inline constexpr std::string_view BMAXCOUNT = "bmaxcount";
inline constexpr std::string_view ISDEMOLISH = "isdemolish";
inline constexpr std::string_view ISEXCHANGE = "isexchange";
inline constexpr std::string_view ISBUILD = "isbuild";
inline constexpr std::string_view ISUPGRADE = "isupgrade";
inline constexpr std::string_view INITLV = "initlv";
inline constexpr std::string_view MAXLV = "maxlv";
inline constexpr std::string_view OPENWL = "openwl";
inline constexpr std::string_view SETLV = "setlv";
}  // namespace BUILD_ATTR

// Columns of a building's level in the configuration.
namespace BUILD_LVINFO {
// "bid" and "btype" are also keys in BUILD_ATTR, so the key alone does not tell which of the two
// tables a value came from.
inline constexpr std::string_view BID = "bid";
inline constexpr std::string_view BLV = "blv";
inline constexpr std::string_view PRECOND = "preCond";
inline constexpr std::string_view COSTRES = "costRes";
inline constexpr std::string_view COSTTIME = "costTime";
inline constexpr std::string_view EXP = "exp";
inline constexpr std::string_view POWER = "power";
// The constant and its column have different names: this one reads "kingdomPoint", while KINGDOMLV
// below reads "kingdomLv".
inline constexpr std::string_view KINGDOM_LV_EXP = "kingdomPoint";
inline constexpr std::string_view KINGDOMLV = "kingdomLv";
inline constexpr std::string_view BTYPE = "btype";
inline constexpr std::string_view SUBNUM = "subNum";
inline constexpr std::string_view NEXTSUB = "nextSub";
inline constexpr std::string_view NEEDVIP = "needVip";
inline constexpr std::string_view REWARD = "reward";
}  // namespace BUILD_LVINFO

// Looks of the castle.
namespace BUILD_CASTLE_MODEL {
// The numbers 4 to 7 are not defined, and after 25 the list jumps to 100. Check a look against the
// constants instead of testing for a range from 0 to the highest value.
inline constexpr int CLASSICAL = 0;
inline constexpr int NEWKINGASCEND = 1;
inline constexpr int KING = 2;
inline constexpr int WARLV = 3;
inline constexpr int HORNOR = 8;
inline constexpr int FROZEN = 9;
inline constexpr int LOVE = 10;
inline constexpr int WOLF = 11;
inline constexpr int RAMADAN = 12;
inline constexpr int THUNDER = 13;
inline constexpr int THUNDER_EX = 14;
inline constexpr int SUMMER = 15;
inline constexpr int TECHNOLOGY = 16;
inline constexpr int March = 17;
inline constexpr int TRAIN = 18;
inline constexpr int AncientRemain = 19;
inline constexpr int STRONGESTKING = 20;
inline constexpr int NWEYEAR = 21;
inline constexpr int DRAGON = 22;
inline constexpr int ROSHAN = 23;
inline constexpr int FIRE = 24;
inline constexpr int valentine2021 = 25;
inline constexpr int LVL_0 = 100;
inline constexpr int LVL_1 = 101;
}  // namespace BUILD_CASTLE_MODEL
inline constexpr int BUILD_CASTLE_MODEL_DEFAULT = BUILD_CASTLE_MODEL::CLASSICAL;

// Looks of the walls.
namespace BUILD_WALL_MODEL {
// Each wall look has the same number as the castle look of the same name: 0, 12, 100 and 101. Keep
// the two lists in step if one of these numbers changes. Other castle looks, such as KING (2),
// have no wall constant here.
inline constexpr int CLASSICAL = 0;
inline constexpr int LVL_0 = 100;
inline constexpr int LVL_1 = 101;
inline constexpr int RAMADAN = 12;
}  // namespace BUILD_WALL_MODEL

// Effects over the castle that come with a title.
namespace BUILD_TITLE_EFFECT {
inline constexpr int KINGDOM_GUARD = 8058001;
inline constexpr int KINGDOM_PILLAR = 8058002;
inline constexpr int BEAUTIFUL_TOWN = 8058003;
inline constexpr int NO_ONE_PLAYER = 8058004;
inline constexpr int XIBUZHIXING = 8058005;
inline constexpr int HUANGYEPIAOKE = 8058006;
inline constexpr int YINGYONGQIANGSHOU = 8058007;
}  // namespace BUILD_TITLE_EFFECT

// What the cargo ship brings.
namespace BUILD_HUOCHUAN_TYPE {
inline constexpr int NONE = 0;
inline constexpr int SIGN = 1;
inline constexpr int REWARD = 2;
inline constexpr int MONTHLY = 3;
inline constexpr int PREMIUM_VIP_MALL = 4;
}  // namespace BUILD_HUOCHUAN_TYPE
// The default is no cargo at all, so a ship whose type was never set does not announce a reward.
inline constexpr int BUILD_HUOCHUAN_TYPE_DEFAULT = BUILD_HUOCHUAN_TYPE::NONE;

namespace BUILD_COMMON_LUMP {
inline constexpr int COMMON_CASTLE_LUMP = 1;
inline constexpr int COMMON_NIGHT_LUMP_LOW = 2;
inline constexpr int COMMON_NIGHT_LUMP_HIGH = 3;
}  // namespace BUILD_COMMON_LUMP

namespace gCityWallStatus {
// These start at 1, so 0 is none of the three. NORMAL is 1 here but 0 in BUILD_STATE, so a wall
// status must not be compared with a building state.
inline constexpr int NORMAL = 1;
inline constexpr int DAMAGE = 2;
inline constexpr int DESTRUCTION = 3;
}  // namespace gCityWallStatus
