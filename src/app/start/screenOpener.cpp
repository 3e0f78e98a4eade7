/*
 * Opens a screen, or a part of one, by its name and closes it again. The name is cut at its slash
 * and looked up. A part, or a class that isn't a panel, is put in the middle of the scene, and
 * everything else is created as a panel, filled and then shown.
 */
#include "app/start/screenOpener.h"

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/base/request.h"
#include "engine/base/error.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"

namespace {

// The box around all visible nodes of a tree, on the screen.
Rect shownBox(const Node& node) {
  // Nothing below a hidden node shows, so its children aren't measured.
  if (!node.isVisible()) return {};
  Rect box = node.worldBox();
  // What sticks out of a clipping node is cut off, so its children can't enlarge the box.
  if (node.clips()) return box;
  for (const Ref<Node>& child : node.children()) box = box.united(shownBox(*child));
  return box;
}

// Shows a part of a screen, such as a row or a badge, in the middle of the scene.
Handle<View> showPart(std::string_view name, const Args& data) {
  Handle<View> view = createView(name, {}, data);
  Node* scene = Stage::get().scene();
  if (!view || !scene) return view;
  Node* node = scene->add(view.node());
  Handle<basePanel> panel = view.as<basePanel>();
  if (panel) panel->initData(data);
  Rect box = panel || node->box().height <= 0 ? shownBox(*node) : node->box();
  // A part as wide as the scene keeps its own horizontal extent, so children that stick out on one
  // side don't shift it.
  if (node->width() >= scene->width()) box.x = node->box().x, box.width = node->width();
  // In a scene 640 wide, a box at x 100 with width 200 moves by (640 - 200) / 2 - 100 = 120 and
  // then starts at 220.
  node->setPosition(node->position() + Point{(scene->width() - box.width) / 2 - box.x,
                                             (scene->height() - box.height) / 2 - box.y});
  return view;
}

// Creates the panel of that class, or a plain panel if there is only a layout of that name.
Handle<basePanel> createScreen(std::string_view name) {
  return ViewClass::find(name) || !hasLayout(name) ? VornDCreatePanel(name)
                                                   : VornDCreateBasePanel(name);
}

Handle<View> showScreen(std::string_view name, const Args& data) {
  Handle<basePanel> panel = createScreen(name);
  if (!panel) return panel;
  panel->initData(data);
  return Handle<View>(panel.get(), panel->show());
}

}  // namespace

bool isPanelClass(std::string_view name) {
  const ViewClass* known = ViewClass::find(name);
  Ref<View> bare(known ? known->create() : nullptr);
  return dynamic_cast<basePanel*>(bare.get()) != nullptr;
}

Args sampleData(std::string_view name) {
  const ViewSample* sample = ViewSample::find(name);
  if (!sample) return {};
  ActsAtOnce prepared;
  return sample->args();
}

Handle<View> openScreen(std::string_view name) { return openScreen(name, sampleData(name)); }

Handle<View> openScreen(std::string_view sample, const Args& data) {
  const std::string_view name = sample.substr(0, sample.find('/'));
  const ViewClass* known = ViewClass::find(name);
  // An unknown name isn't a part: `createScreen` may still find a layout for it.
  const bool isPart = known && (known->options.isPart || !isPanelClass(name));
  Handle<View> view;
  guarded([&] { view = isPart ? showPart(name, data) : showScreen(name, data); });
  return view;
}

void closeScreen(const Handle<View>& view) {
  VornDRemoveAllPanelFromManager();
  // A panel may have left the stage with the line above; other views are still there.
  if (view && view.node()->isOnStage()) view.node()->removeFromParent();
}

void closeOthers(View* view) {
  auto* panel = view && view->isOnStage() ? dynamic_cast<basePanel*>(view) : nullptr;
  if (panel && VornDSearchPanelFromManager(panel)) {
    VornDRemoveAllAfterPanelFromManager(panel, true);
  } else {
    VornDRemoveAllPanelFromManager();
  }
}
