#include "app/facade/world/mapQuestions.h"

#include <algorithm>

#include "app/common/panels/sceneViews.h"
#include "app/common/rules/planeGeometry.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/overall/gametop.h"
#include "app/state/world/worldMapDefine.h"

bool VornDIsWatchingPyramidBattle() {
  return worldMapDefine::currentMapKindomID &&
         worldMapDefine::isPyramidKingdomID(*worldMapDefine::currentMapKindomID) &&
         !worldMapDefine::isInPyramid();
}

bool VornDIsLookMyKingdom() {
  const std::optional<int>& shown = worldMapDefine::currentMapKindomID;
  return !shown || *shown == module<gametop>().getKingdomID();
}

Value VornDClickFromKingManager() { return worldMapDefine::kingdomStatusManager; }

bool VornDIsWorldMap() { return VornDCurrentSceneShowView("worldMapView"); }

bool VornDIsWorldMapLODShow(int showLOD) {
  sceneView* map = VornDCurrentSceneShowView("worldMapView");
  if (!map) return true;
  bool isKingdom = map->node().field("mapClassType") == gKingdomClassType::normal;
  return !isKingdom || map->call("getCurrentLOD").num() <= showLOD;
}

void VornDRemovePyramidBattleMapView() {
  Node* panels = panelLayer();
  if (Node* map = panels ? panels->child("pyramidBattleMapView") : nullptr) map->removeFromParent();
}

std::optional<CityTile> VornDhaveAllianceMainBuilding() {
  for (const TerritoryBuilding& main :
       module<allianceTerritoryAPI>().getAllianceMainBuildingInfo()) {
    if (main.status() == gAllianceBuildingStatus::NONE) break;
    return main.getPos();
  }
  return {};
}

namespace {

struct LandNeed {
  double size = 1, radius = 2;
};

LandNeed landNeed(SiteId bid) {
  Table info = worldMapDefine::getAllianceBuildInfo(bid);
  return {info["size"].num(1), info["radioation"].num(2)};
}

Rect land(SiteId bid, double x, double y) {
  LandNeed need = landNeed(bid);
  double side = 2 * need.radius + need.size;
  return {x - need.radius, y - need.radius, side, side};
}

}  // namespace

bool VornDCheckAtkAlliancebuildId(SiteId bid, CityTile pos) {
  Rect wanted = land(bid, pos.x, pos.y);
  return std::ranges::any_of(
      module<allianceMgr>().getTerritoryData().values(), [&](const Value& building) {
        Value at = building["pos"];
        Rect taken = land(building["bid"], at["x"].num() - 1, at["y"].num() - 1);
        return VornDRectIntersectsRect(wanted, taken, true);
      });
}
