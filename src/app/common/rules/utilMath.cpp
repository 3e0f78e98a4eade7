/*
 * Calculates with numbers, points, colours and matrices. Results depend only on the arguments,
 * except in randomInsideUnitCircle, which draws from Random. Colours stay unbounded fractions
 * while they are added or scaled, and are rounded and limited only when a Color3 is converted to a
 * Color.
 */
#include "app/common/rules/utilMath.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/system/digest.h"

using std::numbers::pi;

Size CCSizeAdd(Size size, double width, double height) {
  return {size.width + width, size.height + height};
}

Size CCSizeMul(Size size, double width, double height) {
  return {size.width * width, size.height * height};
}

Color3::operator Color() const {
  // The limits must apply before the cast, because converting an out-of-range double to a byte is
  // undefined. So 300.2 becomes 255 and -4 becomes 0.
  auto channel = [](double c) { return std::uint8_t(std::clamp(util::round(c), 0.0, 255.0)); };
  return {channel(r), channel(g), channel(b)};
}

// A t outside 0 to 1 extrapolates: from 10 to 20, 1.5 gives 25.
double util::lerp(double a, double b, double t) { return a + t * (b - a); }

double util::clampf(double value, double min, double max) {
  if (max < min) std::swap(min, max);
  return std::min(std::max(value, min), max);
}

// Gives -2 for -2.5, where std::round would give -3.
double util::round(double v) { return std::floor(v + 0.5); }

double util::mod(double v, double m) {
  // Flooring keeps the result positive for a negative v and positive m: with m = 12, -1 gives 11,
  // 13 gives 1 and 12 gives 12.
  double rest = v - std::floor(v / m) * m;
  return rest == 0 ? m : rest;
}

double util::correctZero(double num) {
  constexpr double kAsGoodAsZero = 1e-14;
  return std::fabs(num) <= kAsGoodAsZero ? 0 : num;
}

bool util::vec2Equal(Point vec1, Point vec2) { return vec1 == vec2; }

Vec3 util::vec3(double x, double y, double z) { return {x, y, z}; }
Vec3 util::vec3Add(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
Vec3 util::vec3Sub(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
Vec3 util::vec3Mul(Vec3 vec, double factor) {
  return {vec.x * factor, vec.y * factor, vec.z * factor};
}

Color3 util::c3bAdd(Color3 a, Color3 b) { return {a.r + b.r, a.g + b.g, a.b + b.b}; }
Color3 util::c3bSub(Color3 a, Color3 b) { return {a.r - b.r, a.g - b.g, a.b - b.b}; }
Color3 util::c3bMul(Color3 vec, double factor) {
  return {vec.r * factor, vec.g * factor, vec.b * factor};
}

double util::getRadian(Point a, Point b) {
  // Passing x before y measures from straight up instead of from the right. A target to the right
  // gives pi / 2; one to the left gives -pi / 2, which becomes 3 pi / 2 below.
  double radian = std::atan2(b.x - a.x, b.y - a.y);
  return radian < 0 ? radian + 2 * pi : radian;
}

double util::getAngle(Point a, Point b) { return getRadian(a, b) * 180 / pi; }

Point util::rotatePoint(Point point, Point anchorPoint, double angle) {
  // The formula below turns counterclockwise, so the angle is taken from a full circle. Turning
  // (0,1) by 90 degrees around the origin gives (1,0).
  double phi = 2 * pi - angle * pi / 180;
  Point d = point - anchorPoint;
  return anchorPoint + Point{d.x * std::cos(phi) - d.y * std::sin(phi),
                             d.x * std::sin(phi) + d.y * std::cos(phi)};
}

// The angle starts at the right and runs counterclockwise, unlike that of getAngle.
Point util::getEllipsePos(double angle, Point centerPos, double a, double b) {
  double theta = angle * pi / 180;
  return centerPos + Point{a * std::cos(theta), b * std::sin(theta)};
}

Point util::randomInsideUnitCircle() {
  double radius = std::sqrt(Random::fraction());  // the square root makes the distribution even
  double alpha = 2 * pi * Random::fraction();
  return {radius * std::cos(alpha), radius * std::sin(alpha)};
}

std::optional<long long> util::bitOr(std::initializer_list<long long> flags) {
  if (flags.size() == 0) return std::nullopt;
  long long all = 0;
  for (long long flag : flags) all |= flag;
  return all;
}

std::optional<Matrix4> util::mat4_multiply(std::initializer_list<Matrix4> matrices) {
  if (matrices.size() == 0) return std::nullopt;
  // Must start as the identity matrix for the product to be right.
  Matrix4 product;
  for (const Matrix4& m : matrices) product = product * m;
  return product;
}

std::array<double, 9> util::hueMatrix(double radian) {
  double c = std::cos(radian), k = (1 - c) / 3, s = std::sin(radian) / std::sqrt(3.0);
  // The three add up to c + 3k = 1, so gray stays unchanged. A radian of 0 gives 1, 0, 0, the
  // identity; a third of a circle gives 0, 1, 0, which moves green into red.
  double same = c + k, next = k + s, last = k - s;
  return {same, next, last, last, same, next, next, last, same};
}
