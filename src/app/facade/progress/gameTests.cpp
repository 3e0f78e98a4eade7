#include "app/facade/progress/gameTests.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/planeGeometry.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/textPattern.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/backpackDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/guideDef.h"
#include "app/constdef/kingdomDef.h"
#include "app/constdef/queueTypeDef.h"
#include "app/constdef/worldMapDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/progress/mainScreenConditions.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/dressCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

// ---- what the player has reached

bool VornDIsPetBuildingLocked() {
  if (gzym()) return !module<zym_cityCtrl>().isBuildUnlocked(ZYM_BUILDID::PET);
  return gGetCastleLv() < VrnDGetConstValue("PET_UNLOCK_LV").num();
}

bool VornDIsHuntAndXunluoLocked() {
  return gGetCastleLv() < VrnDGetConstValue("HUNT_AND_XUNLUO").num();
}

bool gCityLayoutUnLocked() {
  return unlockRule("EDIT_MODE_UNLOCK_LV").isReached() &&
         gBuildLogic::isAllDirtyUnlocked(gCityCtrl());
}

bool gHeroCanDraw() { return unlockRule("HERODARWCARDUNLOCK").isReached(); }
bool gIsAllObstacleDemolished() { return gBuildLogic::isAllDirtyUnlocked(gCityCtrl()); }

bool VornDIsAutoUseResource() {
  constexpr int kCastleLv = 8;
  return gGetCastleLv() >= kCastleLv;
}

bool VornDIsNewWestQuset(int kid) { return VrnDGetConstValue("NEW_WEST_TASK_OPEN").num() <= kid; }

bool VornDIsCashServer() {
  constexpr int kTestsGifts = 2;
  std::vector<std::string> pieces =
      VornDSplitString(VornDGetConstantValue("CASH_GIFT_TEST_SWITCH").text(), ";");
  int type = 1;
  // Each type holds from its kingdom up to the next.
  for (const Value& pair :
       serviceFunctions::tableFormat(Table::listOf(pieces), {"kid", "type"}).values()) {
    if (pair["kid"].num() > VornDGetSourceKid()) break;
    type = pair["type"].integer();
  }
  return type == kTestsGifts;
}

bool VornDCheckChangeName() {
  constexpr int kRenameItem = 500101;
  std::string name = module<lordInfoCtrl>().getBaseInfo().nickName();
  auto match = TextPattern("rider*").find(name);
  bool isGiven = match && name.substr(match->begin, match->end - match->begin) == "rider";
  return isGiven && module<backpackCtrl>().getItemCount(kRenameItem) >= 1;
}

bool VornDRescueTaskQueueExist() {
  return module<queueCtrl>().queryQueue(gQueueTypeDef::rescue_task).has_value();
}

bool VornDIsHeroine(const Value& heroId) {
  constexpr int kHeroine = 5502007;
  return heroId == kHeroine;
}

// ---- the player, and others

bool VornDIsMale() { return module<lordInfoCtrl>().getLordSex() == 1; }
int VornDGetCityStyle() { return module<dressCtrl>().getCityStyle(); }
bool VornDIsSelfKing() { return worldMapDefine::kingdomStatus() == gKingStatus::king; }

bool VornDIsWatchingPyramidBattle() {
  return worldMapDefine::currentMapKindomID &&
         worldMapDefine::isPyramidKingdomID(*worldMapDefine::currentMapKindomID) &&
         !worldMapDefine::isInPyramid();
}

bool VornDIsClassBPlayerOfABTest() {
  constexpr long long before = 3492353, after = 3542353;
  long long id = module<gametop>().getPlayerID();
  return id > before && id < after && id % 2 == 0;
}

bool VornDIsBeautyOpenForClassB() {
  return askModule("beautyCtrl", "firstBeautyUnlocked").isTrue();
}

int VornDTodayLeftSeconds() {
  constexpr long long day = 24 * 60 * 60;
  long long now = (long long)(serviceFunctions::systemTime()) + gZeroTimeZoneDiffTime();
  return int(day - now % day);
}

bool VornDIsLookMyKingdom() {
  const std::optional<int>& shown = worldMapDefine::currentMapKindomID;
  return !shown || *shown == module<gametop>().getKingdomID();
}

Value VornDClickFromKingManager() { return worldMapDefine::kingdomStatusManager; }

bool gCheckLogout(const Value& uid) { return module<lordInfoCtrl>().isUidSealed(uid); }
std::string gLogoutName(const Value& uid) {
  return "lord" + serviceFunctions::create7NoRepeatNumber(uid);
}

// ---- levels and ids

ShownLevel VornDGetBuildWarLv(int buildLv) {
  gBuildLogic::WarLevel war = gBuildLogic::isBuildWarLv(buildLv);
  if (war.isWarLv && war.warLv > 0) return {true, war.warLv};
  return {false, std::min(buildLv, CASTLE_MAXLV_NOWAR)};
}

std::optional<int> JudgeItemType(const Value& itemId) {
  const double id = itemId.num();
  for (const IdRange& range : ID_RANGE)
    if (id >= range.START && id <= range.END) return range.IDTYPE;
  return {};
}

// ---- gifts

bool VornDIsAllianceGiftItem(const Value& itemId) {
  return backpackltCtrl::getItemType(itemId) == gItemType::ALLIANCE_GIFT;
}

void gShowAllianceGiftTip(const Value& itemId, Node* target) {
  if (!VornDIsAllianceGiftItem(itemId)) return;
  Handle<basePanel> tip = VornDCreatePanel("allianceGiftItemTip");
  tip->show();
  tip->initData({itemId, Value(target)});
}

bool VornDIsCashPurchaseGift(const Value& giftId) {
  return askModule("cashPurchaseCtrl", "isNotRelated", {giftId}).isTrue();
}
bool VornDIsGoldTrainGift(const Value& giftId) {
  return askModule("goldTrainCtrl", "isNotRelated", {giftId}).isTrue();
}

// ---- the main screen and what it shows

namespace {

// Whether the player is past the chapter that opens the entrance.
bool isPastEntranceChapter() {
  Value chapter = askModule("kestPlayerChapterTaskCtrl", "getCurChapterID");
  if (chapter.num() == 0) return hasOperation("kestPlayerChapterTaskCtrl", "getCurChapterID");
  Value needed = askModule("zym_playerVersionRead", "getCurConfitionByDiffType",
                           {"BTN_MAINUI_BOTTOM", VornDGetChapterVersion_zym()});
  return needed[1].num() < chapter.num();
}

}  // namespace

bool VornDGetZymMainBottomIsOpen() { return !gzym() || VornDCheckUiBottom(); }

bool VornDGetZymActivtyEntranceIsOpen() {
  if (!gzym() || VornDGuideVersion_zym() < gGuideVersionDef_zym::version_1) return true;
  return gGetCastleLv() >= CASTLE_LV6_LIMITED && isPastEntranceChapter();
}

bool VornDCheckFirstRechargeNodeVisible() {
  constexpr int kCastleLv = 3;
  return VornDGuideVersion_zym() < gGuideVersionDef_zym::version_1 ||
         askModule("rechargeActivityCtrl", "getIsAccountFirstRecharge") == false ||
         gGetCastleLv() >= kCastleLv;
}

bool VornDIsAllianceMainShow() {
  return gzym() && VornDSearchPanelFromManagerByName("allianceMainView");
}

bool VornDIsWorldMap() { return VornDCurrentSceneShowView("worldMapView"); }

bool VornDIsWorldMapLODShow(int showLOD) {
  sceneView* map = VornDCurrentSceneShowView("worldMapView");
  if (!map) return true;
  bool isKingdom = map->node().field("mapClassType") == gKingdomClassType::normal;
  return !isKingdom || map->call("getCurrentLOD").num() <= showLOD;
}

View* gGetMainUi() { return VornDCurrentMainUI(); }

bool VornDIsBuildingNow() {
  return gzym() && isCityRunning() && g_gameFlow::getObject("gamePlay.city")->hasSub("build");
}

bool VornDIsMapMovingNow() {
  return gzym() && askObject(askCity("getMapTouchHandler"), "isMoving").isTrue();
}

[[maybe_unused]] static const bool hearsOfPanels = [] {
  coreHooks().stopNpcSound = VornDStopNpcSound;
  return true;
}();

void VornDStopNpcSound() {
  if (gzym()) askCity("stopAllNpcSound");
}

void VornDRemovePyramidBattleMapView() {
  Node* panels = panelLayer();
  if (Node* map = panels ? panels->child("pyramidBattleMapView") : nullptr) map->removeFromParent();
}

// ---- the alliance's land

namespace {

struct LandNeed {
  double size = 1, radius = 2;
};

LandNeed landNeed(const Value& bid) {
  Table info = worldMapDefine::getAllianceBuildInfo(bid);
  return {info["size"].num(1), info["radioation"].num(2)};
}

Rect land(const Value& bid, double x, double y) {
  LandNeed need = landNeed(bid);
  double side = 2 * need.radius + need.size;
  return {x - need.radius, y - need.radius, side, side};
}

}  // namespace

bool VornDCheckAtkAlliancebuildId(const Value& bid, CityTile pos) {
  Rect wanted = land(bid, pos.x, pos.y);
  return std::ranges::any_of(
      module<allianceMgr>().getTerritoryData().values(), [&](const Value& building) {
        Value at = building["pos"];
        Rect taken = land(building["bid"], at["x"].num() - 1, at["y"].num() - 1);
        return VornDRectIntersectsRect(wanted, taken, true);
      });
}
