// A selection on an ellipse that turns under the finger.
#pragma once

#include "engine/scene/view.h"

struct EllipseSwitch {
  int nodeCount = 0;
  Node* delegatePanel = nullptr;       // whose drags turn the ellipse
  Function innerNodeCreatorFunc = {};  // makes what stands at a position
  Function eventHandler = {};
};
// Positions on an ellipse that turns; over a new node without one.
Handle<View> VornDCreateEllipseSwitchNode(const Ref<Node>& node, const EllipseSwitch& how);
