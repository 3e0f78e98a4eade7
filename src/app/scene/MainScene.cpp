#include "app/scene/MainScene.h"

#include "engine/stage.h"

VIEW_CLASS(MainScene);

namespace {

// From bottom to top.
enum Layer { kPanels = 10, kAlerts = 20 };

}  // namespace

MainScene* MainScene::running() {
  Node* scene = Stage::get().scene();
  return scene ? scene->view<MainScene>() : nullptr;
}

Ref<Node> MainScene::makeNode(const ViewTarget&) {
  Ref<Node> scene = make<Node>("MainScene");
  const Display& display = Stage::get().display();
  scene->setSize(display.width, display.height);
  return scene;
}

void MainScene::ctor(const Args&) {
  panelView_ = layer("panelView", kPanels);
  panelAlertView_ = layer("panelAlertView", kAlerts);
}

Node* MainScene::layer(const char* name, int z) {
  Ref<Node> made = make<Node>(name);
  made->setSize(node().size());
  return node().add(made, z);
}
