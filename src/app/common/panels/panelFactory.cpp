/*
 * Creates panels from a class name, a layout or an existing node. VornDCreatePanel makes ordinary
 * classes afresh, while a pooled class is reused or created once and then pushed into the pool.
 * openPanel builds on it and also passes data and shows the panel.
 */
#include "app/common/panels/panelFactory.h"

#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/gamePanelManagerSingleton.h"
#include "app/constdef/edition.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"

VIEW_CLASS(basePanel);
VIEW_CLASS(basePanelEx);

namespace {

// Prepares a pooled panel for reuse: takes it off the stack if it is still open, and brings it to
// the front of its siblings.
void reuse(basePanel& panel) {
  // Unstacking restores what the open panel covered. Hiding it afterwards makes the coming push
  // count as a new showing, so that onPoolShow runs.
  if (VornDSearchPanelFromManager(&panel)) {
    VornDRemovePanelFromManager(&panel);
    VornDPanelOnHide(panel);
  }
  // The value stays the same; assigning it again is what moves the node in front of its siblings.
  panel.node().setZ(panel.node().z());
}

}  // namespace

Handle<basePanel> VornDCreatePanel(std::string_view className, std::string_view layout,
                                   const Args& params) {
  ViewTarget target;
  target.layout = layout;
  if (!VornDIsSingletonUI(className)) return createView<basePanel>(className, target, params);
  Handle<basePanel> panel(VornDGetPanelFromUiSingleton(className));
  // A reused panel keeps the layout and parameters of its first creation; those passed now have no
  // effect on it.
  if (panel) {
    reuse(*panel);
  } else {
    panel = createView<basePanel>(className, target, params);
    if (!panel) return panel;
  }
  // Reused panels are pushed as well, which makes them the newest in the pool and visible again.
  VornDPushPanelToUiSingleton(className, panel.get());
  return panel;
}

Handle<basePanel> openPanel(std::string_view className, const Args& data) {
  Handle<basePanel> panel = VornDCreatePanel(className);
  // The data has to arrive before show, so that the panel can use it when it appears.
  if (!data.empty()) panel->initData(Args(data));
  panel->show();
  return panel;
}

Handle<basePanel> VornDCreateUinquePanel(std::string_view className, std::string_view layout,
                                         const Args& params) {
  if (basePanel* open = VornDSearchPanelFromManagerByName(className))
    open->node().removeFromParent();
  return VornDCreatePanel(className, layout, params);
}

Handle<basePanel> VornDCreatePanelByFixName(std::string_view className) {
  // The one name serves as class, as layout and as the only argument.
  return createView<basePanel>(className, std::string(className), {Value(className)});
}

Handle<View> VornDCreatePanelByCloneNode(const Ref<Node>& node, std::string_view className) {
  return createView(className, node);
}

Handle<basePanel> VornDCreateBasePanel(std::string_view layout) {
  return createView<basePanel>(ViewTarget(std::string(layout)));
}

Handle<basePanelEx> VornDCreateScalePanel(std::string_view layout, bool isNotScale) {
  Handle<basePanelEx> panel = createView<basePanelEx>(ViewTarget(std::string(layout)));
  if (isNotScale) panel->node().fields().set("isNotScale", true);
  return panel;
}

Handle<basePanel> VornDCreateCloneBasePanel(const Ref<Node>& node, std::string_view className) {
  Ref<Node> box = baseView::wrapLayout(node);
  // wrapLayout names only the inner layout, so the box gets its name here.
  box->setName(className);
  return createView<basePanel>(box);
}

Ref<Node> VornDCreateCSBNode(std::string_view layout) {
  // A missing layout is logged and gives null, which callers have to check for.
  if (hasLayout(layout)) return tryLoadLayout(layout);
  logNote("csb 文件不存在:" + std::string(layout));
  return nullptr;
}

Ref<Node> VornDCreateCSBNodeEx(std::string_view layout, double designHeight) {
  Ref<Node> node = VornDCreateCSBNode(layout);
  if (node) VornDDeviceFitOffsetEx(*node, {}, designHeight);
  return node;
}

std::string VornDGetCsbNameForPad(std::string_view layout, double threholdHeight) {
  std::string pad = std::string(layout) + "_Pad";
  // With gzym() true and a threshold of 1000, a display 900 high turns "shop" into "shop_Pad" if
  // that layout exists; at a height of 1000 it stays "shop".
  bool isShort = gzym() && Stage::get().display().height < threholdHeight;
  return isShort && hasLayout(pad) ? pad : std::string(layout);
}
