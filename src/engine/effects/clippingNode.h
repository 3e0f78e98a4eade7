// Shows its children only within a shape, or only outside of it. The shape is another tree, drawn
// in the node's space but never seen itself.
#pragma once

#include "engine/scene/node.h"

class ClippingNode : public Node {
 public:
  ClippingNode() = default;
  explicit ClippingNode(Ref<Node> shape) : shape_(std::move(shape)) {}
  const char* kind() const override { return "ClippingNode"; }

  // Without a shape, all children are shown.
  void setShape(Ref<Node> shape) { shape_ = std::move(shape); }
  const Ref<Node>& shape() const { return shape_; }
  void setInverted(bool isInverted) { isInverted_ = isInverted; }

  bool clips() const override { return bool(shape_); }
  void beginClip(Canvas& canvas) override;
  bool hits(Point world) const override;

 protected:
  Ref<Node> blank() const override { return make<ClippingNode>(); }
  void copyFrom(const Node& other) override;

 private:
  Ref<Node> shape_;
  bool isInverted_ = false;
};
