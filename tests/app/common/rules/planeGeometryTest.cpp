/*
 * Checks the geometry helpers against small figures whose answers can be worked out by hand.
 * Angles are in degrees, and whether a point on an edge counts as inside depends on the function
 * asked.
 */
#include <gtest/gtest.h>

#include "app/common/rules/planeGeometry.h"

TEST(PlaneGeometry, TellsDirections) {
  EXPECT_DOUBLE_EQ(VornDGetAngleByPos({0, 0}, {0, -5}), -90);
  EXPECT_DOUBLE_EQ(VornDGetAngleByPos({0, 0}, {-5, 0}), 180);
  EXPECT_DOUBLE_EQ(VornGetAngleByVector({0, 0}, {1, 0}, {2, 2}, {2, 3}), 90);
  auto parent = make<Node>();
  Node* child = parent->add(make<Node>());
  child->setPosition(10, 20);
  EXPECT_EQ(VornDCoverToPoint(*child, {1, 1}, *parent), (Point{11, 21}));
}

TEST(PlaneGeometry, FindsPointsInPolygons) {
  // The left side of slanted runs from (0, 0) to (5, 10), so at height 5 it lies at x = 2.5: that
  // point is on the edge and counts, while x = 2 is outside.
  std::vector<Point> square{{0, 0}, {10, 0}, {10, 10}, {0, 10}}, slanted{{0, 0}, {10, 0}, {5, 10}};
  struct {
    std::vector<Point> polygon;
    Point point;
    bool isInside;
  } cases[] = {{square, {5, 5}, true},    {square, {10, 10}, true},  {square, {4, 0}, true},
               {square, {4, 10}, true},   {square, {0, 4}, true},    {square, {11, 0}, false},
               {square, {-1, 10}, false}, {slanted, {2.5, 5}, true}, {slanted, {2, 5}, false}};
  for (auto& c : cases)
    EXPECT_EQ(VornDIsPointInPolygonAll(c.point, c.polygon), c.isInside)
        << c.point.x << " " << c.point.y;
  std::vector<Point> diamond{{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
  EXPECT_TRUE(VorDIsPointInPolygon(diamond, {0.2, 0.2}));
  // Since 0.5 + 0.5 = 1, the point lies exactly on an edge, which doesn't count here, unlike in
  // VornDIsPointInPolygonAll.
  EXPECT_FALSE(VorDIsPointInPolygon(diamond, {0.5, 0.5}));
}

TEST(PlaneGeometry, ComparesRectangles) {
  Rect left{0, 0, 1, 1}, right{1, 0, 1, 1}, box{0, 0, 10, 10};
  // The two squares share just the edge at x = 1, which counts as meeting when the third argument
  // is true.
  EXPECT_FALSE(VornDRectIntersectsRect(left, right));
  EXPECT_TRUE(VornDRectIntersectsRect(left, right, true));
  Rect merged = VornDRectMerge(box, {20, 5, 5, 20});
  EXPECT_TRUE(merged.x == 0 && merged.y == 0 && merged.width == 25 && merged.height == 25);
  // A fraction above 1 isn't clamped: 10 + 10 * 1.5 = 25.
  EXPECT_EQ(VornDLerpNumber(10, 20, 1.5), 25);
  struct {
    Point from, to;
    bool isOut;
    std::size_t crossings;
  } lines[] = {{{-5, 5}, {15, 5}, false, 2},
               {{2, 2}, {8, 8}, false, 0},
               {{5, 5}, {5, 20}, false, 1},
               {{-5, 20}, {20, 20}, true, 0}};
  for (auto& c : lines) {
    EXPECT_EQ(VornDIsLineOutRect(c.from, c.to, box), c.isOut);
    EXPECT_EQ(VornDLineIntersectRect(c.from, c.to, box).points.size(), c.crossings);
  }
}
