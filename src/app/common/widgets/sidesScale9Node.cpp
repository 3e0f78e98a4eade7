/*
 * Draws one picture four times around a clear rectangle and then a soft edge that reaches into it.
 * The window is stored as given, measured from the top, and converted at each draw, so it keeps
 * its distance from the upper edge when only the node's size changes.
 */
#include "app/common/widgets/sidesScale9Node.h"

#include <algorithm>

namespace {

constexpr double kFade = 130;  // width of the soft edge inside the window

}  // namespace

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
  // Turns the window's y into one that grows upwards: in a mask 960 high, a window at 100 with a
  // height of 300 begins at 960 - 100 - 300 = 560.
  Rect clear{window_.x, height() - window_.y - window_.height, window_.width, window_.height};
  FrameFit fit{.capInsets = capInsets_, .color = {255, 255, 255, std::uint8_t(sidesOpacity_)}};
  // The upper and lower parts take the full width, the left and right ones only the window's
  // height. They don't overlap, as a translucent picture would look denser there.
  for (const Rect& side : {Rect{0, clear.top(), width(), height() - clear.top()},
                           {0, 0, width(), clear.y},
                           {0, clear.y, clear.x, clear.height},
                           {clear.right(), clear.y, width() - clear.right(), clear.height}})
    drawFrame(canvas, *frame_, side, fit);
  drawFade(canvas, clear);
}

// Draws the window's soft edge, which fades from the colour in the middle of the picture to
// transparent.
void sidesScale9Node::drawFade(Canvas& canvas, const Rect& clear) const {
  if (!frame_->texture) return;
  // At most half the window, so that the inner edges don't cross: a window of 200 x 100 gets an
  // edge of 50.
  const double way = std::min({kFade, clear.width / 2, clear.height / 2});
  const Rect& picture = frame_->area;
  // All vertices use this one point of the texture, which gives the edge a single colour; only the
  // opacity varies.
  const float u = float((picture.x + picture.width / 2) / frame_->texture->width());
  const float v = float((picture.y + picture.height / 2) / frame_->texture->height());
  // Corners count from the lower left one anticlockwise. The remainder makes corner 4 the first
  // again, which closes the ring at the last side.
  const auto corner = [&](int i, bool isInner) -> Vertex {
    const bool isRight = i % 4 == 1 || i % 4 == 2, isTop = i % 4 >= 2;
    const double in = isInner ? way : 0;
    return {float(isRight ? clear.right() - in : clear.x + in),
            float(isTop ? clear.top() - in : clear.y + in), u, v,
            Color{255, 255, 255, std::uint8_t(isInner ? 0 : sidesOpacity_)}};
  };
  // One quad for each side, from two outer corners to the two inner ones. Neighbours share their
  // slanted edges, so the fade has no gaps at the corners.
  Vertex vertices[16];
  for (int side = 0; side < 4; ++side) {
    vertices[side * 4] = corner(side, false);
    vertices[side * 4 + 1] = corner(side + 1, false);
    vertices[side * 4 + 2] = corner(side + 1, true);
    vertices[side * 4 + 3] = corner(side, true);
  }
  canvas.quads(frame_->texture.get(), vertices, 16);
}
