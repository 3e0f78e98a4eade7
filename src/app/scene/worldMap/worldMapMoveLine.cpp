/*
 * Works out the textured quads for marches and appends them to a vertex list that the caller owns
 * and draws. Arrows are placed from the time alone, without stored state, and only along the part
 * of the way that crosses the visible rectangle. Troops and lights are single upright quads. The
 * node at the end uses the same arrows for one line, with the line's own bounds as the visible
 * area.
 */
#include "app/scene/worldMap/worldMapMoveLine.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/world/mapDef.h"
#include "app/state/world/mapPictures.h"

namespace {

constexpr double kStep = 26, kSpeed = 34;  // points between two arrows, and points per second
constexpr double kStepTime = 0.22;         // seconds per step
constexpr Color kGreen{120, 236, 110};

// The part of a way that lies in a rectangle, as shares of its length. It is empty if `from` is
// greater than `to`.
struct Part {
  double from, to;
};
// Cuts the way against the two sides of each axis and keeps what both axes allow. For x from 0 to
// 200 and an area from 50 to 150, the part is 0.25 to 0.75.
Part partIn(const Rect& area, Point from, Point way) {
  Part part{0, 1};
  auto cut = [&part](double start, double length, double low, double high) {
    // A way parallel to an axis can't be divided by its length there. It lies inside, edges
    // included, or the part becomes empty; `from` is never below 0, so -1 stays empty through the
    // second cut.
    if (length == 0) {
      if (start < low || start > high) part.to = -1;
      return;
    }
    // For a way that runs left or down, `a` is the larger share, hence the min and max below.
    double a = (low - start) / length, b = (high - start) / length;
    part = {std::max(part.from, std::min(a, b)), std::min(part.to, std::max(a, b))};
  };
  cut(from.x, way.x, area.x, area.right());
  cut(from.y, way.y, area.y, area.top());
  return part;
}

}  // namespace

void addArrows(const MarchWay& way, double seconds, const Rect& seen, std::vector<Vertex>& out) {
  const mapPictures::Picture& arrow = mapPictures::find("map_arrow");
  const Point whole = way.to - way.from;
  const double length = std::hypot(whole.x, whole.y), step = kStep * way.size;
  // Also keeps the division by `length` below from failing.
  if (length < 1) return;
  const Part part = partIn(seen, way.from, whole);
  if (part.from > part.to) return;
  const Point along = whole * (1 / length);
  // How far the pattern has moved on. It repeats after one step, so the arrows seem to run without
  // end.
  const double phase = std::fmod(seconds * kSpeed * way.size, step);
  // The last arrow at or before the visible part, since its picture may reach in. If that part
  // starts at 100, with a step of 26 and a phase of 10, this gives 3 * 26 + 10 = 88.
  double at = std::floor((part.from * length - phase) / step) * step + phase;
  for (; at <= part.to * length; at += step) {
    // Near the start, the step back can end up before the way itself.
    if (at < 0) continue;
    const Point middle = way.from + along * at;
    auto corner = [&](double x, double y, float u, float v) {
      x *= way.size;
      y *= way.size;
      // Turns the corner so that the picture's x axis follows the way. On a way straight up, the
      // corner (5, 2) lands at (-2, 5) from the middle.
      out.push_back({float(middle.x + along.x * x - along.y * y),
                     float(middle.y + along.y * x + along.x * y), u, v, way.color});
    };
    const Rect& a = arrow.area;
    corner(a.x, a.y, arrow.left, arrow.bottom);
    corner(a.right(), a.y, arrow.right, arrow.bottom);
    corner(a.right(), a.top(), arrow.right, arrow.top);
    corner(a.x, a.top(), arrow.left, arrow.top);
  }
}

void addTroop(Point at, Point direction, double seconds, double size, std::vector<Vertex>& out) {
  static constexpr const char* kNames[2][2] = {{"map_troop_down_1", "map_troop_down_2"},
                                               {"map_troop_up_1", "map_troop_up_2"}};
  // The two pictures alternate: 0.3 s gives step 1, 0.5 s gives step 0.
  const int step = int(seconds / kStepTime) % 2;
  const mapPictures::Picture& p = mapPictures::find(kNames[direction.y > 0][step]);
  const float left = float(at.x + p.area.x * size), right = float(at.x + p.area.right() * size);
  const float low = float(at.y + p.area.y * size), high = float(at.y + p.area.top() * size);
  // The pictures show troops that walk to the left.
  const bool isMirrored = direction.x > 0;
  // Swapping the texture's edges mirrors the picture, while the corners stay in place.
  const float u = isMirrored ? p.right : p.left, v = isMirrored ? p.left : p.right;
  out.push_back({left, low, u, p.bottom, {}});
  out.push_back({right, low, v, p.bottom, {}});
  out.push_back({right, high, v, p.top, {}});
  out.push_back({left, high, u, p.top, {}});
}

void addLight(Point at, const mapPictures::Picture& p, double size, std::vector<Vertex>& out) {
  const float left = float(at.x + p.area.x * size), right = float(at.x + p.area.right() * size);
  const float low = float(at.y + p.area.y * size), high = float(at.y + p.area.top() * size);
  out.push_back({left, low, p.left, p.bottom, {}});
  out.push_back({right, low, p.right, p.bottom, {}});
  out.push_back({right, high, p.right, p.top, {}});
  out.push_back({left, high, p.left, p.top, {}});
}

worldMapMoveLine::worldMapMoveLine(Point begin, Point end) : way_{begin, end} {
  setMoveLineColor(gMapMoveLineColor::moveLineColorGreen);
}

void worldMapMoveLine::setMoveLineColor(int color) {
  way_.color = color == gMapMoveLineColor::moveLineColorGreen ? kGreen : Color();
}

void worldMapMoveLine::showMoveline(double delay) {
  setVisible(delay <= 0);
  if (delay > 0) after(delay, [this] { setVisible(true); });
}

void worldMapMoveLine::draw(Canvas& canvas) {
  arrows_.clear();
  // For a level or upright line this rectangle has no height or no width. partIn() counts its
  // edges as inside, so the arrows still appear.
  const Rect all{std::min(way_.from.x, way_.to.x), std::min(way_.from.y, way_.to.y),
                 std::abs(way_.to.x - way_.from.x), std::abs(way_.to.y - way_.from.y)};
  addArrows(way_, scheduler().time(), all, arrows_);
  canvas.quads(mapPictures::texture(), arrows_.data(), int(arrows_.size()));
}
