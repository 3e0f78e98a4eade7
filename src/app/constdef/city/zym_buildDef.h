// Buildings and the city grid of the second edition.
#pragma once

#include <string_view>

#include "app/constdef/city/buildDef.h"
#include "app/constdef/tile.h"

// A forward declaration is enough because Value appears here just as a reference. The .cpp file
// includes the full type.
class Value;

// Building ids: those of the first edition, and more.
namespace ZYM_BUILDID {
using namespace BUILDID;

// Because of the using directive, ZYM_BUILDID::X finds a constant declared here before it looks in
// BUILDID. Reusing a first edition name here would silently replace that id for users of this
// namespace.
inline constexpr int DESIGN = 123;
inline constexpr int QINGBAO_STATION = 124;
inline constexpr int WISH_FOUNTAIN = 125;
inline constexpr int RESCUE_STATION = 126;
inline constexpr int FARM_BASE = 304;
inline constexpr int SAWMILL_BASE = 305;
inline constexpr int IRON_BASE = 306;
inline constexpr int STEEL_BASE = 307;
inline constexpr int BAR = 308;
inline constexpr int RESURECTION_HALL = 309;
inline constexpr int TROOPS_TRAIN = 312;
inline constexpr int GROCERY = 313;
inline constexpr int SALON = 314;
inline constexpr int CLOCK_TOWER = 319;
inline constexpr int BARBERSHOP = 320;
inline constexpr int BANK = 321;
inline constexpr int ROAD = 322;
inline constexpr int BUILDER_HUB = 323;
inline constexpr int THEATER = 324;
inline constexpr int CIRCUS = 325;
inline constexpr int PHOTO_STUDIO = 326;
inline constexpr int WILD_1 = 327;
inline constexpr int WILD_2 = 328;
inline constexpr int WILD_3 = 329;
inline constexpr int PET = 330;
inline constexpr int EGG = 345;
inline constexpr int TRAIN_ATTACH = 401;
inline constexpr int HOT_BALLOON = 402;
// The carriages are numbered 997 + n for n from 0 to 2.
inline constexpr int CARRIAGE_0 = 997;
inline constexpr int CARRIAGE_1 = 998;
inline constexpr int CARRIAGE_2 = 999;
}  // namespace ZYM_BUILDID

namespace ZYM_BUILD_STATE {
inline constexpr int NORMAL = 0;
inline constexpr int BUILDING = 1;
inline constexpr int UPGRADEING = 2;
inline constexpr int DEMOLISHING = 3;
// The states aren't dense: 4 to 7 have no constant, so a table indexed by state needs 9 entries or
// a lookup by key.
inline constexpr int LOCK = 8;
}  // namespace ZYM_BUILD_STATE

namespace ZYM_BUILD_TYPE {
inline constexpr int CITY = 1;
inline constexpr int RESOURCE = 2;
inline constexpr int TRANSPORT = 3;
inline constexpr int DECORATION = 4;
inline constexpr int OBSTACLE = 5;
}  // namespace ZYM_BUILD_TYPE

// Looks of the castle.
namespace ZYM_BUILD_CASTLE_MODEL {
// The classical look is 0, while the others lie between 500 and 535 with gaps at 513, 527 to 529
// and 533. A look should be checked against the constants, not against the range.
inline constexpr int CLASSICAL = 0;
inline constexpr int HORNOR = 500;
inline constexpr int NEWKINGASCEND = 501;
inline constexpr int KING = 502;
inline constexpr int WOLF = 503;
inline constexpr int FROZEN = 504;
inline constexpr int TECHNOLOGY = 505;
inline constexpr int HALLOWEEN = 506;
inline constexpr int CHRISTMAS2020 = 507;
inline constexpr int SNOWMAN = 508;
inline constexpr int LOVER = 509;
inline constexpr int RUSTPUNK = 510;
inline constexpr int DISESELPUNK = 511;
inline constexpr int GUNNROSE = 512;
inline constexpr int NIGHTMARE = 514;
inline constexpr int ICESNOW = 515;
inline constexpr int LOVETILLDEATH = 516;
inline constexpr int TRAIN = 517;
inline constexpr int TIANKONG_BAZHU = 518;
inline constexpr int TIANJI_QISHI = 519;
inline constexpr int ZHANGYU = 520;
inline constexpr int MODERN = 521;
inline constexpr int SUMMER = 522;
inline constexpr int Mechanical = 523;
inline constexpr int JuLun = 524;
inline constexpr int JuLong = 525;
inline constexpr int GUANCEYIJI = 526;
inline constexpr int DeathDesert = 530;
inline constexpr int LeiNiao = 531;
inline constexpr int ToryFatory = 532;
inline constexpr int ICE = 534;
inline constexpr int STARDRAGON = 535;
}  // namespace ZYM_BUILD_CASTLE_MODEL

struct CityGridSize {
  int width;
  int height;
};

// The full grid has 41 * 41 = 1681 tiles. With one bit for each tile, road data needs 211 bytes
// before Base64, so changing this size also changes the length that gEmptyRoadStr must have.
inline constexpr CityGridSize gCityTileSize{41, 41};
// Seven tiles smaller than gCityTileSize in both directions: 34 * 34 = 1156 of the 1681 tiles.
inline constexpr CityGridSize gCityShowSize{34, 34};

// These ids tell what a tile holds and aren't indexes from tileXyToTileIndex. As an index, 1 would
// be the tile {0, 1}, while here it is a road.
inline constexpr int TILE_ID_UNOPEN = -2;
inline constexpr int TILE_ID_ROAD = 1;
inline constexpr int TILE_ID_BUILDING = 2;
inline constexpr int TILE_ID_DIRTY = 6;

// A city without roads: one bit for each tile, in Base64.
inline constexpr std::string_view gEmptyRoadStr =
    "AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA"
    "AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA"
    "AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA"
    "==";
// Two neighbouring tiles in column 21, listed from the higher y to the lower. Their indexes are
// 21023 and 21022.
inline constexpr CityTile gTwoCastleRoad[] = {{21, 23}, {21, 22}};
inline constexpr CityTile gFirstPathStartPos{7, 29};

// Areas covered by dirt.
inline constexpr int gFirstDirtyId = 1;
inline constexpr int gSpecialLockedDirtyId = 2;
// A count, not an id. Ids numbered on from gFirstDirtyId would run from 1 to 9, so a loop over
// them must include 9.
inline constexpr int gDirtyAreaCount = 9;

namespace ZYM_CITY_LAYER_ID {
inline constexpr int NORMAL = 1;
inline constexpr int OPERATION = 2;
inline constexpr int GUIDE = 3;
}  // namespace ZYM_CITY_LAYER_ID

// Ground of the city.
namespace gCityStyle {
inline constexpr int WASTELAND = 1;
inline constexpr int GRASS = 2;
}  // namespace gCityStyle

// Whose city is shown: the player's own, that of another player, or a saved layout.
namespace gCityMode {
inline constexpr int city = 1;
inline constexpr int homepage = 2;
inline constexpr int layout = 3;
}  // namespace gCityMode

namespace gCityLayoutState {
inline constexpr int idle = 1;
inline constexpr int wait = 2;
inline constexpr int done = 3;
}  // namespace gCityLayoutState

namespace gCityEventType {
inline constexpr int rescue = 1;
inline constexpr int army = 2;
inline constexpr int duel = 3;
}  // namespace gCityEventType

// What an event is attached to.
namespace gCityEventAttachType {
inline constexpr int npc = 1;
inline constexpr int building = 2;
}  // namespace gCityEventAttachType

// Where the player is sent after losing an event battle.
namespace gEventGuideType {
// This list isn't gCityEventType, although both start with rescue = 1: 2 is train here but army
// there.
inline constexpr int rescue = 1;
inline constexpr int train = 2;
inline constexpr int upgrade_hero = 3;
inline constexpr int upgrade_hero_groups = 4;
inline constexpr int qingbao_task = 5;
}  // namespace gEventGuideType

namespace gEventVersionDef_zym {
inline constexpr int version_1 = 1;
inline constexpr int version_2 = 2;
inline constexpr int version_3 = 3;
inline constexpr int version_4 = 4;
inline constexpr int version_5 = 5;
inline constexpr int version_6 = 6;
}  // namespace gEventVersionDef_zym

// Passed to gEventBuildingDynamicId, this event gives the building id 10000 + 41001 = 51001.
inline constexpr int gSpecialEventId = 41001;

inline constexpr int gUnlockWallsTaskId = 4522007;
inline constexpr int gUnlockWallsChapterId = 5150200;

namespace gBuildUnlockType {
inline constexpr int none = 0;
inline constexpr int repair = 1;
inline constexpr int seize = 2;
}  // namespace gBuildUnlockType

namespace gBuildTitleShowType {
inline constexpr int hide = 0;
inline constexpr int show = 1;
inline constexpr int click_show = 2;
}  // namespace gBuildTitleShowType

namespace gSkinId {
inline constexpr int lock = 888;
// A skin id. ZYM_BUILDID::CARRIAGE_2 is also 999, so the number alone doesn't tell which of the
// two is meant.
inline constexpr int tmp_castle = 999;
}  // namespace gSkinId

namespace gNpcVisiblePriority {
inline constexpr int low = 0;
// Leaves room between low (0) and guide for further priorities.
inline constexpr int guide = 10;
}  // namespace gNpcVisiblePriority

// Packs a tile into one number: {21, 23} becomes 21023. The result can be undone when y is between
// 0 and 999. Beyond that it runs into the neighbouring column: {0, 1000} and {1, 0} both give
// 1000.
constexpr int tileXyToTileIndex(int x, int y) { return x * 1000 + y; }
// Undoes tileXyToTileIndex, also for negative x. C++ division rounds towards zero, so negative
// indexes are first lowered by 999 to round down instead. For -1, x is -1000 / 1000 = -1 and y is
// -1 + 1000 = 999. Without this x would be 0 and y -1. An index within 999 of the smallest int
// would overflow in the subtraction.
constexpr CityTile tileIndexToTileXy(int index) {
  int x = index >= 0 ? index / 1000 : (index - 999) / 1000;
  return {x, index - x * 1000};
}
// Not constexpr, unlike the int overload, so constant expressions need the latter.
CityTile tileIndexToTileXy(const Value& index);  // the index is a number or its text

// The id of the building that carries a city event.
constexpr int gEventBuildingDynamicId(int eventId) { return 10000 + eventId; }
