/*
 * Turns a given node, or one loaded from a layout, into a view created by name, then passes on the
 * settings through calls by name; the event handler is passed only if there is one.
 */
#include "app/common/widgets/ellipseSwitch.h"

#include "engine/layout/layout.h"

Handle<View> VornDCreateEllipseSwitchNode(const Ref<Node>& node, const EllipseSwitch& how) {
  Ref<Node> made = node ? node : loadLayout("battleActivitySwitcherButtonNode");
  Handle<View> ellipse = createView("ellipseSwitchNode", made, {how.innerNodeCreatorFunc});
  if (how.eventHandler) ellipse->call("setEventHandler", {how.eventHandler});
  ellipse->call("setEllipseNodeCount", {how.nodeCount});
  ellipse->call("setTouchPanel", {Value(how.delegatePanel)});
  return ellipse;
}
