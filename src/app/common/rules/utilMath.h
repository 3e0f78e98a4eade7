// Numbers, points and colours.
#pragma once

#include <array>
#include <initializer_list>
#include <optional>

#include "engine/base/geometry.h"
#include "engine/scene/matrix4.h"

namespace COLOR3 {
inline constexpr Color WHITE{255, 255, 255}, BLACK{0, 0, 0}, RED{255, 0, 0}, GREEN{0, 255, 0},
    BLUE{0, 0, 255}, YELLOW{255, 255, 0}, GREE{166, 166, 166}, ORANGE{255, 127, 0},
    MAGENTA{255, 0, 255};
}  // namespace COLOR3
inline constexpr Color COLOR_TRANSPARENT{0, 0, 0, 0};
inline constexpr Point CCPointZero;
inline constexpr Size CCSizeZero;
inline constexpr Rect CCRectZero;

Size CCSizeAdd(Size size, double width, double height);
Size CCSizeMul(Size size, double width, double height);

// A colour for calculations: its channels may be fractions and lie outside 0 to 255.
struct Color3 {
  double r = 0, g = 0, b = 0;
  Color3() = default;
  Color3(double r, double g, double b) : r(r), g(g), b(b) {}
  Color3(Color c) : r(c.r), g(c.g), b(c.b) {}
  // The nearest colour that can be shown.
  operator Color() const;
  friend bool operator==(const Color3&, const Color3&) = default;
};

namespace util {

double lerp(double a, double b, double t);
// The bounds may come in either order.
double clampf(double value, double min, double max);
double round(double v);          // rounds halves up, even below 0
double mod(double v, double m);  // the remainder of v / m, but m in place of 0
double correctZero(double num);  // turns rounding errors around 0 into 0
bool vec2Equal(Point vec1, Point vec2);
Vec3 vec3(double x, double y, double z);
Vec3 vec3Add(Vec3 a, Vec3 b);
Vec3 vec3Sub(Vec3 a, Vec3 b);
Vec3 vec3Mul(Vec3 vec, double factor);
Color3 c3bAdd(Color3 a, Color3 b);
Color3 c3bSub(Color3 a, Color3 b);
Color3 c3bMul(Color3 vec, double factor);
// The direction from a to b, clockwise from straight up; `getAngle` returns degrees.
double getRadian(Point a, Point b);
double getAngle(Point a, Point b);
// Rotates the point clockwise around `anchorPoint`; `angle` is in degrees.
Point rotatePoint(Point point, Point anchorPoint, double angle);
Point getEllipsePos(double angle, Point centerPos, double a, double b);
Point randomInsideUnitCircle();
std::optional<long long> bitOr(std::initializer_list<long long> flags);
// The product of the matrices in their order; nothing if there are none.
std::optional<Matrix4> mat4_multiply(std::initializer_list<Matrix4> matrices);
// The rows of a 3x3 matrix that rotates colours around the gray axis.
std::array<double, 9> hueMatrix(double radian);

}  // namespace util
