// A mask with a clear window: the picture covers the four sides around it.
#pragma once

#include "engine/pictures/sprite.h"

class sidesScale9Node : public Node {
 public:
  // The window's y is measured downwards from the mask's upper edge.
  sidesScale9Node(std::string_view frame, const Rect& capInsets, Size size, const Rect& window);
  using Node::setSize;
  void setSize(Size size, const Rect& window);
  void setSubSpritesOpacity(double opacity) { sidesOpacity_ = opacity; }
  void draw(Canvas& canvas) override;

 private:
  void drawFade(Canvas& canvas, const Rect& clear) const;

  Ref<SpriteFrame> frame_;
  Rect capInsets_;
  Rect window_;
  double sidesOpacity_ = 255;
};
