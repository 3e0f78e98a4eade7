/*
 * Blends numbers and points along several curves, and builds smooth noise on top of them. The
 * noise works in layers: `Noise` hashes a grid point, `SmoothedNoise` averages it with its
 * neighbours, `InterpolatedNoise` fills the space between grid points, and `PerlinNoise` sums that
 * at rising frequencies. Nothing is stored, so equal arguments give equal results.
 */
#include "app/common/rules/interpolation.h"

#include <cmath>
#include <cstdint>

double Linear_Interpolate(double a, double b, double t) { return a * (1 - t) + b * t; }

double Cosine_Interpolate(double a, double b, double x) {
  // The cosine turns x into an eased weight: 0.25 becomes about 0.146, while 0.5 stays 0.5.
  return Linear_Interpolate(a, b, (1 - std::cos(x * 3.1415927)) / 2);
}

double CubicInterpolate(double y0, double y1, double y2, double y3, double mu) {
  // The coefficients make the curve pass through y1 at mu = 0 and y2 at mu = 1; y0 and y3 only
  // shape its slope.
  const double a = y3 - y2 - y0 + y1, b = y0 - y1 - a, c = y2 - y0;
  return ((a * mu + b) * mu + c) * mu + y1;
}

Point VornDLinearInterpolate(Point p1, Point p2, double t) {
  return {Linear_Interpolate(p1.x, p2.x, t), Linear_Interpolate(p1.y, p2.y, t)};
}

Point VornDCalcCosine(Point p1, Point p2, double t) {
  return {Linear_Interpolate(p1.x, p2.x, t), Cosine_Interpolate(p1.y, p2.y, t)};
}

Point VornDCubicInterpolate(Point p1, Point p2, Point p3, Point p4, double t) {
  return {CubicInterpolate(p1.x, p2.x, p3.x, p4.x, t), CubicInterpolate(p1.y, p2.y, p3.y, p4.y, t)};
}

Point VornDCalcQuadBezier(Point p1, Point p2, Point p3, double t) {
  // The weights add up to 1: at t = 0.5 they are 0.25, 0.5 and 0.25. The curve starts at p1 and
  // ends at p3, and p2 pulls it.
  return p1 * ((1 - t) * (1 - t)) + p2 * (2 * t * (1 - t)) + p3 * (t * t);
}

double Noise(long long x, long long y) {
  // Unsigned arithmetic lets the products below wrap around, which signed integers mustn't do.
  // Points with the same x + 57y share a value, such as (57, 0) and (0, 1).
  std::uint32_t n = std::uint32_t(x + y * 57);
  n = (n << 13) ^ n;
  const std::uint32_t mixed = n * (n * n * 15731u + 789221u) + 1376312589u;
  return 1 - (mixed & 0x7fffffff) / 1073741824.0;
}

double SmoothedNoise(long long x, long long y) {
  const double corners =
      Noise(x - 1, y - 1) + Noise(x + 1, y - 1) + Noise(x - 1, y + 1) + Noise(x + 1, y + 1);
  const double sides = Noise(x - 1, y) + Noise(x + 1, y) + Noise(x, y - 1) + Noise(x, y + 1);
  // Four corners, four sides and the centre weigh 1/4, 1/2 and 1/4 in total, so the result stays
  // within the range of `Noise`.
  return corners / 16 + sides / 8 + Noise(x, y) / 4;
}

double InterpolatedNoise(double x, double y) {
  // Rounds down instead of towards zero, so that the fraction stays from 0 to 1 for negative
  // positions too: -0.25 lies in cell -1 at 0.75.
  const long long left = (long long)std::floor(x), low = (long long)std::floor(y);
  const double alongX = x - double(left);
  auto row = [&](long long at) {
    return Cosine_Interpolate(SmoothedNoise(left, at), SmoothedNoise(left + 1, at), alongX);
  };
  return Cosine_Interpolate(row(low), row(low + 1), y - double(low));
}

double PerlinNoise(double x, double y, double persistence, int Number_Of_Octaves) {
  double sum = 0, scale = 1, strength = 1;
  // The sum isn't scaled back: three octaves with a persistence of 0.5 have strengths 1, 0.5 and
  // 0.25, so it can approach 1.75.
  for (int i = 0; i < Number_Of_Octaves; ++i, scale *= 2, strength *= persistence)
    sum += InterpolatedNoise(x * scale, y * scale) * strength;
  return sum;
}
