// 4 x 4 matrices, for nodes tilted out of the screen's plane.
#pragma once

#include <array>

#include "engine/base/geometry.h"

class Node;

struct Vec4 {
  double x = 0, y = 0, z = 0, w = 1;
  friend bool operator==(const Vec4&, const Vec4&) = default;
};

struct Matrix4 {
  std::array<double, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // by columns

  Matrix4() = default;
  explicit Matrix4(const Transform& flat);
  static Matrix4 moved(Vec3 by);
  static Matrix4 turnedAboutX(double degrees);
  static Matrix4 turnedAboutY(double degrees);

  // Applies `inner` first, then this.
  Matrix4 operator*(const Matrix4& inner) const;
  Vec4 operator()(Vec4 v) const;
  // All zeros when there is no inverse.
  Matrix4 inverse() const;
  friend bool operator==(const Matrix4&, const Matrix4&) = default;
};

// From a node's space to the world, with the tilt and depth of the node and all its ancestors.
Matrix4 spaceToWorld(const Node& node);
