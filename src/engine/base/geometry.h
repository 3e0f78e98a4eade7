// Points, sizes and colours. Lengths are in design points, and y runs upwards from the lower left.
#pragma once

#include <cstdint>

struct Point {
  double x = 0, y = 0;
  friend bool operator==(const Point&, const Point&) = default;
  friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
  friend Point operator*(Point a, double f) { return {a.x * f, a.y * f}; }
};

// z runs towards the player.
struct Vec3 {
  double x = 0, y = 0, z = 0;
  friend bool operator==(const Vec3&, const Vec3&) = default;
};

struct Size {
  double width = 0, height = 0;
  friend bool operator==(const Size&, const Size&) = default;
};

// `size` scaled so that it just covers `limit`, with its proportions kept.
inline Size coveringSize(Size size, Size limit) {
  double x = limit.width / size.width, y = limit.height / size.height;
  double scale = x > y ? x : y;
  return {size.width * scale, size.height * scale};
}

struct Rect {
  double x = 0, y = 0, width = 0, height = 0;
  double right() const { return x + width; }
  double top() const { return y + height; }
  Point corner() const { return {x, y}; }  // the lower left
  bool contains(Point p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
  bool intersects(const Rect& o) const {
    return x <= o.right() && o.x <= right() && y <= o.top() && o.y <= top();
  }
  // The smallest rectangle around this one and `o`; an empty rectangle adds nothing.
  Rect united(const Rect& o) const {
    if (width <= 0 && height <= 0) return o;
    if (o.width <= 0 && o.height <= 0) return *this;
    double left = x < o.x ? x : o.x, bottom = y < o.y ? y : o.y;
    double r = right() > o.right() ? right() : o.right(), t = top() > o.top() ? top() : o.top();
    return {left, bottom, r - left, t - bottom};
  }
  friend bool operator==(const Rect&, const Rect&) = default;
};

struct Color {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;
  friend bool operator==(const Color&, const Color&) = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Transform {
  double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // Applies `inner` first, then this.
  Transform operator*(const Transform& inner) const {
    return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
            a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  // The inverse. Maps everything to the origin when there is none (a scale of 0).
  Transform inverse() const;
  // The bounding box of the transformed rectangle.
  Rect operator()(const Rect& r) const;
};
