/*
 * Creates and configures widgets for callers that don't want to know their view names or setup
 * calls, and connects edit boxes to a callback.
 */
#include "app/common/widgets/widgetFactories.h"

#include "engine/layout/layout.h"
#include "engine/scene/action.h"
#include "engine/system/native.h"

Handle<View> VornDCreateEllipseSwitchNode(const Ref<Node>& node, const EllipseSwitch& how) {
  // Without a node, the standard switcher button is loaded, so callers may pass null.
  Ref<Node> made = node ? node : loadLayout("battleActivitySwitcherButtonNode");
  Handle<View> ellipse = createView("ellipseSwitchNode", made, {how.innerNodeCreatorFunc});
  if (how.eventHandler) ellipse->call("setEventHandler", {how.eventHandler});
  ellipse->call("setEllipseNodeCount", {how.nodeCount});
  ellipse->call("setTouchPanel", {Value(how.delegatePanel)});
  return ellipse;
}

Handle<commonLoneClickButton> VornDCreateLongClickButton(const Ref<Node>& button) {
  return createView<commonLoneClickButton>(button);
}

void VornDRegisterScriptEditBoxHandler(TextField& editBox,
                                       Fn<void(EditEvent, TextField&)> callback) {
  bool isLater = Native::current().platform() == "android";
  // On Android the callback runs as an action of the box, after the edit event has returned;
  // elsewhere it runs within the event.
  editBox.onEdit([box = &editBox, callback, isLater](EditEvent event) {
    if (!isLater) return callback(event, *box);
    box->run(sequence({delay(0), [=] { callback(event, *box); }}));
  });
}
