#include "app/start/screenOpener.h"

#include "app/common/panelFactory.h"
#include "engine/layout.h"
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

// A layout that has no class yet can be looked at too.
Handle<basePanel> createScreen(std::string_view name) {
  return ViewClass::find(name) || !hasLayout(name) ? VornDCreatePanel(name)
                                                   : VornDCreateBasePanel(name);
}

}  // namespace

Handle<View> openScreen(std::string_view name) {
  const ViewSample* sample = ViewSample::find(name);
  return openScreen(name, sample ? sample->args() : Args());
}

Handle<View> openScreen(std::string_view name, const Args& data) {
  if (ViewClass::find(name) && !isPanelClass(name)) return showPart(name, data);
  Handle<basePanel> panel = createScreen(name);
  if (!panel) return panel;
  panel->initData(data);
  return Handle<View>(panel.get(), panel->show());
}
