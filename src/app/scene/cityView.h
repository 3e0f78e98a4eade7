// The player's city: buildings on their plots, a camera over them, and what other features ask to
// be shown there. `mainCityView` is the first edition's city, `newCityView` the second edition's.
#pragma once

#include <optional>
#include <vector>

#include "app/common/panels/mainSceneBase.h"
#include "app/constdef/ids.h"
#include "app/facade/city/cityBuildMoveTip.h"
#include "app/scene/cityBuilding.h"
#include "app/scene/cityLife.h"
#include "app/scene/mapPane.h"
#include "app/state/city/buildingEntity.h"
#include "engine/scene/node.h"

class cityView : public sceneView {
 public:
  void ctor(const Args& params) override;
  void onShow(const Table& otherData) override;
  void onMessageListener() override;
  void onEnterOther() override;
  void onExitOther() override;

  // ---- buildings; null when the city has no such building
  cityBuilding* getBuildingByBuildId(BuildingId bid, PlotId iid = {}) const;
  cityBuilding* buildingInSlot(int index) const;
  cityBuilding* selected() const { return selected_.get(); }
  Node* getSelectedBuild() { return selected_.get(); }  // an operation, called by name
  // Selects a building; null deselects the current one.
  void select(cityBuilding* building);
  // Updates which buildings the city has, and the state of each.
  void refreshBuildings();

  // In this mode, taps move buildings to other places. A tap on the ground ends the mode.
  void setMoveMode(bool isOn);
  bool isMoveMode() const { return isMoveMode_; }
  // Whether the player is looking at what a building offers or moving buildings, or the camera is
  // moving.
  bool isInUse() const { return isMoveMode_ || isRingShown() || pane_->isMoving(); }

  // ---- the camera
  mapPane& pane() const { return *pane_; }
  double getMapScale() const { return pane_->mapZoom(); }
  // Where and how large a building is shown. By default it is in the middle of the screen, at the
  // current scale.
  struct Framing {
    std::optional<double> scale = {};
    std::optional<double> x = {}, y = {};  // on the screen, from its lower left
    double seconds = 0.45;
    double below = 0;  // the height of what covers the city from below
  };
  void lookAt(const cityBuilding& building, const Framing& framing, Fn<void()> arrived = {});
  // Moves the camera back to where it was before a feature moved it.
  void lookBack();
  // Moves the camera so that the list of what can be built doesn't cover the free plot.
  void showPlot(int slot);

  // ---- what a preview of the castle can hide, and the time of day
  void setMarksShown(bool areShown) { marks_->setVisible(areShown); }
  cityLife& life() const { return *life_; }
  bool isNight() const { return bool(night_); }

 protected:
  // Returns the building's place, in tiles; nothing if the building isn't on the map.
  virtual std::optional<Point> tileOf(const Building& building) const = 0;
  // Draws the free plots and whatever else the edition has on the city's ground.
  virtual void refreshPlots();
  // `tapped` returns whether it has opened a panel. The plot is then shown above that panel.
  Ref<Sprite> addPlot(Point tile, Fn<bool()> tapped);
  // Moves the camera so that a panel doesn't cover that place of the map, until `lookBack`.
  void showPlace(Point place);

 private:
  // Moves the selected building to that slot. Returns false if no building is being moved.
  bool moveToSlot(int slot);
  struct Camera {
    Point place;
    double zoom;
  };
  void makeCamera();
  void rememberCamera();
  void addScenery();
  void refreshNight();
  void hearDresses();
  void refreshDresses();
  static Ref<Sprite> makeLandColor();
  void showNames(bool areShown);
  // Shows how a building would look on a free plot.
  void showPreview(int slot, BuildingId bid);
  void hidePreview();
  void hearJumps();
  void hearMarks();
  // Updates the bars over busy buildings, and the badges over buildings that offer something.
  void refreshMarks();
  void refreshMarks(cityBuilding& building);
  // `returned` is what the player gets back for cancelled work.
  void endBar(cityBuilding& building, const std::optional<Table>& returned = {});
  void showProgress(cityBuilding& building, const Ref<buildingEntity>& entity);
  void showArrival(cityBuilding& dock);
  void showBadge(cityBuilding& building, const Ref<buildingEntity>& entity);
  // ---- ornaments (cityViewOrnaments.cpp)
  void hearOrnaments();
  // Shows workers while the building is being built, and its other ornaments.
  void showOrnaments(cityBuilding& building, const buildingEntity& entity);
  void showGift(cityBuilding& castle);
  void showMessageCount(cityBuilding& centre);
  void showWorkDone(cityBuilding& building);
  void showHand(cityBuilding& building);
  // Shows goods that rise from the building.
  void floatGoods(const cityBuilding& building, const Table& items);
  void showDailyReward(cityBuilding& centre);
  // Updates what the player can get now: upgrades, gifts, news.
  void refreshOffers();
  // Selects a building and opens what belongs to it: the panel that unlocks it, or its operations.
  void visit(cityBuilding* building);
  // Handles a tap on a building, or on a mark over it.
  void tapped(cityBuilding& building);
  void moveTapped(cityBuilding& tapped);
  void showRing(cityBuilding& building);
  void fitRing();
  void hideRing();
  bool isRingShown() const { return ring_ && ring_.node()->isVisible(); }
  // Moves the camera as the message asks: to the building that it names, or else to the selected
  // one.
  void offsetBuild(const Table& message);
  cityBuilding* meantBy(const Table& message) const;

  Ref<mapPane> pane_;
  Ref<Node> objects_;  // everything in the city; what is nearest to the viewer comes last
  Ref<cityLife> life_;
  Ref<Node> night_;   // only at night
  Ref<Sprite> land_;  // tints the ground in the colour of the player's SCENE dress, if any
  Value previewed_;   // a dress that a screen previews on the castle
  Ref<Node> marks_;
  std::vector<Ref<cityBuilding>> buildings_;
  std::vector<Ref<Node>> plots_;
  Ref<Node> preview_;     // the building that the player is about to build
  TimerId namesEnd_ = 0;  // hides the names of all buildings
  Weak<cityBuilding> selected_;
  Handle<View> ring_;  // the ring of operations at the selected building
  Handle<cityBuildMoveTip> moveTip_;
  bool isMoveMode_ = false;
  bool wasAway_ = false;  // whether the city was off the screen, so that it may have changed
  Value seenGift_;        // the castle's offer that the player has already looked at
  bool areOffersNew_ = true;
  int shownMessageCount_ = 0;     // the number shown over the community centre
  std::optional<Camera> before_;  // set while a feature has moved the camera
};
