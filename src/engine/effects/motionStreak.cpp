/*
 * Records where the node has been and draws a textured ribbon through those spots. A timer runs
 * `step` in each frame while the node is on the stage; it ages the trail, drops faded spots and
 * adds new ones. Spots are kept in the parent's space, so they stay behind as the node moves, and
 * `draw` converts them back into the node's own space.
 */
#include "engine/effects/motionStreak.h"

#include <cmath>

MotionStreak::MotionStreak(double fadeSeconds, double leastStep, double width, Color color,
                           std::string_view frame)
    : fadeSeconds_(fadeSeconds > 0 ? fadeSeconds : 0.01),
      leastStep_(leastStep),
      width_(width),
      frame_(spriteFrame(frame)) {
  setColor(color);
}

void MotionStreak::onEnter() {
  timer_ = every(0, [this](double seconds) { step(seconds); });
}

// Without the reset, a node that enters again elsewhere would draw a ribbon from its old place.
void MotionStreak::onExit() {
  cancel(timer_);
  reset();
}

void MotionStreak::step(double seconds) {
  // The oldest spots are at the back, so removing the faded ones can stop at the first that
  // remains.
  for (Spot& spot : trail_) spot.age += seconds;
  while (!trail_.empty() && trail_.back().age >= fadeSeconds_) trail_.pop_back();
  const Point here = position();
  if (!trail_.empty()) {
    const Point moved = here - trail_.front().at;
    if (std::hypot(moved.x, moved.y) < leastStep_) return;
  }
  trail_.push_front({here, 0});
}

void MotionStreak::draw(Canvas& canvas) {
  // Two spots are the least that make a ribbon, and `share` below divides by the count less one.
  if (!frame_ || trail_.size() < 2) return;
  canvas.setBlend(blend_);
  const Transform back = toParent().inverse();
  std::vector<Vertex> edges;  // points to the left and right of each spot
  for (std::size_t i = 0; i < trail_.size(); ++i) {
    // The direction at a spot comes from its two neighbours; at the ends the spot itself replaces
    // the missing one.
    const Point before = trail_[i > 0 ? i - 1 : 0].at;
    const Point after = trail_[std::min(i + 1, trail_.size() - 1)].at;
    const Point along = before - after;
    const double length = std::hypot(along.x, along.y);
    // Where the neighbours coincide there is no direction, and the ribbon narrows to a point.
    const Point across = length > 0 ? Point{-along.y, along.x} * (width_ / 2 / length) : Point{};
    const double share = double(i) / double(trail_.size() - 1);
    // `step` keeps ages below `fadeSeconds_`, so the opacity stays in range; half the time gives
    // 127.
    const Color color{255, 255, 255, std::uint8_t(255 * (1 - trail_[i].age / fadeSeconds_))};
    for (int side : {-1, 1}) {
      const Point at = back(trail_[i].at + across * side);
      const Rect& a = frame_->area;
      edges.push_back({float(at.x), float(at.y),
                       float((a.x + a.width * (side + 1) / 2) / frame_->texture->width()),
                       float((a.y + a.height * share) / frame_->texture->height()), color});
    }
  }
  std::vector<Vertex> triangles;
  // Two spots make four edge points, thus two triangles: 0, 1, 3 and 0, 3, 2.
  for (std::size_t i = 0; i + 3 < edges.size(); i += 2)
    for (std::size_t corner : {i, i + 1, i + 3, i, i + 3, i + 2})
      triangles.push_back(edges[corner]);
  canvas.triangles(frame_->texture.get(), triangles.data(), int(triangles.size()));
}

// The trail isn't copied; a copy begins its own.
void MotionStreak::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const MotionStreak& o = static_cast<const MotionStreak&>(other);
  fadeSeconds_ = o.fadeSeconds_;
  leastStep_ = o.leastStep_;
  width_ = o.width_;
  frame_ = o.frame_;
  blend_ = o.blend_;
}
