/*
 * Turns the corners of a closed border into a band, given as pairs of an inner and an outer point.
 * The corners are first cleaned of repeats and joined into edges, each with its direction and its
 * normal. Then Band goes around once, adding the straight part of each edge, with a swerve from
 * noise, and the rounded corner after it. Each part begins where the previous one ended, so the
 * order of these calls matters.
 */
#include "app/common/effects/maps/boundaryData.h"

#include <cmath>

#include "app/common/rules/interpolation.h"

namespace {

constexpr double kCornerCut = 0.33;  // distance from a corner at which an edge becomes straight
constexpr double kSampleWidth = 1;
constexpr int kCurveSteps = 10;  // parts of the curve between two samples
constexpr int kCornerSteps = 6;
constexpr double kPersistence = 0.025;
constexpr int kOctaves = 2;
constexpr double kSmall = 0.00001;

double length(Point p) { return std::hypot(p.x, p.y); }
// `p` must not have length 0.
Point unit(Point p) { return p * (1 / length(p)); }

BandPair moved(const BandPair& pair, Point by) { return {pair.inner + by, pair.outer + by}; }
BandPair between(const BandPair& a, const BandPair& b, double t) {
  return {VornDLinearInterpolate(a.inner, b.inner, t), VornDLinearInterpolate(a.outer, b.outer, t)};
}

struct Edge {
  Point from, to, along, out;  // `along` and `out` have length 1; `out` is right of `along`
  double length;
  BandPair start, end;

  // The field hides the function of the same name, hence the `::`.
  Edge(Point from, Point to, double height) : from(from), to(to), length(::length(to - from)) {
    along = unit(to - from);
    // For corners in counter-clockwise order, `out` points away from the area. An edge to the
    // right gets (0, -1).
    out = std::abs(to.y - from.y) < kSmall ? Point{0, to.x > from.x ? -1.0 : 1.0}
                                           : Point{along.y, -along.x};
    start = {from, from + out * height};
    end = {to, to + out * height};
  }
  // An edge of 0.66 or less is all corner: the curves on both sides meet at its middle.
  bool hasStraightPart() const { return length > 2 * kCornerCut; }
  BandPair middle() const { return between(start, end, 0.5); }
};

class Band {
 public:
  explicit Band(double height) : height_(height) {}

  // Adds the straight part of an edge and returns where the next corner begins.
  BandPair addStraightPart(const Edge& edge) {
    if (!edge.hasStraightPart()) return edge.middle();
    const BandPair first = moved(edge.start, edge.along * kCornerCut);
    const BandPair last = moved(edge.end, edge.along * -kCornerCut);
    // An edge of length 5 has 4.34 between the cuts, so `count` is 4 and there are 5 samples.
    const int count = int((edge.length - 2 * kCornerCut) / kSampleWidth);
    // Holds for edges shorter than 2.66. They have no sample between the ends to swerve, and a
    // `count` of 0 must not reach the division below.
    if (count <= 1) {
      pairs_.push_back(first);
      return first;
    }
    // The edge's own ends only guide the first and last curve; no curve is drawn to them.
    std::vector<BandPair> samples = {edge.start};
    for (int k = 0; k <= count; ++k) {
      const double t = double(k) / count;
      samples.push_back(between(first, last, t));
      // The first and last sample stay in place, so that the straight part meets the corners.
      if (k == 0 || k == count) continue;
      const Point at = VornDLinearInterpolate(edge.from, edge.to, t);
      const double swerve = height_ * PerlinNoise(at.x, at.y, kPersistence, kOctaves);
      // Inner and outer point move together, which keeps the band's width.
      samples.back() = moved(samples.back(), edge.out * swerve);
    }
    samples.push_back(edge.end);
    for (std::size_t j = 1; j + 2 < samples.size(); ++j) addCurve(&samples[j - 1]);
    return pairs_.back();
  }

  void addCorner(const BandPair& from, const Edge& edge, const Edge& next) {
    const BandPair to =
        next.hasStraightPart() ? moved(next.start, next.along * kCornerCut) : next.middle();
    // Where the border turns back on itself, the two directions cancel each other out.
    const Point both = edge.out + next.out;
    // The outer control point lies on the line that halves the corner. Normals (0, -1) and (1, 0)
    // give about (0.71, -0.71).
    const Point out = length(both) < kSmall ? edge.along : unit(both);
    const BandPair control{edge.to, edge.to + out * height_};
    // Starts at 1 because the pair at 0 is there already, from the straight part or from the end
    // of a neighboring corner.
    for (int i = 1; i <= kCornerSteps; ++i) {
      const double t = double(i) / kCornerSteps;
      pairs_.push_back({VornDCalcQuadBezier(from.inner, control.inner, to.inner, t),
                        VornDCalcQuadBezier(from.outer, control.outer, to.outer, t)});
    }
  }

  // Leaves the band without its pairs, so this comes last.
  std::vector<BandPair> take() { return std::move(pairs_); }

 private:
  // Adds the curve from the second of four samples to the third.
  void addCurve(const BandPair* s) {
    pairs_.push_back(s[1]);
    for (int i = 1; i <= kCurveSteps; ++i) {
      const double t = double(i) / kCurveSteps;
      pairs_.push_back({VornDCubicInterpolate(s[0].inner, s[1].inner, s[2].inner, s[3].inner, t),
                        VornDCubicInterpolate(s[0].outer, s[1].outer, s[2].outer, s[3].outer, t)});
    }
  }

  double height_;
  std::vector<BandPair> pairs_;
};

}  // namespace

// Also changes the caller's `posArray`: coordinates closer to 0 than `kSmall` become 0. Repeated
// corners are dropped, because an edge without length has no direction.
std::vector<BandPair> VornDConvertBoundaryData(std::vector<Point>& posArray,
                                               double boundaryHeight) {
  std::vector<Point> corners;
  for (Point& p : posArray) {
    if (std::abs(p.x) < kSmall) p.x = 0;
    if (std::abs(p.y) < kSmall) p.y = 0;
    if (corners.empty() || corners.back() != p) corners.push_back(p);
  }
  while (corners.size() > 1 && corners.back() == corners.front()) corners.pop_back();
  if (corners.size() < 3) return {};

  std::vector<Edge> edges;
  for (std::size_t i = 0; i < corners.size(); ++i)
    edges.emplace_back(corners[i], corners[(i + 1) % corners.size()], boundaryHeight);
  Band band(boundaryHeight);
  // The straight part is an argument, so it is added before its corner. The last corner leads into
  // the first edge and closes the band.
  for (std::size_t i = 0; i < edges.size(); ++i)
    band.addCorner(band.addStraightPart(edges[i]), edges[i], edges[(i + 1) % edges.size()]);
  return band.take();
}
