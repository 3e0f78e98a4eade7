// The scene in which almost all of the client runs: one view (city or world map), the main screen
// over it, and the panels above them.
#pragma once

#include "engine/view.h"

class MainScene : public View {
 public:
  // The running main scene, or null.
  static MainScene* running();

  Node& panelView() const { return *panelView_; }
  Node& panelAlertView() const { return *panelAlertView_; }

  void ctor(const Args& params) override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Node* layer(const char* name, int z);

  Node* panelView_ = nullptr;
  Node* panelAlertView_ = nullptr;
};
