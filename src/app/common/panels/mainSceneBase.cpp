/*
 * Gives scene views a bare node of the display's size and looks up the main scene through the
 * running scene's node.
 */
#include "app/common/panels/mainSceneBase.h"

#include "engine/scene/stage.h"

Ref<Node> sceneView::makeNode(const ViewTarget& target) {
  if (target.node) return target.node;
  Ref<Node> node = make<Node>(classKey());
  const Display& display = Stage::get().display();
  node->setSize(display.width, display.height);
  return node;
}

MainSceneBase* MainSceneBase::running() {
  Node* scene = Stage::get().scene();
  return scene ? scene->view<MainSceneBase>() : nullptr;
}
