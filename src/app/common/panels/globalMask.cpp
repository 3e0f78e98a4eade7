/*
 * Lays one touchable panel over the running scene and finds it again by name, so that repeated
 * calls reuse it and hiding only switches its visibility.
 */
#include "app/common/panels/globalMask.h"

#include "engine/scene/stage.h"
#include "engine/widgets/panel.h"

namespace {

constexpr const char* kName = "___Panel___Mask___";
constexpr int kAboveAll = 999999999;

Node* mask() {
  Node* scene = Stage::get().scene();
  return scene ? scene->child(kName) : nullptr;
}

}  // namespace

void gShowGlobalMask() {
  Node* scene = Stage::get().scene();
  if (!scene) return;
  if (!mask()) {
    const Display& display = Stage::get().display();
    Ref<Panel> cover = make<Panel>();
    cover->setName(kName);
    cover->setAnchor({0, 0});
    cover->setSize(display.width, display.fullHeight());
    // Together with the full height, the shift covers the strip below the display's zero line too.
    cover->setPosition({0, -display.insetBottom});
    cover->setTouchEnabled(true);
    scene->addChild(cover, kAboveAll);
  }
  mask()->setVisible(true);
}

void gHideGlobalMask() {
  if (Node* cover = mask()) cover->setVisible(false);
}
