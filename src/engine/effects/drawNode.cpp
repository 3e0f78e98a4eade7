/*
 * Turns each shape into coloured triangles as soon as it is asked for and keeps them in one list,
 * which `draw` sends to the canvas whole. The list grows until `clear`, so shapes need adding only
 * once, not in each frame. Soft edges are made of geometry: `feather` adds strips beside a solid
 * area whose outer corners are transparent. Segments, discs and circle borders use such strips,
 * while filled rectangles and polygons consist of solid triangles alone.
 */
#include "engine/effects/drawNode.h"

#include <algorithm>
#include <cmath>

namespace {

// How far an edge fades out, in points; half of it lies within the shape.
constexpr double kFeather = 1;

// Positive when `b` points anticlockwise from `a`, with y upwards, and 0 when they are parallel.
// The tests for area and ears rest on this sign.
double cross(Point a, Point b) { return a.x * b.y - a.y * b.x; }

// A vector without length becomes {1, 0}, so a segment whose ends coincide still has a direction
// and avoids a division by 0.
Point unit(Point p) {
  const double length = std::hypot(p.x, p.y);
  return length > 0 ? p * (1 / length) : Point{1, 0};
}

// Keeps red, green and blue, so that only the opacity changes across the strip and no dark rim
// appears.
Color faded(Color c) { return {c.r, c.g, c.b, 0}; }

// The shoelace formula: positive for anticlockwise corners, negative for clockwise ones. The
// square (0,0), (1,0), (1,1), (0,1) sums to 2 and gives 1.
double areaOf(const std::vector<Point>& corners) {
  double twice = 0;
  for (std::size_t i = 0; i < corners.size(); ++i)
    twice += cross(corners[i], corners[(i + 1) % corners.size()]);
  return twice / 2;
}

// Expects `a`, `b`, `c` anticlockwise. Points on an edge count as within.
bool isWithin(Point p, Point a, Point b, Point c) {
  return cross(b - a, p - a) >= 0 && cross(c - b, p - b) >= 0 && cross(a - c, p - c) >= 0;
}

// Whether the corner at `i` can be cut off as a triangle: the corner points outwards, and no other
// corner lies in the triangle.
bool isEar(const std::vector<Point>& corners, std::size_t i) {
  const std::size_t count = corners.size(), before = (i + count - 1) % count,
                    after = (i + 1) % count;
  const Point a = corners[before], b = corners[i], c = corners[after];
  // With anticlockwise corners, a cross product of 0 or less means a straight or inward corner.
  if (cross(b - a, c - b) <= 0) return false;
  for (std::size_t k = 0; k < count; ++k)
    if (k != before && k != i && k != after && isWithin(corners[k], a, b, c)) return false;
  return true;
}

}  // namespace

void DrawNode::triangle(Point a, Point b, Point c, Color colorA, Color colorB, Color colorC) {
  triangles_.push_back({float(a.x), float(a.y), 0, 0, colorA});
  triangles_.push_back({float(b.x), float(b.y), 0, 0, colorB});
  triangles_.push_back({float(c.x), float(c.y), 0, 0, colorC});
}

// `from` must face `outFrom` and `to` face `outTo`; if one pair is swapped, the two triangles no
// longer form a plain strip.
void DrawNode::feather(Point from, Point to, Point outFrom, Point outTo, Color color) {
  triangle(from, to, outTo, color, color, faded(color));
  triangle(from, outTo, outFrom, color, faded(color), faded(color));
}

void DrawNode::segment(Point from, Point to, double radius, Color color) {
  const Point along = unit(to - from), across{-along.y, along.x};
  // The fade straddles the true edge. A radius of 3 is solid up to 2.5 and gone at 3.5; the 0.5 of
  // `line` has no solid part and fades from its middle to 1 point on either side.
  const double inner = std::max(0.0, radius - kFeather / 2), outer = radius + kFeather / 2;
  const Point a = from + across * inner, b = to + across * inner;
  const Point c = to - across * inner, d = from - across * inner;
  triangle(a, b, c, color, color, color);
  triangle(a, c, d, color, color, color);
  feather(a, b, from + across * outer, to + across * outer, color);
  feather(c, d, to - across * outer, from - across * outer, color);
  // Lines thinner than 2 points get no round ends.
  if (radius < 1) return;
  // Half a disc at each end.
  const int steps = std::clamp(int(radius * 2), 6, 32);
  // Each half disc turns anticlockwise from its start through 180 degrees. Starting at `across`
  // for `from` and at the opposite side for `to` makes both bulge away from the line.
  for (auto [center, start] : {std::pair{from, across}, {to, across * -1}}) {
    auto at = [&, center = center, start = start](int i, double r) {
      const double angle = M_PI * i / steps, cos = std::cos(angle), sin = std::sin(angle);
      return center + Point{start.x * cos - start.y * sin, start.x * sin + start.y * cos} * r;
    };
    for (int i = 0; i < steps; ++i) {
      triangle(center, at(i, inner), at(i + 1, inner), color, color, color);
      feather(at(i, inner), at(i + 1, inner), at(i, outer), at(i + 1, outer), color);
    }
  }
}

void DrawNode::point(Point at, double size, Color color) {
  fillRectangle({at.x - size / 2, at.y - size / 2, size, size}, color);
}

void DrawNode::disc(Point center, double radius, Color color) {
  // Bigger discs get more slices: a radius of 3 gives the least, 12, a radius of 20 gives 40, and
  // from 48 on it stays at 96.
  const int steps = std::clamp(int(radius * 2), 12, 96);
  const double inner = std::max(0.0, radius - kFeather / 2), outer = radius + kFeather / 2;
  auto at = [&](int i, double r) {
    const double angle = 2 * M_PI * i / steps;
    return center + Point{std::cos(angle), std::sin(angle)} * r;
  };
  for (int i = 0; i < steps; ++i) {
    triangle(center, at(i, inner), at(i + 1, inner), color, color, color);
    feather(at(i, inner), at(i + 1, inner), at(i, outer), at(i + 1, outer), color);
  }
}

// The border lies inside `radius`. With a radius of 10 and a border of 2, the fill reaches 8, the
// solid ring runs from 8 to 9.5, and the fade ends at 10.5.
void DrawNode::circle(Point center, double radius, Color fill, double borderWidth, Color border) {
  if (borderWidth <= 0) return disc(center, radius, fill);
  // The fill comes first, so that the ring covers the outer half of its fading edge.
  if (fill.a > 0) disc(center, radius - borderWidth, fill);
  const int steps = std::clamp(int(radius * 2), 12, 96);
  for (int i = 0; i < steps; ++i) {
    auto at = [&](int k, double r) {
      const double angle = 2 * M_PI * k / steps;
      return center + Point{std::cos(angle), std::sin(angle)} * r;
    };
    const double low = radius - borderWidth, edge = kFeather / 2;
    triangle(at(i, low), at(i, radius - edge), at(i + 1, radius - edge), border, border, border);
    triangle(at(i, low), at(i + 1, radius - edge), at(i + 1, low), border, border, border);
    feather(at(i, radius - edge), at(i + 1, radius - edge), at(i, radius + edge),
            at(i + 1, radius + edge), border);
    // Over a fill the ring's inner edge needs no fade of its own; around an empty middle it does.
    if (fill.a == 0)
      feather(at(i, low), at(i + 1, low), at(i, low - edge), at(i + 1, low - edge), border);
  }
}

// Fills by cutting off ears: each round adds one triangle and removes its corner, so five corners
// give three triangles. The search starts over each time, because a removal can turn neighbouring
// corners into ears.
void DrawNode::polygon(const std::vector<Point>& corners, Color fill, double borderWidth,
                       Color border) {
  if (corners.size() < 3) return;
  std::vector<Point> left = corners;
  // `isEar` understands only anticlockwise corners. The border below uses the untouched `corners`,
  // as its direction doesn't matter.
  if (areaOf(left) < 0) std::reverse(left.begin(), left.end());
  while (fill.a > 0 && left.size() > 3) {
    std::size_t ear = 0;
    while (ear < left.size() && !isEar(left, ear)) ++ear;
    // Cutting off some corner all the same shortens the list, which guarantees that the loop ends.
    if (ear == left.size()) ear = 0;  // only an outline that crosses itself has no ear
    const std::size_t count = left.size();
    triangle(left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count], fill, fill, fill);
    left.erase(left.begin() + long(ear));
  }
  if (fill.a > 0) triangle(left[0], left[1], left[2], fill, fill, fill);
  if (borderWidth > 0) outline(corners, border, borderWidth);
}

// The remainder joins the last corner to the first. Each line is centred on its edge, so half the
// width lies outside the shape.
void DrawNode::outline(const std::vector<Point>& corners, Color color, double width) {
  for (std::size_t i = 0; i < corners.size(); ++i)
    segment(corners[i], corners[(i + 1) % corners.size()], width / 2, color);
}

// The strips are centred on the edges and meet without overlapping, so a translucent colour isn't
// doubled at the corners. For a 10 by 6 area at (0,0) and a width of 2, the bottom strip spans x
// from -1 to 11 and y from -1 to 1, and the side strips fill y from 1 to 5.
void DrawNode::rectangle(const Rect& a, Color color, double width) {
  const double w = width / 2;
  fillRectangle({a.x - w, a.y - w, a.width + width, width}, color);
  fillRectangle({a.x - w, a.top() - w, a.width + width, width}, color);
  fillRectangle({a.x - w, a.y + w, width, a.height - width}, color);
  fillRectangle({a.right() - w, a.y + w, width, a.height - width}, color);
}

void DrawNode::fillRectangle(const Rect& a, Color color) {
  triangle({a.x, a.y}, {a.right(), a.y}, {a.right(), a.top()}, color, color, color);
  triangle({a.x, a.y}, {a.right(), a.top()}, {a.x, a.top()}, color, color, color);
}

// Samples a cubic Bézier curve at equal steps of `t` and joins the samples with segments. The four
// weights add up to 1: halfway they are 1/8, 3/8, 3/8 and 1/8.
void DrawNode::curve(Point from, Point control1, Point control2, Point to, Color color,
                     double width, int segments) {
  Point last = from;
  for (int i = 1; i <= segments; ++i) {
    const double t = double(i) / segments, s = 1 - t;
    const Point next = from * (s * s * s) + control1 * (3 * s * s * t) +
                       control2 * (3 * s * t * t) + to * (t * t * t);
    segment(last, next, width / 2, color);
    last = next;
  }
}

void DrawNode::draw(Canvas& canvas) {
  if (!triangles_.empty()) canvas.triangles(nullptr, triangles_.data(), int(triangles_.size()));
}

void DrawNode::copyFrom(const Node& other) {
  Node::copyFrom(other);
  triangles_ = static_cast<const DrawNode&>(other).triangles_;
}
