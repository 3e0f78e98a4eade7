#include "app/start/screenOpener.h"

#include "app/common/panelFactory.h"
#include "engine/stage.h"

namespace {

bool isPanelClass(std::string_view name) {
  const ViewClass* known = ViewClass::find(name);
  Ref<View> bare(known ? known->create() : nullptr);
  return dynamic_cast<basePanel*>(bare.get()) != nullptr;
}

// A row, a badge or another part of a screen, in the middle of the scene.
Handle<View> showPart(std::string_view name, const Args& data) {
  Handle<View> view = createView(name, {}, data);
  Node* scene = Stage::get().scene();
  if (!view || !scene) return view;
  Node* node = scene->add(view.node());
  Rect box = node->box();
  node->setPosition(node->position() + Point{(scene->width() - box.width) / 2 - box.x,
                                             (scene->height() - box.height) / 2 - box.y});
  return view;
}

}  // namespace

Handle<View> openScreen(std::string_view name) {
  const ViewSample* sample = ViewSample::find(name);
  return openScreen(name, sample ? sample->args() : Args());
}

Handle<View> openScreen(std::string_view name, const Args& data) {
  if (!isPanelClass(name)) return showPart(name, data);
  Handle<basePanel> panel = VornDCreatePanel(name);
  panel->initData(data);
  return Handle<View>(panel.get(), panel->show());
}
