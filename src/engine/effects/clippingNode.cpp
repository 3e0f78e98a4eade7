#include "engine/effects/clippingNode.h"

#include "engine/gpu/canvas.h"

void ClippingNode::beginClip(Canvas& canvas) {
  canvas.beginMask(isInverted_);
  canvas.draw(*shape_);
  canvas.endMask();
}

// Whether the shape's box contains the point. A shape without a size excludes nothing.
bool ClippingNode::hits(Point world) const {
  if (!shape_ || isInverted_ || shape_->width() <= 0) return true;
  return shape_->box().contains(toNode(world));
}

void ClippingNode::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const ClippingNode& o = static_cast<const ClippingNode&>(other);
  shape_ = o.shape_ ? o.shape_->clone() : nullptr;
  isInverted_ = o.isInverted_;
}
