/*
 * Answers questions about the levels of the player's buildings and turns a level into display
 * text. The getters for single buildings pass a fixed id to gGetBuildLv, which asks one of two
 * controllers depending on gzym(). The castle's level and the highest level of a kind come from
 * playerCity() instead. buildingLevelText relies on VornDGetBuildWarLv to choose between a war
 * level and a plain one.
 */
#include "app/facade/city/buildLevel.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/zym_cityCtrl.h"

namespace {
constexpr int kNoBuilding = -1;
}

int gGetBuildMaxLv(BuildingId bid) { return playerCity().getBuildMaxLv(bid); }

int gGetBuildLv(BuildingId bid) {
  // Either lookup can come back empty, and both then give -1, so test the result before using it
  // as an index or in arithmetic.
  if (gzym()) {
    std::optional<Building> building = module<zym_cityCtrl>().getBuildDataByBuildId(bid);
    return building ? building->lv() : kNoBuilding;
  }
  std::optional<BuildCell> cell = module<cityCtrl>().getBuildCell(bid, {});
  return cell ? cell->info().lv() : kNoBuilding;
}

// ---- the level of the first building of a kind

int gGetCastleLv() { return playerCity().getCastleLv(); }
int gGetDepotLv() { return gGetBuildLv(BUILDID::DEPOT); }
int gGetWishingWellLv() { return gGetBuildLv(BUILDID::WISHING_WELL); }
int gGetCollegeLv() { return gGetBuildLv(BUILDID::COLLEGE); }
int gGetBlackSmithLv() { return gGetBuildLv(BUILDID::BLACK_SMITH); }
int gGetHospitaltLv() { return gGetBuildLv(BUILDID::HOSTPITAL); }
int gGetResurectionHallLv() { return gGetBuildLv(ZYM_BUILDID::RESURECTION_HALL); }
int gGetMiracleLv() { return gGetBuildLv(BUILDID::MIRACLE); }
int gGetWatchTowerLv() { return gGetBuildLv(BUILDID::WATCH_TOWER); }
int gGetHallOfWarLv() { return gGetBuildLv(BUILDID::HALL_OF_WAR); }
int gGetWallLv() { return gGetBuildLv(BUILDID::WALLS); }

ShownLevel VornDGetBuildWarLv(int buildLv) {
  gBuildLogic::WarLevel war = gBuildLogic::isBuildWarLv(buildLv);
  // A war level of 0 or less counts as none. The plain level is then capped, so a level of
  // CASTLE_MAXLV_NOWAR + 2 shows as CASTLE_MAXLV_NOWAR.
  if (war.isWarLv && war.warLv > 0) return {true, war.warLv};
  return {false, std::min(buildLv, CASTLE_MAXLV_NOWAR)};
}

std::string buildingLevelText(int buildLv) {
  const ShownLevel level = VornDGetBuildWarLv(buildLv);
  return level.isWarLv ? i18n("common_text_1948", {{"lv", level.lv}})
                       : i18n("common_text_600", {{"level", level.lv}});
}
