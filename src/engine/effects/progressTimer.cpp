#include "engine/effects/progressTimer.h"

#include <algorithm>
#include <cmath>

namespace {

// The point on the edge of the unit square that the hand has reached after `share` of its turn. The
// hand turns clockwise, from the top.
Point edgeAt(double share) {
  const double angle = share * 2 * M_PI, x = std::sin(angle), y = std::cos(angle);
  const double reach = 0.5 / std::max(std::abs(x), std::abs(y));
  return {0.5 + x * reach, 0.5 + y * reach};
}

}  // namespace

void ProgressTimer::setPercentage(double percentage) {
  percentage_ = std::clamp(percentage, 0.0, 100.0);
}

void ProgressTimer::draw(Canvas& canvas) {
  const Ref<SpriteFrame>& f = frame();
  const double share = percentage_ / 100;
  if (!f || share <= 0 || !canvas.sees({0, 0, width(), height()})) return;
  canvas.setBlend(blend());
  canvas.setGray(isGray());
  canvas.setProgram(program().get());

  // The corners that the hand has passed, and the point where it is now.
  std::vector<Point> edge = {edgeAt(0)};
  for (double corner : {0.125, 0.375, 0.625, 0.875})
    if (corner < share) edge.push_back(edgeAt(corner));
  edge.push_back(edgeAt(share));

  auto vertex = [&](Point p) -> Vertex {
    if (isReversed_) p.x = 1 - p.x;
    Point q{isFlippedX() ? 1 - p.x : p.x, isFlippedY() ? 1 - p.y : p.y};
    if (f->isRotated) q = {q.y, 1 - q.x};
    return {float(p.x * width()),
            float(p.y * height()),
            float((f->area.x + q.x * f->area.width) / f->texture->width()),
            float((f->area.y + (1 - q.y) * f->area.height) / f->texture->height()),
            {}};
  };
  std::vector<Vertex> triangles;
  for (std::size_t i = 0; i + 1 < edge.size(); ++i)
    for (Point p : {Point{0.5, 0.5}, edge[i], edge[i + 1]}) triangles.push_back(vertex(p));
  canvas.triangles(f->texture.get(), triangles.data(), int(triangles.size()));
}

void ProgressTimer::copyFrom(const Node& other) {
  Sprite::copyFrom(other);
  const ProgressTimer& o = static_cast<const ProgressTimer&>(other);
  percentage_ = o.percentage_;
  isReversed_ = o.isReversed_;
}
