// The scene in which almost all of the client runs: one view (city or world map), the main screen
// over it, and the panels above them.
#pragma once

#include "app/common/panels/mainSceneBase.h"
#include "app/constdef/sceneViewDef.h"
#include "app/scene/loginView.h"
#include "engine/scene/node.h"

class MainScene : public MainSceneBase {
 public:
  void ctor(const Args& params) override;
  void onEnter() override;
  void onExit() override;

  sceneView* currentSceneShowView() const override { return view_.get(); }
  View* currentMainUI() const override { return mainUI_.get(); }
  void showView(const Table& how = {}) override;
  void setSavedViewType(int viewType) override { savedViewType_ = viewType; }
  void closeView() override;

  Node* createWorldResourceMap() override;
  void removeWorldResourceMap() override;
  Node* getWorldResourceMap() const override { return resourceMap_.get(); }

  void createLoginView(int showViewType, const Value& kingdomClass = {},
                       bool isReturn = false) override;
  void removeLoginView() override;
  bool hasLoginView() const override { return bool(loginView_); }
  void addLoginProgress(int rangeId, double percent) override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Node* layer(const char* name, int z);
  void fillFloatingLayer();
  void listen();
  void show(int viewType, const Table& otherData, const Table& cityMode = {});
  // Creates the view of that type. Returns false if this client has none.
  bool switchTo(int viewType, const Table& cityMode);
  // Removes everything of the game from the screen, and leaves nothing hidden for the next game.
  void closeGame();
  void hide(const Table& hideData);

  Node* viewLayer_ = nullptr;
  Node* mainUILayer_ = nullptr;
  Node* noticeLayer_ = nullptr;
  Node* floatingLayer_ = nullptr;
  Handle<sceneView> view_;
  Handle<View> mainUI_;
  Handle<loginView> loginView_;
  Ref<Node> resourceMap_;
  int shownViewType_ = VIEW_TYPE_NONE;
  int savedViewType_ = VIEW_TYPE_CITY;
  int mainUIHidings_ = 0;  // requests to hide the main screen that are still in effect
};
