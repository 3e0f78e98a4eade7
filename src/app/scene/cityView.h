// The player's city: buildings on their plots, a camera over them, and what other features ask to
// be shown there. `mainCityView` is that of the first edition, `newCityView` that of the second.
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

  // ---- buildings; null when the city has none such
  cityBuilding* getBuildingByBuildId(BuildingId bid, PlotId iid = {}) const;
  cityBuilding* buildingInSlot(int index) const;
  cityBuilding* selected() const { return selected_.get(); }
  Node* getSelectedBuild() { return selected_.get(); }  // for whoever asks by name
  // Selects a building; null lets go of the selected one.
  void select(cityBuilding* building);
  // Takes over which buildings the city has, and how far they are.
  void refreshBuildings();

  // In this mode taps give buildings other places; a tap on the ground ends the mode.
  void setMoveMode(bool isOn);
  bool isMoveMode() const { return isMoveMode_; }
  // While the player sees what a building offers, moves some, or is on the way to one.
  bool isInUse() const { return isMoveMode_ || isRingShown() || pane_->isMoving(); }

  // ---- the camera
  mapPane& pane() const { return *pane_; }
  double getMapScale() const { return pane_->mapZoom(); }
  // Where and how large a building is shown; what isn't given stays as it is.
  struct Framing {
    std::optional<double> scale = {};
    std::optional<double> x = {}, y = {};  // on the screen, from its lower left
    double seconds = 0.45;
    double below = 0;  // the height of what covers the city there
  };
  void lookAt(const cityBuilding& building, const Framing& framing, Fn<void()> arrived = {});
  // Moves the camera back to where it stood before `look`.
  void lookBack();
  // Brings a free plot into the window of the list of what can be built.
  void showPlot(int slot);

  // ---- what may be taken away for a picture of the castle
  void setMarksShown(bool areShown) { marks_->setVisible(areShown); }
  cityLife& life() const { return *life_; }
  bool isNight() const { return bool(night_); }

 protected:
  // In tiles; nothing for a building that stands nowhere.
  virtual std::optional<Point> tileOf(const Building& building) const = 0;
  // Draws the free plots and whatever else the edition has on the city's ground.
  virtual void refreshPlots();
  // `tapped` tells whether a panel has opened, over which the plot is to be seen.
  Ref<Sprite> addPlot(Point tile, Fn<bool()> tapped);
  // Brings a place of the map into the window of a panel, until the camera is asked back.
  void showPlace(Point place);

 private:
  // Puts the building that is being moved there; false when none is.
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
  // How a building would look on a free plot.
  void showPreview(int slot, BuildingId bid);
  void hidePreview();
  void hearJumps();
  void hearMarks();
  // Bars over busy buildings, and badges over those that want a tap.
  void refreshMarks();
  void refreshMarks(cityBuilding& building);
  // `returned` is what came back of a work that was given up.
  void endBar(cityBuilding& building, const std::optional<Table>& returned = {});
  void showProgress(cityBuilding& building, const Ref<buildingEntity>& entity);
  void showArrival(cityBuilding& dock);
  void showBadge(cityBuilding& building, const Ref<buildingEntity>& entity);
  // ---- ornaments (cityViewOrnaments.cpp)
  void hearOrnaments();
  // Workers while it is built, and what else moves there.
  void showOrnaments(cityBuilding& building, const buildingEntity& entity);
  void showGift(cityBuilding& castle);
  void showMessageCount(cityBuilding& centre);
  void showWorkDone(cityBuilding& building);
  void showHand(cityBuilding& building);
  // Goods that rise from the building.
  void floatGoods(const cityBuilding& building, const Table& items);
  void showDailyReward(cityBuilding& centre);
  // What the player can have now: upgrades, gifts, news.
  void refreshOffers();
  // Selects a building and opens what belongs to it: the way to unlock it, or its operations.
  void visit(cityBuilding* building);
  // The player taps a building, or what hangs over it.
  void tapped(cityBuilding& building);
  void moveTapped(cityBuilding& tapped);
  void showRing(cityBuilding& building);
  void fitRing();
  void hideRing();
  bool isRingShown() const { return ring_ && ring_.node()->isVisible(); }
  // A message's camera move; `building` may be null.
  void offsetBuild(const Table& message);
  cityBuilding* meantBy(const Table& message) const;

  Ref<mapPane> pane_;
  Ref<Node> objects_;  // all that stands, the nearest last
  Ref<cityLife> life_;
  Ref<Node> night_;   // by night
  Ref<Sprite> land_;  // the colour of a scene that the player has dressed the city in
  Value previewed_;   // a dress that a screen shows on the castle, not yet worn
  Ref<Node> marks_;
  std::vector<Ref<cityBuilding>> buildings_;
  std::vector<Ref<Node>> plots_;
  Ref<Node> preview_;     // of a building that isn't there yet
  TimerId namesEnd_ = 0;  // of all buildings
  Weak<cityBuilding> selected_;
  Handle<View> ring_;  // of operations; one for all buildings
  Handle<cityBuildMoveTip> moveTip_;
  bool isMoveMode_ = false;
  bool wasAway_ = false;  // from the stage: work went on meanwhile
  Value seenGift_;        // the castle's offer that the player has looked at since he came home
  bool areOffersNew_ = true;
  int shownMessageCount_ = 0;     // over the community centre
  std::optional<Camera> before_;  // a feature moved the camera
};
