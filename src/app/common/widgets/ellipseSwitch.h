// Choices on an ellipse that turns with the finger.
#pragma once

#include "engine/scene/view.h"

struct EllipseSwitch {
  int nodeCount = 0;
  Node* delegatePanel = nullptr;       // dragging on this node turns the ellipse
  Function innerNodeCreatorFunc = {};  // creates the node for a position
  Function eventHandler = {};
};
// Makes `node`, or a new node if `node` is null, show choices on an ellipse.
Handle<View> VornDCreateEllipseSwitchNode(const Ref<Node>& node, const EllipseSwitch& how);
