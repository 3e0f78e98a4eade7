// Interpolation, noise, and the band along a border.
#include <gtest/gtest.h>

#include <cmath>

#include "app/common/effects/maps/boundaryData.h"
#include "app/common/rules/interpolation.h"

TEST(Interpolation, PassesThroughItsPoints) {
  // Of the four values the curve runs between the middle two. The outer ones merely shape it.
  EXPECT_DOUBLE_EQ(CubicInterpolate(1, 2, 4, 9, 0), 2);
  EXPECT_DOUBLE_EQ(CubicInterpolate(1, 2, 4, 9, 1), 4);
  // At the half: 0.25 * 0 + 0.5 * 4 + 0.25 * 8 = 4, and 0.5 * 8 = 4.
  EXPECT_EQ(VornDCalcQuadBezier({0, 0}, {4, 8}, {8, 0}, 0.5), (Point{4, 4}));
  EXPECT_EQ(VornDLinearInterpolate({0, 2}, {4, 4}, 0.25), (Point{1, 2.5}));
  const Point early = VornDCalcCosine({0, 0}, {4, 4}, 0.25);
  EXPECT_DOUBLE_EQ(early.x, 1);
  // The share is (1 - cos(pi / 4)) / 2 = 0.1464, less than the linear 0.25.
  EXPECT_NEAR(early.y, 4 * 0.1464, 1e-3);
}

TEST(Noise, IsTheSameEverywhere) {
  EXPECT_DOUBLE_EQ(Noise(0, 0), -0.2817909838631749);
  EXPECT_DOUBLE_EQ(Noise(1, 0), -0.2263730512931943);
  EXPECT_DOUBLE_EQ(InterpolatedNoise(3, -2), SmoothedNoise(3, -2));
  // The second octave doubles the coordinates and halves the strength.
  EXPECT_NEAR(PerlinNoise(1.5, 2.5, 0.5, 2),
              InterpolatedNoise(1.5, 2.5) + 0.5 * InterpolatedNoise(3, 5), 1e-12);
}

TEST(BoundaryData, FollowsTheBorderAndRoundsItsCorners) {
  auto square = [](double side) {
    std::vector<Point> border = {{0, 0}, {side, 0}, {side, side}, {0, side}};
    return VornDConvertBoundaryData(border, 0.2);
  };
  const std::vector<BandPair> band = square(10);
  ASSERT_EQ(band.size(), 420u);
  // The inner point lies on the border, the outer one 0.2 outside it. The last pair returns to the
  // first, which closes the band.
  EXPECT_EQ(band[0], (BandPair{{0.33, 0}, {0.33, -0.2}}));
  EXPECT_NEAR(band.back().inner.x, 0.33, 1e-9);
  EXPECT_NEAR(band.back().outer.y, -0.2, 1e-9);
  for (const BandPair& pair : band) {
    EXPECT_GT(pair.inner.x, -0.21);
    EXPECT_LT(pair.inner.x, 10.21);
  }
  EXPECT_EQ(square(2).size(), 28u);
  EXPECT_EQ(square(0.5).size(), 24u);
}

TEST(BoundaryData, CopesWithPoorBorders) {
  // The border is changed in place: a coordinate this close to zero becomes exactly 0.
  std::vector<Point> nearlyZero = {{0.000004, 0}, {5, 0}, {5, 5}};
  VornDConvertBoundaryData(nearlyZero, 0.2);
  EXPECT_EQ(nearlyZero[0].x, 0);

  std::vector<Point> line = {{0, 0}, {5, 0}, {5, 0}, {0, 0}};
  EXPECT_TRUE(VornDConvertBoundaryData(line, 0.2).empty());
  // The path turns straight back on itself, where a corner's offset could divide by zero.
  std::vector<Point> back = {{0, 0}, {5, 0}, {2, 0}};
  for (const BandPair& pair : VornDConvertBoundaryData(back, 0.2))
    EXPECT_TRUE(std::isfinite(pair.outer.x) && std::isfinite(pair.outer.y));
}
