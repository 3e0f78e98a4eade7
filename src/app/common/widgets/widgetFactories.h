// Widgets that are made over nodes which stand already.
#pragma once

#include "app/common/widgets/commonLoneClickButton.h"
#include "engine/widgets/textField.h"

struct EllipseSwitch {
  int nodeCount = 0;
  Node* delegatePanel = nullptr;       // whose drags turn the ellipse
  Function innerNodeCreatorFunc = {};  // makes what stands at a position
  Function eventHandler = {};
};
// Positions on an ellipse that turns; over a new node without one.
Handle<View> VornDCreateEllipseSwitchNode(const Ref<Node>& node, const EllipseSwitch& how);
// A button that a resting finger presses again and again.
Handle<commonLoneClickButton> VornDCreateLongClickButton(const Ref<Node>& button);
// Hears what happens to the box; on Android a frame later, when its keyboard is done.
void VornDRegisterScriptEditBoxHandler(TextField& editBox,
                                       Fn<void(EditEvent event, TextField& editBox)> callback);
