/*
 * Lays out the named children of a node in a column, adding up their heights.
 */
#include "app/common/widgets/vBox.h"

#include "app/common/nodes/nodeLookup.h"

vBox::vBox(Node& node, std::vector<std::string> childNames)
    : node_(&node), names_(std::move(childNames)) {}

void vBox::layout() {
  if (!node_) return;
  double y = bottom_;
  for (std::size_t i = names_.size(); i-- > 0;) {
    Node* child = VornDGetChildByName(node_.get(), names_[i]);
    if (!child || !child->isVisible()) continue;
    Rect box = child->box();
    // Shifts the child so that the bottom of its box, rather than its own position, lands on `y`.
    child->setY(child->y() + y - box.y);
    y += box.height;
  }
  node_->setSize(node_->width(), y + top_);
}
