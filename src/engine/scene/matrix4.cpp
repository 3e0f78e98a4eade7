/*
 * Builds and combines matrices stored by columns, so m[column * 4 + row] is one cell and m[12] to
 * m[14] hold the shift. `spaceToWorld` uses them to extend the flat transforms of nodes with tilt
 * and depth, from a node up to its root.
 */
#include "engine/scene/matrix4.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/scene/node.h"

namespace {

constexpr double kRadians = std::numbers::pi / 180;

}  // namespace

Matrix4::Matrix4(const Transform& flat) {
  m[0] = flat.a;
  m[1] = flat.b;
  m[4] = flat.c;
  m[5] = flat.d;
  m[12] = flat.tx;
  m[13] = flat.ty;
}

Matrix4 Matrix4::moved(Vec3 by) {
  Matrix4 result;
  result.m[12] = by.x;
  result.m[13] = by.y;
  result.m[14] = by.z;
  return result;
}

Matrix4 Matrix4::turnedAboutX(double degrees) {
  Matrix4 result;
  // At 90 degrees y turns into z.
  result.m[5] = result.m[10] = std::cos(degrees * kRadians);
  result.m[6] = std::sin(degrees * kRadians);
  result.m[9] = -result.m[6];
  return result;
}

Matrix4 Matrix4::turnedAboutY(double degrees) {
  Matrix4 result;
  // At 90 degrees z turns into x, and x into -z.
  result.m[0] = result.m[10] = std::cos(degrees * kRadians);
  result.m[8] = std::sin(degrees * kRadians);
  result.m[2] = -result.m[8];
  return result;
}

Matrix4 Matrix4::operator*(const Matrix4& inner) const {
  Matrix4 result;
  for (int column = 0; column < 4; ++column)
    for (int row = 0; row < 4; ++row) {
      double sum = 0;
      for (int i = 0; i < 4; ++i) sum += m[i * 4 + row] * inner.m[column * 4 + i];
      result.m[column * 4 + row] = sum;
    }
  return result;
}

Vec4 Matrix4::operator()(Vec4 v) const {
  // The result isn't divided by w; after a projection that is left to whoever uses it.
  auto row = [&](int r) { return m[r] * v.x + m[4 + r] * v.y + m[8 + r] * v.z + m[12 + r] * v.w; };
  return {row(0), row(1), row(2), row(3)};
}

Matrix4 Matrix4::inverse() const {
  // Gauss-Jordan elimination with the greatest pivot, applied to both matrices together.
  Matrix4 left = *this, right;
  for (int pivot = 0; pivot < 4; ++pivot) {
    int best = pivot;
    for (int c = pivot; c < 4; ++c)
      if (std::fabs(left.m[c * 4 + pivot]) > std::fabs(left.m[best * 4 + pivot])) best = c;
    double size = left.m[best * 4 + pivot];
    // Even the greatest candidate is 0, so the columns are dependent and there is no inverse.
    if (size == 0) {
      right.m.fill(0);
      return right;
    }
    for (Matrix4* side : {&left, &right}) {
      for (int row = 0; row < 4; ++row) {
        // Works on whole columns. `size` was read before the swap, because the division changes
        // the very cell it came from.
        std::swap(side->m[pivot * 4 + row], side->m[best * 4 + row]);
        side->m[pivot * 4 + row] /= size;
      }
    }
    for (int c = 0; c < 4; ++c) {
      // Read before the subtraction, which turns this cell into 0.
      double factor = left.m[c * 4 + pivot];
      if (c == pivot || factor == 0) continue;
      for (Matrix4* side : {&left, &right})
        for (int row = 0; row < 4; ++row) side->m[c * 4 + row] -= factor * side->m[pivot * 4 + row];
    }
  }
  return right;
}

Matrix4 spaceToWorld(const Node& node) {
  Matrix4 result;
  for (const Node* n = &node; n; n = n->parent()) {
    Transform flat = n->toParent();
    Matrix4 own(flat);
    Vec3 turn = n->rotation3D();
    // Flat nodes skip the extra products. `turn.z` isn't applied below, as `flat` already contains
    // that rotation.
    if (turn.x != 0 || turn.y != 0 || n->depth() != 0) {
      // The tilt is about the anchor, as the flat rotation is.
      Point pivot = flat(Point{n->anchor().x * n->width(), n->anchor().y * n->height()});
      own = Matrix4::moved({pivot.x, pivot.y, n->depth()}) * Matrix4::turnedAboutX(turn.x) *
            Matrix4::turnedAboutY(turn.y) * Matrix4::moved({-pivot.x, -pivot.y, 0}) * own;
    }
    // Each ancestor goes on the left, so that the node's own transform is applied first.
    result = own * result;
  }
  return result;
}
