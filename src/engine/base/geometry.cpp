/*
 * Inverts transforms and computes the bounding boxes of transformed rectangles.
 */
#include "engine/base/geometry.h"

#include <algorithm>

Transform Transform::inverse() const {
  double det = a * d - b * c;
  if (det == 0) return {0, 0, 0, 0, 0, 0};
  double f = 1 / det;
  // The last two values undo the shift after the inverse matrix has been applied to it.
  return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

Rect Transform::operator()(const Rect& r) const {
  // All four corners are needed, since after a rotation or mirroring any of them can be outermost.
  Point p[] = {(*this)(Point{r.x, r.y}), (*this)(Point{r.right(), r.y}),
               (*this)(Point{r.x, r.top()}), (*this)(Point{r.right(), r.top()})};
  double left = std::min({p[0].x, p[1].x, p[2].x, p[3].x});
  double bottom = std::min({p[0].y, p[1].y, p[2].y, p[3].y});
  return {left, bottom, std::max({p[0].x, p[1].x, p[2].x, p[3].x}) - left,
          std::max({p[0].y, p[1].y, p[2].y, p[3].y}) - bottom};
}
