// A container with an optional background colour or gradient, and optional clipping.
#pragma once

#include "engine/pictures/sprite.h"

class Panel : public Node {
 public:
  Panel() = default;
  explicit Panel(Size size) { setSize(size); }
  const char* kind() const override { return "Panel"; }

  // The background is only drawn once a colour is set. Its opacity is separate from the node's.
  void setBackground(Color color, double opacity = 255);
  void setBackground(Color bottom, Color top, double opacity);
  // A gradient from `start` to `end`, along the direction `along`.
  void setBackground(Color start, Color end, Point along, double opacity);
  // A picture over the colour, as large as the box; cap insets as for an Image.
  void setBackgroundImage(std::string_view frame, const Rect& capInsets = {});
  bool hasBackground() const { return hasBackground_; }
  void setBackgroundOpacity(double opacity) { backgroundOpacity_ = opacity; }
  double backgroundOpacity() const { return backgroundOpacity_; }

  // Children are drawn, and touched, only within the box.
  void setClipping(bool isClipping) { isClipping_ = isClipping; }
  bool clips() const override { return isClipping_; }

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<Panel>(); }
  void copyFrom(const Node& other) override;

 private:
  void drawColor(Canvas& canvas) const;

  Color start_, end_;
  Point along_{0, 1};
  Ref<SpriteFrame> picture_;
  Rect capInsets_;
  double backgroundOpacity_ = 255;
  bool hasBackground_ = false;
  bool isClipping_ = false;
};

class LayoutLine;
// Reads the background from a line of a layout: "background", or "bottom" and "top" for a gradient,
// and "backgroundOpacity".
void readBackground(LayoutLine& line, Panel& panel);
