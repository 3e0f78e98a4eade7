/*
 * Takes nodes off the stage and switches opacity and colour cascading through a subtree.
 */
#include "app/common/nodes/nodeLife.h"

#include "app/common/nodes/screenFit.h"
#include "app/common/strings/logger.h"

void util::safeRemove(Node* node, const Fn<void(Node&)>& rmCallback) {
  // One ancestor off the stage is enough to leave the node alone. A null node skips the loop and
  // is caught after it.
  for (const Node* n = node; n; n = n->parent())
    if (!n->isOnStage()) return;
  if (!node) return;
  // The callback replaces the removal, so it has to detach the node itself.
  if (rmCallback) return rmCallback(*node);
  node->removeFromParent();
}

bool util::isNParentVisible(const Node* node) {
  Log::a(node != nullptr, "[fw.util_ex]", "isNParentVisible() invalid node");
  return node->isShown();
}

void util::setCascadeOpacityEnabled(Node* node, bool enable) {
  if (!node) return;
  node->setOpacityCascades(enable);
  VornDDoSomethingRecursive(*node, [=](Node& n) { n.setOpacityCascades(enable); });
}

void util::setCascadeColorEnabled(Node* node, bool enable) {
  if (!node) return;
  node->setColorCascades(enable);
  VornDDoSomethingRecursive(*node, [=](Node& n) { n.setColorCascades(enable); });
}
