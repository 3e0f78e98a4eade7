// The scene in which almost all of the client runs, as the modules below it know it; MainScene
// (src/app/scene/) is the one that runs.
#pragma once

#include "app/common/panels/baseView.h"

// What the main scene shows below the main screen: the city or the world map.
//
//   class worldMapView : public sceneView { … };
//   VIEW_CLASS(worldMapView);
class sceneView : public baseView {
 public:
  // A second name by which others may ask for the view.
  virtual std::string_view nickName() const { return {}; }
  // Called when the view has come on the stage, and again when it is to show something else while
  // it stands there: `otherData` of MESSAGE_MAINSCEN_ONSHOW, empty when nothing is asked.
  virtual void onShow(const Table& otherData) {}

 protected:
  // As large as the screen, without a layout.
  Ref<Node> makeNode(const ViewTarget& target) override;
};

class MainSceneBase : public View {
 public:
  // The running main scene; null while there is none.
  static MainSceneBase* running();

  virtual sceneView* currentSceneShowView() const = 0;
  // The main screen: buttons, bars and the lord's head, whether it can be seen or not.
  virtual View* currentMainUI() const = 0;
  // Shows the view that was shown last, or that of `how`: {isFromLogin, viewType}.
  virtual void showView(const Table& how = {}) = 0;
  // Takes the view and the main screen away, as before the login.
  virtual void closeView() = 0;
  // VIEW_TYPE_CITY or VIEW_TYPE_MAP, for the next `showView`.
  virtual void setSavedViewType(int viewType) = 0;

  // A map of where resources lie, above the view.
  virtual Node* createWorldResourceMap() = 0;
  virtual void removeWorldResourceMap() = 0;
  virtual Node* getWorldResourceMap() const = 0;

  virtual void createLoginView(int showViewType, const Value& kingdomClass = {},
                               bool isReturn = false) = 0;
  virtual void removeLoginView() = 0;
  virtual bool hasLoginView() const = 0;
  // Moves the bar of the login: `percent` of a stage of gLoginRangeTbl.
  virtual void addLoginProgress(int rangeId, double percent) = 0;
};
