/*
 * Answers questions about the player's own city, and gives both editions one set of free functions
 * for it. Where the editions differ, gzym() picks the controller, queue type or message at each
 * call. The checks for presence, locks and work mostly go through building(), which sees one
 * building per id. Nothing is cached here, so an answer holds only for the moment of the call.
 * gGotoCastle, in contrast, acts: it sends messages that move the view.
 */
#include "app/facade/city/cityBuildings.h"

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/overall/gametop.h"
#include "engine/scene/stage.h"

namespace {

// The first building with that id; nothing if the city has none.
std::optional<Building> building(BuildingId bid) {
  if (gzym()) return module<zym_cityCtrl>().getBuildDataByBuildId(bid);
  std::optional<BuildCell> cell = module<cityCtrl>().getBuildCell(bid, {});
  return cell ? std::optional(cell->info()) : std::nullopt;
}

// False for a city without the building, whatever the state in question, so "not locked" doesn't
// prove that the building exists. If several buildings share the id, the first one decides.
bool isInState(BuildingId bid, int state) {
  std::optional<Building> found = building(bid);
  return found && found->state() == state;
}

double valueOfLevel(int bid, std::string_view column) {
  return cityltCtrl::buildLvInfo(bid, gGetBuildLv(bid), column).num();
}

}  // namespace

PlayerModule* VornDGetCtrl(std::string_view ctrlName) { return playerModule(ctrlName); }

PlayerModule* VornDGetModule(std::string_view moduleName) {
  return gametop::isLoggedIn() ? playerModule(moduleName) : nullptr;
}

cityBase& gCityCtrl() { return playerCity(); }

std::string gGetBuildIcon(BuildingId bid, bool fromMemory) {
  return buildDescribeRead::getIcon(bid, fromMemory);
}
std::string gGetBuildName(BuildingId bid) { return buildDescribeRead::getName(bid); }
CityTile gGetCityPos() { return playerCity().getCurCityPos(); }

// ---- levels

Table gGetBuildIdLvList(BuildingId bid) {
  Table levels;
  if (gzym()) {
    for (const Building& b : module<zym_cityCtrl>().getBuildDataList(bid))
      levels.push(Table{{"bid", bid}, {"lv", b.lv()}, {"dynamicId", b.dynamicId()}});
  } else {
    for (const BuildCell& cell : module<cityCtrl>().getBuildCellList(bid))
      levels.push(Table{{"bid", bid}, {"lv", cell.info().lv()}});
  }
  return levels;
}

int gGetBuildMaxUnlockLv(BuildingId bid) {
  return gzym() ? int(playerCity().getBuildMaxLv(bid)) : playerCity().getBuildMaxUnlockLv(bid);
}

// ---- what stands in the city

int gGetBuildCount(BuildingId bid) { return playerCity().getBuildCount(bid); }
int gGetHospitalCount() { return gGetBuildCount(BUILDID::HOSTPITAL); }
bool gHasBuilding(BuildingId bid) { return building(bid).has_value(); }

bool gHasBuiltBuilding(BuildingId bid) {
  std::optional<Building> found = building(bid);
  // In the first edition the state must not be BUILDING either; in the second, the level alone
  // decides. A level 3 building in the state UPGRADEING passes here but fails gHasIdleBuilding,
  // which wants NORMAL.
  if (!found || found->lv() <= 0) return false;
  return gzym() || found->state() != BUILD_STATE::BUILDING;
}

bool gHasIdleBuilding(BuildingId bid) {
  std::optional<Building> found = building(bid);
  return found && found->lv() > 0 && found->state() == BUILD_STATE::NORMAL;
}

bool gHasCollege() { return gHasBuilding(BUILDID::COLLEGE); }
bool gHasMiracle() { return gHasBuilding(BUILDID::MIRACLE); }
bool gHasHospital() { return gHasBuilding(BUILDID::HOSTPITAL); }
// Only counts a market that has been built: a locked one can't send anything.
bool gHasMarket() { return gHasBuiltBuilding(BUILDID::MARKET); }
bool gHasFortress() { return gHasBuilding(BUILDID::FORTRESS); }
bool gHasHallOfWar() { return gHasBuilding(BUILDID::HALL_OF_WAR); }
bool gHasBlackSmith() { return gHasBuilding(BUILDID::BLACK_SMITH); }
bool gHasWishingWell() { return gHasBuilding(BUILDID::WISHING_WELL); }
bool gHasBuiltCollege() { return gHasBuiltBuilding(BUILDID::COLLEGE); }
bool gHasBuiltWishingWell() { return gHasBuiltBuilding(BUILDID::WISHING_WELL); }
bool gHasIdleBlackSmith() { return gHasIdleBuilding(BUILDID::BLACK_SMITH); }
bool gHasIdleWishingWell() { return gHasIdleBuilding(BUILDID::WISHING_WELL); }

// ---- work in buildings

bool gIsBuildUpgrading(BuildingId bid) { return isInState(bid, BUILD_STATE::UPGRADEING); }
bool gIsCollegeUpgrading() { return gIsBuildUpgrading(BUILDID::COLLEGE); }

bool gIsBuildingUpgrading(BuildingId bid) {
  if (!gzym()) return false;
  // Goes through the whole list, so with two buildings of the id, an upgrade of the second is
  // enough, while gIsBuildUpgrading would look at the first alone.
  for (const Building& b : module<zym_cityCtrl>().getBuildDataList(bid))
    if (b.state() == ZYM_BUILD_STATE::UPGRADEING) return true;
  return false;
}

// ---- locks

bool gIsBuildLocked(BuildingId bid) { return isInState(bid, BUILD_STATE::LOCK); }
bool gIsHallOfWarLocked() { return gIsBuildLocked(BUILDID::HALL_OF_WAR); }
bool gIsCollegeLocked() { return gIsBuildLocked(BUILDID::COLLEGE); }
bool gIsBarLocked() { return gHasBuiltBuilding(ZYM_BUILDID::BAR); }

bool gCanUseHallOfWar() {
  return module<allianceMgr>().getOwnAid() > 0 && gGetCastleLv() >= CASTLE_LV6_LIMITED;
}

bool gIsGuideV2Player() { return gzym() || module<cityCtrl>().isV2GuidePlayer(); }

UnlockRule unlockRule(std::string_view constant) {
  // The constant holds the building and the level with a semicolon between them: "403;6" becomes
  // bid 403 and lv 6.
  std::vector<std::string> parts =
      VornDStringSplit(constantRead::getValueByKey(constant).text(), ";");
  // Keeps both indexes below valid even if the constant has no semicolon. Parts after the second
  // are dropped.
  parts.resize(2);
  return {Value(parts[0]).integer(), Value(parts[1]).integer()};
}

FormationLock gFormationIsLocked() {
  UnlockRule rule = unlockRule("FORMATION_UNLOCK_LV");
  // Either reason is enough. A city without the building isn't "locked" by state, but its level of
  // -1 is below a required level of, say, 5, so the formation still counts as locked. The rule is
  // returned as well, so that callers can name the requirement.
  return {gIsBuildLocked(rule.bid) || !rule.isReached(), rule.bid, rule.lv};
}

// ---- effects of a building's level

double gGetForgeSpeed() { return valueOfLevel(BUILDID::BLACK_SMITH, "forgeSpeed"); }
double gGetBaseResource() { return valueOfLevel(BUILDID::WISHING_WELL, "capacity"); }
double gGetBaseDefence() { return valueOfLevel(BUILDID::WALLS, "defValue"); }

// ---- the two builders

int gGetFreeBuildQueueType() {
  return gzym() ? gQueueTypeDef::zym_free_build_queue : gQueueTypeDef::free_build_queue;
}

int gGetChargeBuildQueueType() {
  return gzym() ? gQueueTypeDef::zym_charge_build_queue : gQueueTypeDef::charge_build_queue;
}

// The second edition has a separate tracker queue in queueCtrl. In the first, the charge queue of
// the current city is itself the sign that the builder is hired.
std::optional<Queue> gGetBuilderTractQueue() {
  if (gzym()) return module<queueCtrl>().queryQueue(gQueueTypeDef::zym_build_tracker_time);
  return module<cityCtrl>().getCurCity().queryQueue(gQueueTypeDef::charge_build_queue);
}

bool gHasPersitChargeBuildQueue() {
  return module<buffCtrl>().isBuffOpen(gConstValue::RECHARGE_BUILD_BUFF_ID);
}

// One of the two is enough: the queue stands for a hire that is running, the buff for a permanent
// one. The buff is looked up only if there is no queue.
bool gCanUseChargeBuildQueue() { return gGetBuilderTractQueue() || gHasPersitChargeBuildQueue(); }

bool gHasChargeBuildQueueLock() {
  return !module<queueCtrl>().queryQueue(gQueueTypeDef::zym_build_tracker_time) &&
         !gHasPersitChargeBuildQueue();
}

// The editions store the building's id under different keys, so code that serves both should read
// it through this function.
int gGetBidFromBuildQueue(const Queue& queue) {
  return queue.data()[gzym() ? "build_type" : "bid"].integer();
}

// ---- the way to the castle

namespace {

constexpr int kCastleSlot = 1050;
constexpr double kTimeToCastle = 0.5;

// The target for the first edition's city view. On a display 640 wide and 1136 high, xOffset is
// 320 + 150 = 470, or 321 if VornDFIsRA() holds, and yOffset is 1136 - 400 = 736.
Table offsetToCastle() {
  const Display& display = Stage::get().display();
  return {{"msg", "MESSAGE_MAINCITYVIEW_OFFSET_BUILD"},
          {"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
          {"scale", 0.5},
          {"xOffset", display.width / 2 + (VornDFIsRA() ? 1 : 150)},
          {"yOffset", display.height - 400},
          {"buildIndex", kCastleSlot},
          {"noOffsetDuration", true},
          {"noScaleDuration", true}};
}

}  // namespace

void gGotoCastle(std::string_view viewName, const Fn<void()>& openView) {
  bool isOnMap = viewName == "worldMapView";
  if (gzym()) {
    Table way{{"msg", "MESSAGE_ZYM_CITY_GOTO"}, {"bid", BUILDID::CASTLE}};
    if (!isOnMap) return VornDSendMessage("MESSAGE_ZYM_CITY_GOTO", way);
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}, {"otherData", way}});
    // The city of this edition doesn't take a callback, so the view opens after a delay.
    if (openView) VornDDelayCallOnce("gGotoCastle", openView, kTimeToCastle);
    return;
  }
  Table way = offsetToCastle();
  if (!isOnMap) return VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD", way);
  if (openView) {
    // The lambda needs its own copy: openView is a reference that may no longer be valid when the
    // city calls the handle, after this function has returned.
    way.set("handle", [openView](const Args&) { openView(); });
    way.set("delay", kTimeToCastle);
  }
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}, {"otherData", way}});
}

int VornDGetCityStyle() { return module<dressCtrl>().getCityStyle(); }

// The comparison becomes 1 or 0: 200 and 299 give 1, while 199 and 300 give 0.
int VornDGetBuildTypeByBid(BuildingId buildBid) {
  double bid = buildBid.num();
  return bid >= 200 && bid <= 299;
}

int VornDGetBuildTypeByIndex(const Value& buildIndex) {
  double index = buildIndex.num();
  return index >= 1100 && index <= 1199;
}

bool VornDIsFixedBuild(int buildIndex) {
  using namespace cityBuildConstDef;
  // Relies on the numeric order of the constants: a new index between these two ends counts as
  // fixed, too. The workshop is compared on its own, in addition to the range.
  return (buildIndex >= buildIndexDef::index_LeisureCenter &&
          buildIndex <= buildIndexDef::index_ResurrectionHall) ||
         buildIndex == buildIndexDef::index_Material_WorkShop;
}
