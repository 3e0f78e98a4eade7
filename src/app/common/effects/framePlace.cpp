/*
 * Converts between picture and texture coordinates, allowing for frames that are stored turned by
 * 90 degrees.
 */
#include "app/common/effects/framePlace.h"

Point placeInTexture(const SpriteFrame& frame, double x, double y) {
  const Rect& area = frame.area;
  // An upright frame only flips y. In a turned frame the picture's lower left corner (0, 0) lies
  // at the upper left of `area`, and its x runs down the texture.
  const Point share = frame.isRotated ? Point{y, x} : Point{x, 1 - y};
  return {(area.x + share.x * area.width) / frame.texture->width(),
          (area.y + share.y * area.height) / frame.texture->height()};
}

void setPictureArea(ProgramState& state, const SpriteFrame& frame, Key input) {
  if (!frame.texture) return;
  const double width = frame.texture->width(), height = frame.texture->height();
  state.setVec4(input, frame.area.x / width, frame.area.y / height, frame.area.width / width,
                frame.area.height / height);
}
