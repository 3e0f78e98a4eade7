/*
 * Builds a kingdom's map as layers in one movable pane and keeps them in step with the camera and
 * the realm's objects. makeLand() creates the layers of a kingdom anew, refreshObjects() fills
 * them, and moved() adapts them whenever the pane moves or the objects change. jump() takes the
 * view to a place, changes the kingdom if it must, and can start a placing or a selection there.
 * The card and the bar outlive a change of kingdom.
 */
#include "app/scene/worldMap/worldMapView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/common/effects/maps/waterForTmx.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/constValue.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/facade/world/mapQuestions.h"
#include "app/scene/worldMap/worldMapOverview.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"

VIEW_CLASS(worldMapView);
VIEW_SAMPLE(worldMapView, [] { return Args{}; });
VIEW_PHASE(worldMapView, rival, [] {
  return Args{Table{{"tilePoint", Table{{"x", 537}, {"y", 471}}}, {"isSelected", true}}};
});
VIEW_PHASE(worldMapView, ally, [] {
  return Args{Table{{"tilePoint", Table{{"x", 409}, {"y", 436}}}, {"isSelected", true}}};
});
VIEW_PHASE(worldMapView, battlefield, [] {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::RUNNING);
  module<pyramidWarCtrl>().pyramidwarEnterReq();
  return Args{Table{{"tilePoint", Table{{"x", 75}, {"y", 77}}},
                    {"toMapScaleData", Table{{"toScale", 0.5}}}}};
});
VIEW_OPERATION(worldMapView, getInstanceAtTile);
VIEW_OPERATION(worldMapView, getClosestInstanceFromManager);
VIEW_OPERATION(worldMapView, getDisplayCenterTilePoint);
VIEW_OPERATION(worldMapView, getCurrentLOD);

namespace {

constexpr double kLeastZoom = 0.02, kMostZoom = 1.4, kUsualZoom = 0.85;
constexpr double kOverviewZoom = 0.07;  // below this zoom the land is one picture
constexpr double kFlight = 0.45;        // seconds
constexpr double kFarthestFlight = 80;  // in tiles; the map jumps to places farther away
constexpr double kSeaMargin = 300;      // how much sea is visible beyond the last tile, in points
constexpr int kSeaTile = 19, kSeaWidth = 14;

// The level of detail for a zoom: the level with the smallest scale that isn't below the zoom.
int lodFor(double zoom) {
  int lod = gWorldLODDef::LOD0;
  // The loop doesn't stop at a match, so the last fitting level wins. That is the smallest scale
  // only if gWorldLODConfig runs from large scales to small ones. A zoom above all scales keeps
  // LOD0.
  for (const WorldLOD& level : gWorldLODConfig)
    if (zoom <= level.scale) lod = level.LOD;
  return lod;
}

Point ownCity() {
  CityTile city = playerCity().getCurCityPos();
  return {double(city.x), double(city.y)};
}

}  // namespace

void worldMapView::ctor(const Args& params) {
  pane_ = node().add(make<mapPane>());
  const Display& display = Stage::get().display();
  pane_->setSize(display.width, display.fullHeight());
  // The pane starts below node() by the inset, so placeCard() has to add the pane's position to
  // the points it gets from it.
  pane_->setY(-display.insetBottom);
  pane_->setZoomRange(kLeastZoom, kMostZoom);
  pane_->onMove(own([this] { moved(); }));
  pane_->onTouch(own([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap() && !touch.isTaken)
      tapped(pane_->toMap(pane_->toNode(touch.at)));
  }));
  tip_ = createView<worldMapTip>();
  node().addChild(tip_.node(), 1);
  tip_->hide();
  // moved() isn't enough to place the card: a selected march moves while the map rests. The timer
  // also drops the selection once a button of the card has hidden it.
  node().every(0, own([this](double) { placeCard(); }));
  // The bar and `tip_` have to exist before makeLand(), which hides the card and, through moved(),
  // writes to the bar's label.
  makeBar();
  makeLand(module<gametop>().getMapID());
  const Point city = ownCity();
  pane_->show(worldMapPlace::of(city.x, city.y), middle(), kUsualZoom);
  if (params[0].isTable()) jump(params[0].table(), true);
}

void worldMapView::onExitOther() {
  wasAway_ = true;
  if (Node* pointer = VornDGetWorldMapFaceToDistanceNode()) pointer->setVisible(false);
  VornDRemovePyramidBattleMapView();
}

void worldMapView::onEnterOther() {
  // On the first entry the flag is still false, as makeLand() has already loaded the objects. The
  // exchange resets it, so one absence causes one refresh.
  if (std::exchange(wasAway_, false)) refreshObjects();
  showBattleButtons();
}

// Shows a battlefield's buttons, below all panels.
void worldMapView::showBattleButtons() {
  VornDRemovePyramidBattleMapView();
  if (!isOnStage() || !panelLayer() || mapClassType() != gKingdomClassType::pyramid) return;
  Ref<Node> buttons = createView("pyramidBattleMapView").node();
  buttons->setName("pyramidBattleMapView");
  panelLayer()->addChild(buttons, -1);
}

// ---- the land

void worldMapView::makeLand(int kingdom) {
  kingdom_ = kingdom;
  isAtHome_ = kingdom == module<gametop>().getMapID();
  worldMapDefine::currentMapKindomID = kingdom;
  const int kingdomClass = mapClassType();
  side_ = sideOfMap(kingdomClass);
  node().fields().set("mapClassType", kingdomClass);
  // Selection and placing refer to tiles of the old map. The placing's buttons are children of
  // node(), so removeAllChildren() below wouldn't take them away.
  deselect();
  endPlacing();
  pane_->map().removeAllChildren();
  land_ = VornDTMXTiledMap::create("tileMaps/kingdom_" + std::to_string(kingdomClass) + ".json");
  land_->getLayer("tile")->setSurround(kSeaTile, kSeaWidth);
  VornDAddWaterForTmx(*land_);
  land_->setPosition(worldMapPlace::of(-0.5, -0.5) - land_->origin());
  pane_->map().addChild(land_, kLandLayer);
  overview_ = pane_->map().add(make<worldMapOverview>(kingdomClass, side_), kSeaLayer);
  territory_ = pane_->map().add(make<worldMapTerritory>(), kTerritoryLayer);
  cursor_ = pane_->map().add(make<Node>(), kCursorLayer);
  things_ = pane_->map().add(make<worldMapThings>(*land_), kThingsLayer);
  marches_ = pane_->map().add(make<worldMapMarches>(kingdom_), kMarchesLayer);
  names_ = pane_->map().add(make<worldMapNames>(), kNamesLayer);
  const double width = side_ * worldMapPlace::kHalfWidth,
               height = side_ * worldMapPlace::kHalfHeight;
  // The land is a diamond that reaches `width` to either side of the origin and 2 * `height` down
  // from it. With the margin, y runs from -2 * height - 300 to 300.
  pane_->setArea({-width - kSeaMargin, -2 * height - kSeaMargin, 2 * (width + kSeaMargin),
                  2 * (height + kSeaMargin)});
  refreshObjects();
  showBattleButtons();
}

// Renews the objects, then the open card, by comparing the selected tile before and after. A thing
// there is shown afresh, a vanished one closes the card, and a bare tile is shown again because
// its holder may have changed. A selected march counts as no thing, so its card is left alone.
void worldMapView::refreshObjects() {
  const auto chosen = [this] {
    return selection_ && !selection_->march ? things_->at(selection_->x, selection_->y) : nullptr;
  };
  const bool wasThere = chosen();
  showObjects(module<realmMap>().objects(kingdom_));
  if (!tip_->isShown()) return;
  if (const MapThing* thing = chosen()) {
    tip_->showThing(*thing);  // the place may have a new owner
  } else if (wasThere) {
    deselect();
  } else if (selection_ && !selection_->march) {
    showLand(selection_->x, selection_->y);
  }
}

void worldMapView::showObjects(const std::vector<MapObject>& objects) {
  things_->setObjects(objects);
  territory_->setThings(things_->things());
  names_->reset();
  moved();
}

int worldMapView::mapClassType() const {
  return worldMapDefine::getKingdomMapClassByKingdomId(kingdom_);
}

// ---- the camera

// Whether the view reaches beyond the water tiles that surround the land. Out there, `overview_`
// draws the sea.
bool worldMapView::seesSea(const Rect& seen) const {
  // Tiles run diagonally across the screen, so any corner of the view can be the farthest out, and
  // a single one beyond the water is enough.
  const double low = -kSeaWidth * worldMapWoods::kSpan, high = side_ - low;
  for (Point corner : {seen.corner(), Point{seen.right(), seen.y}, Point{seen.x, seen.top()},
                       Point{seen.right(), seen.top()}}) {
    const Point tile = worldMapPlace::tileAt(corner);
    if (std::min(tile.x, tile.y) < low || std::max(tile.x, tile.y) > high) return true;
  }
  return false;
}

// The order of the last calls matters. showPlace() sets `shownX_` and `shownY_`, from which
// showWayHome() takes the distance and movePlacing() the tile. showWayHome() also hides the
// pointer if it covers the card, which placeCard() must have moved before.
void worldMapView::moved() {
  const double zoom = pane_->mapZoom();
  const Rect seen = pane_->seen();
  lod_ = lodFor(zoom);
  const bool isFar = zoom < kOverviewZoom;
  land_->setVisible(!isFar);
  overview_->setLandShown(isFar);
  overview_->setVisible(isFar || seesSea(seen));
  land_->getLayer("tile")->setFilterShown(lod_ < gWorldLODDef::LOD3);
  things_->show(seen, zoom, lod_);
  names_->show(*things_, zoom, lod_);
  territory_->setZoom(zoom);
  marches_->show(seen, zoom);
  placeCard();
  showPlace();
  showWayHome();
  movePlacing();
}

void worldMapView::jump(const Table& to, bool isAtOnce) {
  using namespace worldMapLayInstanceTypeDef;
  const int kingdom = to["kingdomID"].integer(kingdom_);
  // A player who was watching this battle may have joined it since. Then their city is on this map.
  const bool isAtHome = kingdom == module<gametop>().getMapID();
  if (kingdom != kingdom_ || isAtHome != isAtHome_) {
    makeLand(kingdom);
    isAtOnce = true;
  }
  Table tile = to["tilePoint"].table();
  if (!tile.has("x")) return;
  VorDCloseWordResourceMap();
  const int x = tile["x"].integer(), y = tile["y"].integer();
  const Point now = worldMapPlace::tileAt(pane_->toMap(middle()));
  isAtOnce |= std::hypot(now.x - x, now.y - y) > kFarthestFlight;
  isAtOnce |= to["isQuickSelect"].isTrue();
  const MapThing* thing = things_->at(x, y);
  // Without `toScale` a jump may zoom in but not out: a zoom of 0.5 becomes 0.85, and 1.2 stays.
  const double zoom = to["toMapScaleData"]["toScale"].num(std::max(kUsualZoom, pane_->mapZoom()));
  const bool isSelected = to["isSelected"].isTrue() || to["isSearch"].isTrue();
  deselect();
  // An ordinary jump doesn't end the placing: the player may look for room all over the kingdom.
  if (const int kind = to["layInstance"].integer(); isSelected || kind != layInstanceNone)
    beginPlacing(kind, to["layInstanceData"]);
  pane_->flyTo(thing ? thing->middle : worldMapPlace::of(x, y), middle(), zoom,
               isAtOnce ? 0 : kFlight, own([this, x, y, isSelected] {
                 // The tile is looked up again on arrival, since the objects may have been renewed
                 // during the flight.
                 if (isSelected) select(x, y);
               }));
}

void worldMapView::onShow(const Table& otherData) {
  if (!otherData.isEmpty()) jump(otherData, true);
}
