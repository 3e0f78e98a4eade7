/*
 * Gives a cell its list, its node and its size, and can lay translucent panels over the cell and
 * its parts.
 */
#include "app/game/chat/chatRooms/cells/chatBaseNode.h"

#include "engine/widgets/panel.h"
#include "engine/widgets/scrollView.h"

void chatBaseNode::setScroll(ScrollView* scroll) { scroll_ = scroll; }

ScrollView* chatBaseNode::scroll() const { return static_cast<ScrollView*>(scroll_.get()); }

Ref<Node> chatBaseNode::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>(classKey());
}

void chatBaseNode::setCellSize(Size size) {
  // showOutline reads these fields, so they have to change together with the node's size.
  width = size.width;
  height = size.height;
  node().setSize(size);
}

void chatBaseNode::showOutline(bool isShown, Color color, const std::vector<Rect>& parts) {
  constexpr const char* kName = "debugNode";
  // A reused cell may still carry the outline of its previous message, so it is removed even if
  // none is wanted now.
  if (Node* old = node().child(kName)) old->removeFromParent();
  if (!isShown) return;
  auto outline = make<Panel>(Size{width, height});
  outline->setName(kName);
  outline->setBackground(color, 60);
  for (const Rect& part : parts) {
    auto area = make<Panel>(Size{part.width, part.height});
    area->setPosition(part.x, part.y);
    area->setBackground(color, 60);
    outline->addChild(area);
  }
  node().addChild(outline, 2);
}
