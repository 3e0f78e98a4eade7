// The map of a kingdom: its lands, all that stands there and the armies under way.
#pragma once

#include <optional>

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/constdef/tile.h"
#include "app/scene/mapPane.h"
#include "app/scene/worldMap/worldMapMarches.h"
#include "app/scene/worldMap/worldMapNames.h"
#include "app/scene/worldMap/worldMapOverview.h"
#include "app/scene/worldMap/worldMapPlaceLabel.h"
#include "app/scene/worldMap/worldMapPlacing.h"
#include "app/scene/worldMap/worldMapTerritory.h"
#include "app/scene/worldMap/worldMapThings.h"
#include "app/scene/worldMap/worldMapTip.h"

class worldMapView : public sceneView {
 public:
  // Shows the player's own city, unless `params` contain a jump to another place.
  void ctor(const Args& params) override;
  // A jump to a place: {kingdomID, tilePoint, isSelected, layInstance, layInstanceData, isSearch,
  // isQuickSelect, toMapScaleData}.
  void onShow(const Table& otherData) override;
  void onMessageListener() override;
  void onEnterOther() override;
  void onExitOther() override;

  // ---- questions from other code; an object is its record, with its tile as `tilePoint`
  Value getInstanceAtTile(int x, int y);
  // The object of a kind (gMapObjTypeDef) that is nearest to the player's city. Without
  // `havePlayer`, objects at which an army works are skipped. `param` holds values that the record
  // must have; with `posTable`, only objects on those tiles count.
  Value getClosestInstanceFromManager(const Value& instanceType, bool havePlayer,
                                      const Value& param, const Value& posTable);
  Table getDisplayCenterTilePoint();
  int getCurrentLOD() { return lod_; }
  int mapClassType() const;  // gKingdomClassType; also in the field `mapClassType` of the node

  mapPane& pane() const { return *pane_; }
  const worldMapThings& things() const { return *things_; }
  // Updates the things and marches to the present state of the realm.
  void refreshObjects();
  void showObjects(const std::vector<MapObject>& objects);
  // Selects the thing on a tile, or the tile itself if nothing is there.
  void select(int tileX, int tileY);
  void select(const MapThing& thing);
  // Whether the player sees their selection or is placing something, or the map is moving.
  bool isInUse() const { return placing_ || seesSelection() || pane_->isMoving(); }
  // Shows the card of a bare tile.
  void showLand(int tileX, int tileY);
  void deselect();

  // The layers of the map, from the lowest to the topmost.
  enum Layer {
    kSeaLayer,
    kLandLayer,
    kTerritoryLayer,
    kCursorLayer,
    kThingsLayer,
    kMarchesLayer,
    kPlacingLayer,
    kNamesLayer
  };

 private:
  // The selected thing or place, over which the card is shown.
  struct Selection {
    Point place;          // on the map
    long long march = 0;  // the card moves with this march
    int x = 0, y = 0, size = 0;
  };
  bool seesSelection() const { return selection_ && pane_->seen().contains(selection_->place); }
  void makeLand(int kingdom);
  void makeBar();
  void showBattleButtons();
  void jump(const Table& to, bool isAtOnce);
  bool seesSea(const Rect& seen) const;
  void moved();
  void showSelection();
  void placeCard();
  void makeRoom();
  void tapped(Point inMap);
  bool isOther(const Selection& chosen, Point inMap) const;
  void selectMarch(MarchId id, bool isHideMenu);
  void showPlace();
  void showWayHome();
  // ---- worldMapViewPlacing.cpp
  // `kind` is a worldMapLayInstanceTypeDef, `data` what the calling screen passes for it.
  void beginPlacing(int kind, const Value& data);
  void movePlacing();
  const char* whatBars(CityTile tile, int size) const;
  bool isFree(CityTile tile, int size) const { return !whatBars(tile, size); }
  const char* whatBarsPlacing(CityTile tile) const;  // `whatBars` for `placing_`
  void finishPlacing();
  void hearPlaced(const Answer& answer, const Ref<worldMapPlacing>& placing);
  void endPlacing();
  Point middle() const { return {pane_->width() / 2, pane_->height() / 2}; }

  Ref<mapPane> pane_;
  Ref<VornDTMXTiledMap> land_;
  Ref<worldMapOverview> overview_;
  Ref<worldMapTerritory> territory_;
  Ref<worldMapThings> things_;
  Ref<worldMapMarches> marches_;
  Ref<worldMapNames> names_;
  Ref<Node> cursor_;
  Handle<worldMapTip> tip_;
  Ref<worldMapPlaceLabel> place_;
  std::optional<Selection> selection_;
  Ref<worldMapPlacing> placing_;
  Ref<Node> placingButtons_;
  int kingdom_ = 0;
  bool isAtHome_ = true;  // whether the player's city is in this kingdom
  bool wasAway_ = false;  // whether the map was off the stage: others may have built meanwhile
  int side_ = 0;          // length of the map's sides, in tiles
  int lod_ = 0;
  int shownX_ = -1, shownY_ = -1;  // the place that the bar shows
};
