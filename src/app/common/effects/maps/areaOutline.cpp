#include "app/common/effects/maps/areaOutline.h"

#include <algorithm>
#include <cmath>

#include "app/common/effects/maps/curveNode.h"
#include "app/common/effects/maps/space3D.h"
#include "app/common/rules/planeGeometry.h"
#include "app/common/rules/utilMath.h"
#include "engine/pictures/sprite.h"

namespace {

constexpr double kLineWidth = 16;
constexpr double kTowardsPoint = 0.2;

// ---- borders

// The area as cells of a grid, whose lines are the sides of all its rectangles.
class Cells {
 public:
  explicit Cells(const std::vector<Rect>& rectangles) {
    for (const Rect& r : rectangles) {
      xs_.insert(xs_.end(), {r.x, r.right()});
      ys_.insert(ys_.end(), {r.y, r.top()});
    }
    for (std::vector<double>* sides : {&xs_, &ys_}) {
      std::sort(sides->begin(), sides->end());
      sides->erase(std::unique(sides->begin(), sides->end()), sides->end());
    }
    isFilled_.resize(xs_.size() * ys_.size());
    for (const Rect& r : rectangles)
      for (int y = place(ys_, r.y); y < place(ys_, r.top()); ++y)
        for (int x = place(xs_, r.x); x < place(xs_, r.right()); ++x)
          isFilled_[std::size_t(y * columns() + x)] = true;
  }

  int columns() const { return int(xs_.size()); }
  int rows() const { return int(ys_.size()); }
  bool isFilled(int x, int y) const {
    return x >= 0 && y >= 0 && x < columns() && y < rows() &&
           isFilled_[std::size_t(y * columns() + x)];
  }
  Point corner(int x, int y) const { return {xs_[std::size_t(x)], ys_[std::size_t(y)]}; }

 private:
  static int place(const std::vector<double>& sides, double at) {
    return int(std::lower_bound(sides.begin(), sides.end(), at) - sides.begin());
  }
  std::vector<double> xs_, ys_;
  std::vector<bool> isFilled_;
};

// The steps to the right, up, to the left and down.
constexpr int kX[] = {1, 0, -1, 0}, kY[] = {0, 1, 0, -1};

// Follows the borders, with the area on the left.
class Walk {
 public:
  explicit Walk(const Cells& cells)
      : cells_(cells), isWalked_(std::size_t(cells.columns() * cells.rows() * 4)) {}

  std::vector<Outline> all() {
    std::vector<Outline> outlines;
    for (int y = 0; y < cells_.rows(); ++y)
      for (int x = 0; x < cells_.columns(); ++x)
        for (int way = 0; way < 4; ++way)
          if (isBorder(x, y, way) && !walked(x, y, way)) outlines.push_back(from(x, y, way));
    return outlines;
  }

 private:
  // Whether a border leaves that corner of the grid in that direction.
  bool isBorder(int x, int y, int way) const {
    // The cell on the left of each direction, relative to the corner. The cell on its right is on
    // the left of the next direction clockwise.
    static constexpr int kLeftX[] = {0, -1, -1, 0}, kLeftY[] = {0, 0, -1, -1};
    const int right = (way + 3) % 4;
    return cells_.isFilled(x + kLeftX[way], y + kLeftY[way]) &&
           !cells_.isFilled(x + kLeftX[right], y + kLeftY[right]);
  }
  std::vector<bool>::reference walked(int x, int y, int way) {
    return isWalked_[std::size_t((y * cells_.columns() + x) * 4 + way)];
  }

  Outline from(int x, int y, int way) {
    Outline outline;
    int last = -1;
    while (!walked(x, y, way)) {
      walked(x, y, way) = true;
      if (way != last) outline.push_back(cells_.corner(x, y));
      last = way;
      x += kX[way];
      y += kY[way];
      // Left first, so that parts that touch only at a corner get separate borders.
      for (int turn : {1, 0, 3})
        if (isBorder(x, y, (way + turn) % 4)) {
          way = (way + turn) % 4;
          break;
        }
    }
    return outline;
  }

  const Cells& cells_;
  std::vector<bool> isWalked_;
};

// ---- drawing

// Moves a corner of the border close to `grid`, the nearest point of the map's grid, but not past
// it. A corner that shares a coordinate with that point moves exactly there.
Point besideGrid(Point grid, Point at) {
  if (grid.x == at.x || grid.y == at.y) return grid;
  return {grid.x + std::copysign(kTowardsPoint, at.x - grid.x),
          grid.y + std::copysign(kTowardsPoint, at.y - grid.y)};
}

Outline borderPoints(const Outline& outline, const AreaLook& look) {
  Outline met, border;
  for (Point at : outline) {
    const Point grid{util::round(at.x), util::round(at.y)};
    const auto earlier = std::find(met.begin(), met.end(), grid);
    const std::size_t place = std::size_t(earlier - met.begin());
    const bool isMetAgain = earlier != met.end();
    met.push_back(grid);
    if (look.mode == AreaMode::Curve) at = besideGrid(grid, at);
    border.push_back(look.convertFunc ? look.convertFunc(at) : at);
    // A border that passes a grid point twice must meet itself exactly there.
    if (isMetAgain) border[place] = border.back() = (border[place] + border.back()) * 0.5;
  }
  return border;
}

void drawCurve(const Outline& border, Node& view, const AreaLook& look) {
  Ref<CurveNode> line = make<CurveNode>();
  line->setPosition(border[0]);
  view.addChild(line);
  Outline inLine;
  for (Point p : border) {
    const Point at = VornDCoverToPoint2DOr3D(view, p, *line);
    inLine.push_back({std::floor(at.x), std::floor(at.y)});
  }
  VornDCreateCurveNode(look.imgName, {.glNode = line, .posArray = inLine, .color = look.color});
}

void drawPieces(const Outline& border, Node& view, const AreaLook& look) {
  for (std::size_t i = 0; i < border.size(); ++i) {
    const Point from = border[i], to = border[(i + 1) % border.size()], way = to - from;
    Image* piece = view.add(make<Image>(look.imgName));
    piece->setFill(Image::Fill::Tile);
    piece->setSize({std::hypot(way.x, way.y), kLineWidth});
    piece->setAnchor(look.imgAnchor);
    piece->setPosition(from);
    piece->setRotation(-VornDGetAngleByPos(from, to));
    piece->setColor(look.color);
  }
}

}  // namespace

std::vector<Outline> RecognizeOutline::GetOutline(const std::vector<Rect>& rectangleData) const {
  return Walk(Cells(rectangleData)).all();
}

void VornDDrawArea(const std::vector<Rect>& rectangleData, Node& view, const AreaLook& look) {
  for (const Outline& outline : RecognizeOutline().GetOutline(rectangleData)) {
    const Outline border = borderPoints(outline, look);
    look.mode == AreaMode::Curve ? drawCurve(border, view, look) : drawPieces(border, view, look);
  }
}
