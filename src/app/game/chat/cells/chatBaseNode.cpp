/*
 * Holds a reference to the list that contains a cell, and makes the cell's node unless the target
 * brings one.
 */
#include "app/game/chat/cells/chatBaseNode.h"

#include "engine/widgets/scrollView.h"

void chatBaseNode::setScroll(ScrollView* scroll) { scroll_ = scroll; }

ScrollView* chatBaseNode::scroll() const { return static_cast<ScrollView*>(scroll_.get()); }

Ref<Node> chatBaseNode::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>(classKey());
}
