// Tells whether nodes are on the stage and visible, and sets whether their colour and opacity also
// apply to their descendants.
#pragma once

#include "engine/scene/node.h"
#include "engine/scene/view.h"

namespace util {

// Whether the node still exists and is on the stage.
inline bool isSafe(const Node* node) { return node && node->isOnStage(); }
inline bool isSafe(const View* view) { return view && view->isOnStage(); }
template <class T>
bool isSafe(const Weak<T>& kept) {
  return isSafe(kept.get());
}
template <class T>
bool isSafe(const Ref<T>& kept) {
  return isSafe(kept.get());
}
// Removes a node that is on the stage, or calls `rmCallback` to do it.
void safeRemove(Node* node, const Fn<void(Node&)>& rmCallback = {});
// Whether the node and all its ancestors are visible.
bool isNParentVisible(const Node* node);
void setCascadeOpacityEnabled(Node* node, bool enable);
void setCascadeColorEnabled(Node* node, bool enable);

}  // namespace util
