#include "app/common/widgets/sidesScale9Node.h"

sidesScale9Node::sidesScale9Node(std::string_view frame, const Rect& capInsets, Size size,
                                 const Rect& window)
    : frame_(spriteFrame(frame)), capInsets_(capInsets) {
  setSize(size, window);
}

void sidesScale9Node::setSize(Size size, const Rect& window) {
  Node::setSize(size);
  window_ = window;
}

void sidesScale9Node::draw(Canvas& canvas) {
  if (!frame_) return;
  Rect clear{window_.x, height() - window_.y - window_.height, window_.width, window_.height};
  FrameFit fit{.capInsets = capInsets_, .color = {255, 255, 255, std::uint8_t(sidesOpacity_)}};
  for (const Rect& side : {Rect{0, clear.top(), width(), height() - clear.top()},
                           {0, 0, width(), clear.y},
                           {0, clear.y, clear.x, clear.height},
                           {clear.right(), clear.y, width() - clear.right(), clear.height}})
    drawFrame(canvas, *frame_, side, fit);
}
