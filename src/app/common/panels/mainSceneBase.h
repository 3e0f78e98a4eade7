// The interface of the scene in which almost all of the client runs, for the modules below it.
// MainScene (src/app/scene/) implements it.
#pragma once

#include "app/common/panels/baseView.h"

// What the main scene shows below the main screen: the city or the world map.
//
//   class worldMapView : public sceneView { … };
//   VIEW_CLASS(worldMapView);
class sceneView : public baseView {
 public:
  // A second name by which the view can be found.
  virtual std::string_view nickName() const { return {}; }
  // Called after the view has entered the stage, and again when it should show something else.
  // `otherData` comes from MESSAGE_MAINSCEN_ONSHOW and may be empty.
  virtual void onShow(const Table& otherData) {}

 protected:
  // Creates a node of the screen's size, without a layout.
  Ref<Node> makeNode(const ViewTarget& target) override;
};

class MainSceneBase : public View {
 public:
  // The running main scene; null while there is none.
  static MainSceneBase* running();

  virtual sceneView* currentSceneShowView() const = 0;
  // The main screen (buttons, bars and the lord's head), even while it is hidden.
  virtual View* currentMainUI() const = 0;
  // Shows the view that was shown last, or that of `how`: {isFromLogin, viewType}.
  virtual void showView(const Table& how = {}) = 0;
  // Removes the view and the main screen, for example before the login screen is shown again.
  virtual void closeView() = 0;
  // Sets what the next `showView` shows: VIEW_TYPE_CITY or VIEW_TYPE_MAP.
  virtual void setSavedViewType(int viewType) = 0;

  // A map of the resource locations, shown above the view.
  virtual Node* createWorldResourceMap() = 0;
  virtual void removeWorldResourceMap() = 0;
  virtual Node* getWorldResourceMap() const = 0;

  virtual void createLoginView(int showViewType, const Value& kingdomClass = {},
                               bool isReturn = false) = 0;
  virtual void removeLoginView() = 0;
  virtual bool hasLoginView() const = 0;
  // Advances the login's progress bar by `percent` of a stage of gLoginRangeTbl.
  virtual void addLoginProgress(int rangeId, double percent) = 0;
};
