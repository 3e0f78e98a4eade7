// A box that may have a background of one colour or a gradient, and may cut off what stands
// outside of it.
#pragma once

#include "engine/node.h"

class Panel : public Node {
 public:
  const char* kind() const override { return "Layout"; }

  void setBackground(Color color, double opacity = 255) { setBackground(color, color, opacity); }
  void setBackground(Color bottom, Color top, double opacity = 255);
  void setBackgroundOpacity(double opacity);  // 0 to 255; 0 at first
  double backgroundOpacity() const { return backgroundOpacity_; }
  Color backgroundColor() const { return bottom_; }
  // Children show only inside the box, and take touches only there.
  void setClipping(bool isClipping) { isClipping_ = isClipping; }
  bool isClipping() const { return isClipping_; }
  void draw(Canvas& canvas) override;
  void drawAfterChildren(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<Panel>(); }
  void copyFrom(const Node& other) override;

 private:
  Color bottom_, top_;
  double backgroundOpacity_ = 0;
  bool isClipping_ = false;
};
