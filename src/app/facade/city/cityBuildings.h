// The player's city, with the same functions for both editions. It is no error to ask about a
// building that the city doesn't have: its level is -1, and it is neither built nor idle nor
// locked.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/queueCtrl.h"

class cityBase;
struct CityTile;

// A controller of the player, by name; null if there is none. VornDGetModule also returns null
// while nobody is logged in.
PlayerModule* VornDGetCtrl(std::string_view ctrlName);
PlayerModule* VornDGetModule(std::string_view moduleName);

// The controller of the city in the edition that is played, and the rules and descriptions of
// buildings, which both editions share.
cityBase& gCityCtrl();
namespace gCityltCtrl = zym_cityltCtrl;
namespace gBuildLogic = buildLogic;
namespace gBuildDescribeRead = zym_buildDescribeRead;

std::string gGetBuildIcon(BuildingId bid, bool fromMemory = false);
std::string gGetBuildName(BuildingId bid);
CityTile gGetCityPos();

// ---- levels
// Every building of that id: [{bid, lv}], in the second edition with its dynamicId.
Table gGetBuildIdLvList(BuildingId bid);
// The highest level that the castle's level allows. In the second edition, the level of the highest
// such building in the city.
int gGetBuildMaxUnlockLv(BuildingId bid);

// ---- what stands in the city
int gGetBuildCount(BuildingId bid);
int gGetHospitalCount();
bool gHasBuilding(BuildingId bid);       // whatever its level and state
bool gHasBuiltBuilding(BuildingId bid);  // finished at least once
bool gHasIdleBuilding(BuildingId bid);   // built, with no work in progress
bool gHasCollege();
bool gHasMiracle();
bool gHasHospital();
bool gHasMarket();
bool gHasFortress();
bool gHasHallOfWar();
bool gHasBlackSmith();
bool gHasWishingWell();
bool gHasBuiltCollege();
bool gHasBuiltWishingWell();
bool gHasIdleBlackSmith();
bool gHasIdleWishingWell();

// ---- upgrades
bool gIsBuildUpgrading(BuildingId bid);     // the first building of that id
bool gIsBuildingUpgrading(BuildingId bid);  // any building of that id; the second edition only
bool gIsCollegeUpgrading();

// ---- locks
bool gIsBuildLocked(BuildingId bid);
bool gIsHallOfWarLocked();
bool gIsCollegeLocked();
bool gIsBarLocked();  // in spite of its name: whether the bar has been built
bool gCanUseHallOfWar();
bool gIsGuideV2Player();
// A rule from the server's constants: which building unlocks something, and at which level.
struct UnlockRule {
  int bid = 0, lv = 0;
  bool isReached() const { return gGetBuildLv(bid) >= lv; }
};
UnlockRule unlockRule(std::string_view constant);
struct FormationLock {
  bool isLocked = false;
  int bid = 0, lv = 0;  // the building and the level that unlock the formation
  explicit operator bool() const { return isLocked; }
};
FormationLock gFormationIsLocked();

// ---- effects of a building's level
double gGetForgeSpeed();
double gGetBaseResource();
double gGetBaseDefence();

// ---- the two builders
int gGetFreeBuildQueueType();
int gGetChargeBuildQueueType();
// The queue that runs while the second builder is hired; nothing otherwise.
std::optional<Queue> gGetBuilderTractQueue();
bool gHasPersitChargeBuildQueue();  // whether the second builder is permanent
bool gCanUseChargeBuildQueue();
bool gHasChargeBuildQueueLock();
int gGetBidFromBuildQueue(const Queue& queue);

// Moves the city's view to the castle. From the world map (`viewName` is "worldMapView"), opens the
// city first, and calls `openView` afterwards; otherwise never calls it.
void gGotoCastle(std::string_view viewName, const Fn<void()>& openView = {});

int VornDGetCityStyle();  // one of gCityStyle

// A BUILD_TYPE: OUTER for farms, mines, tents, hospitals and the material workshop, otherwise
// INNER.
int VornDGetBuildTypeByBid(BuildingId buildBid);
int VornDGetBuildTypeByIndex(const Value& buildIndex);
bool VornDIsFixedBuild(int buildIndex);
