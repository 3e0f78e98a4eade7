// What the player taps on the map, what other modules ask of it, and the bar that shows the place.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/sound.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/scene/worldMap/worldMapFaceToDistance.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/layout/layout.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kBetween = 0.501;  // just over half: between two tiles, the first one counts
// The zoom after a tap from far above, and the seconds to get there.
constexpr double kNearZoom = 0.85, kWayDown = 0.5;
// The room between the selection and the edges of the screen, so that the card stays clear of the
// side buttons and of the arrow that points home.
constexpr double kRoomAside = 282, kRoomAbove = 450, kStepAside = 0.25;
// The room below the selection's ground for the buttons, with captions of two lines.
constexpr double kRoomForButtons = 330;
constexpr double kBattleButtons = 80;  // height of the buttons at the top of a battlefield
// How far the buttons at the top reach down the screen, on a usual map and on a battlefield.
constexpr double kUnderButtons = 186, kUnderBattleButtons = 302;
constexpr Point kBar{452, 168};  // above the main screen's buttons, beside its quest

Value toldOf(const MapThing& thing) {
  Table record = thing.object.table.copy();
  record.set("tilePoint", Table{{"x", thing.x}, {"y", thing.y}});
  return record;
}

bool fits(const Table& record, const Value& param) {
  for (const Table::Entry& e : param.table())
    if (!(record[e.key] == e.value)) return false;
  return true;
}

bool isOneOf(const MapThing& thing, const Value& tiles) {
  if (!tiles.isTable()) return true;
  return std::ranges::any_of(tiles.table().values(), [&](const Value& tile) {
    return thing.covers(tile["x"].integer(), tile["y"].integer());
  });
}

// Whether somebody's army works at the thing.
bool isTakenByPlayer(const MapThing& thing) {
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (MarchQueue march = e.value; march.isWorking() && march.isHeadingFor(thing.x, thing.y))
      return true;
  return false;
}

}  // namespace

void worldMapView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_WORLD_MAP_GOTO_TILEPOINT",
                  [this](const Table& m) { jump(m, false); });
  VornDAddMessage(this, "MESSAGE_WORLD_MAP_SHOW_TROOPTIP", [this](const Table& m) {
    selectMarch(m["moveLineID"], m["isHideMenu"].isTrue());
  });
  auto refresh = [this](const Table&) { refreshObjects(); };
  VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", refresh);
  VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE", refresh);
  VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", refresh);
  VornDAddMessage(this, "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", refresh);
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_MEMBER_UPDATE", "MESSAGE_ALLIANCE_QUIT_SUCCESS",
                    "MESSAGE_ALLIANCE_DISMISS_SUCCESS", "MESSAGE_ALLIACNE_BE_KICKED",
                    "MESSAGE_ALLIACNE_SETTINGS_SUCCESS", "MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS",
                    "MESSAGE_ALLIACNE_DEL_BWLIST_SUCCESS", "MESSAGE_LORDINFO_SHAPE"},
                   refresh);
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_CITYBUFF_ADD", refresh);
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", refresh);
  VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_DRESS_CHANGE", refresh);
  VornDAddMessage(this, "MESSAGE_LORDINFO_BY_UID", hearLord);
  VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO", hearBuilding);
}

// ---- choosing

bool worldMapView::isOther(const Selection& chosen, Point inMap) const {
  if (const auto* march = marches_->under(inMap); march && marches_->isVisible())
    return march->id != chosen.march;
  const MapThing* thing = things_->under(inMap);
  return thing && (chosen.march || thing->x != chosen.x || thing->y != chosen.y);
}

// With a card in view, a tap on the land closes it, and a tap on another thing selects that thing.
void worldMapView::tapped(Point inMap) {
  if (isSecondTap()) return;  // the map has moved since the first of two quick taps
  if (selection_) {
    const bool closesCard = seesSelection() && !isOther(*selection_, inMap);
    deselect();
    if (closesCard) return;
  }
  if (placing_) return;
  VornDPlaySound();
  // From far above, a tap zooms in on a place.
  if (lod_ >= gWorldLODDef::LOD4) return pane_->flyTo(inMap, middle(), kNearZoom, kWayDown);
  if (const auto* march = marches_->under(inMap); march && marches_->isVisible())
    return selectMarch(march->id, false);
  if (const MapThing* thing = things_->under(inMap)) return select(*thing);
  const Point tile = worldMapPlace::tileAt(inMap);
  select(int(std::lround(tile.x)), int(std::lround(tile.y)));
}

void worldMapView::select(const MapThing& thing) {
  selection_ = Selection{thing.middle, 0, thing.x, thing.y, thing.size};
  tip_->showThing(thing);
  showSelection();
}

void worldMapView::select(int tileX, int tileY) {
  if (const MapThing* thing = things_->at(tileX, tileY)) return select(*thing);
  if (std::min(tileX, tileY) < 0 || std::max(tileX, tileY) >= side_) return;
  selection_ = Selection{worldMapPlace::of(tileX, tileY), 0, tileX, tileY, 1};
  showLand(tileX, tileY);
  showSelection();
}

void worldMapView::showLand(int tileX, int tileY) {
  const long long aid = territory_->holderOf(tileX, tileY);
  auto holder = module<realmWorld>().alliance(aid);
  const bool isOwnLand = aid && aid == module<realmWorld>().own().minfo().aid() &&
                         mapClassType() != gKingdomClassType::pyramid;
  tip_->showTile(tileX, tileY,
                 holder ? "[" + holder->property().abbr() + "] " + holder->property().name()
                        : i18n("map_land_free"),
                 isOwnLand && isFree({tileX, tileY}, 1) && mayBuild());
}

void worldMapView::selectMarch(MarchId id, bool isHideMenu) {
  const auto record = module<KingdomMapCell>().localQueueMgr.getQueue(id);
  if (!record) return;
  const int far = record->farKingdom(),
            kingdom = far ? far : module<lordInfoCtrl>().getMapSourceKid();
  if (kingdom != kingdom_ && mapClassType() != gKingdomClassType::pyramid) makeLand(kingdom);
  const worldMapMarches::March* march = marches_->find(id);
  if (!march) return;
  VorDCloseWordResourceMap();
  selection_ = Selection{march->at, march->id};
  tip_->showMarch(*record, isHideMenu);
  if (!pane_->seen().contains(march->at)) pane_->show(march->at, middle());
  showSelection();
}

// Shows the cursor around the selection, and the card over it.
void worldMapView::showSelection() {
  cursor_->removeAllChildren();
  if (selection_->size > 0) {
    Ref<Sprite> corners = make<Sprite>();
    corners->setFrame(mapPictures::find("map_cursor").frame);
    corners->setScale(selection_->size);
    corners->run(repeatForever(
        sequence({scaleTo(0.4, selection_->size * 1.08), scaleTo(0.4, selection_->size)})));
    cursor_->addChild(corners);
    cursor_->setPosition(selection_->place);
  }
  placeCard();
  showWayHome();
  makeRoom();
  noteNewScreen();  // a quick second tap must not hit what the move brings under the finger
}

// Moves the map when the card or the buttons would leave the screen.
void worldMapView::makeRoom() {
  const Point at = pane_->fromMap(selection_->place);
  const bool isBattlefield = mapClassType() == gKingdomClassType::pyramid;
  const double above = kRoomAbove + (isBattlefield ? kBattleButtons : 0);
  const double below = kRoomForButtons + worldMapPlace::kHalfHeight *
                                             std::max(1, selection_->size) * pane_->mapZoom();
  const Point free{std::clamp(at.x, kRoomAside, pane_->width() - kRoomAside),
                   std::clamp(at.y, below, std::max(below, pane_->height() - above))};
  if (!(free == at)) pane_->flyTo(selection_->place, free, 0, kStepAside);
}

void worldMapView::deselect() {
  selection_.reset();
  tip_->hide();
  if (cursor_) cursor_->removeAllChildren();
  showWayHome();
}

void worldMapView::placeCard() {
  if (!selection_) return;
  if (!tip_->isShown()) return deselect();
  if (selection_->march) {
    const worldMapMarches::March* march = marches_->find(selection_->march);
    if (!march) return deselect();
    selection_->place = march->at;
  }
  const bool isBattlefield = mapClassType() == gKingdomClassType::pyramid;
  tip_->place(
      pane_->fromMap(selection_->place) + pane_->position(), pane_->mapZoom(),
      Stage::get().display().height - (isBattlefield ? kUnderBattleButtons : kUnderButtons));
}

// ---- the bar

void worldMapView::makeBar() {
  Ref<Node> bar = loadLayout("worldMapBar");
  bar->setPosition(VornDFPosXForRight(kBar.x), kBar.y);
  node().addChild(bar, 2);
  bar->at("Node_place").addChild(place_ = make<worldMapPlaceLabel>());
  bar->at("Button_place").onClick([] {
    VornDPlaySound();
    if (!worldMapDefine::isInWarForbid(true)) VorDShowWorldResourceMap();
  });
  bar->at("Button_home").onClick(own([this] {
    VornDPlaySound();
    const CityTile city = playerCity().getCurCityPos();
    jump({{"kingdomID", module<gametop>().getMapID()},
          {"tilePoint", Table{{"x", city.x}, {"y", city.y}}}},
         false);
  }));
}

void worldMapView::showPlace() {
  const Point tile = worldMapPlace::tileAt(pane_->toMap(middle()));
  // If the middle of the screen is between two tiles, the bar shows the first. `movePlacing` relies
  // on this when it places a building.
  const int x = std::clamp(int(std::ceil(tile.x - kBetween)), 0, side_ - 1),
            y = std::clamp(int(std::ceil(tile.y - kBetween)), 0, side_ - 1);
  if (x == shownX_ && y == shownY_) return;
  shownX_ = x;
  shownY_ = y;
  place_->show(x, y);
}

void worldMapView::showWayHome() {
  Node* pointer = isOnStage() ? VornDGetWorldMapFaceToDistanceNode() : nullptr;
  if (!pointer) return;
  const CityTile city = playerCity().getCurCityPos();
  const Point home = pane_->fromMap(worldMapPlace::of(city.x, city.y));
  const bool isSeen = Rect{0, 0, pane_->width(), pane_->height()}.contains(home);
  // While something is being placed, the pointer could cover its buttons.
  pointer->setVisible(isAtHome_ && !isSeen && !placing_ && lod_ < gWorldLODDef::LOD4);
  auto* view = pointer->view<worldMapFaceToDistance>();
  if (!view) return;
  view->pointTo(home - middle(), int(std::ceil(std::hypot(shownX_ - city.x, shownY_ - city.y))));
  // Hides the pointer if it would cover the card or the buttons.
  if (!tip_->isInView()) return;
  const auto covers = [view](const Ref<Node>& button) { return view->covers(*button); };
  if (view->covers(tip_->node().at("Image_card")) ||
      std::ranges::any_of(tip_->node().at("Node_actions").children(), covers))
    pointer->setVisible(false);
}

// ---- questions from other code

Table worldMapView::getDisplayCenterTilePoint() { return {{"x", shownX_}, {"y", shownY_}}; }

Value worldMapView::getInstanceAtTile(int x, int y) {
  const MapThing* thing = things_->at(x, y);
  return thing ? toldOf(*thing) : Value();
}

Value worldMapView::getClosestInstanceFromManager(const Value& instanceType, bool havePlayer,
                                                  const Value& param, const Value& posTable) {
  const CityTile city = playerCity().getCurCityPos();
  const MapThing* closest = nullptr;
  double least = 0;
  for (const MapThing& thing : things_->things()) {
    if (thing.type != instanceType.integer() || !isOneOf(thing, posTable)) continue;
    if (!havePlayer && isTakenByPlayer(thing)) continue;
    if (!fits(thing.object.table, param)) continue;
    double off = std::hypot(thing.x - city.x, thing.y - city.y);
    if (closest && off >= least) continue;
    closest = &thing;
    least = off;
  }
  return closest ? toldOf(*closest) : Value();
}
