/*
 * Draws 3D nodes through a perspective camera. Cameras on stage are kept in one shared list, which
 * `onEnter` and `onExit` maintain and `seeing` searches. `show` builds a node's model-view matrix
 * from the chosen camera's `view` and `spaceToWorld`; without a camera it adds the node's own tilt
 * to the matrix it was given and leaves the projection alone.
 */
#include "engine/scene/camera.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

// The list is never deleted, so it can still be used while static objects are destroyed. It holds
// plain pointers and keeps no camera alive.
std::vector<Camera*>& onStage() {
  static auto* cameras = new std::vector<Camera*>;
  return *cameras;
}

Vec3 cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// A vector of length 0 comes back unchanged, which `lookAt` relies on to notice a missing
// direction.
Vec3 unit(Vec3 v) {
  const double length = std::hypot(v.x, v.y, v.z);
  return length > 0 ? Vec3{v.x / length, v.y / length, v.z / length} : v;
}

// Returns the node's tilt as a transform within the node's own space. The node turns around its
// anchor, about axes parallel to its parent's.
Matrix4 ownTilt(const Node& node) {
  const Vec3 turn = node.rotation3D();
  if (turn.x == 0 && turn.y == 0) return {};
  Matrix4 flat(node.toParent());
  // Gives depth the mean scale of the plane: with scales 2 and 3 it is the root of 6, so the
  // tilted shape keeps its proportions.
  flat.m[10] = std::sqrt(std::abs(flat.m[0] * flat.m[5] - flat.m[1] * flat.m[4]));
  const Vec4 pivot = flat({node.anchor().x * node.width(), node.anchor().y * node.height()});
  // The caller's matrix already contains `flat`, so the turn made in the parent's space is wrapped
  // in `flat.inverse()` and `flat`.
  return flat.inverse() * Matrix4::moved({pivot.x, pivot.y}) * Matrix4::turnedAboutX(turn.x) *
         Matrix4::turnedAboutY(turn.y) * Matrix4::moved({-pivot.x, -pivot.y}) * flat;
}

}  // namespace

Camera::Camera(double fieldOfView, double aspect, double near, double far) {
  // Dividing by 360 halves the angle and converts it to radians: 90 degrees give tan 45° = 1,
  // hence a scale of 1.
  const double scale = 1 / std::tan(fieldOfView * M_PI / 360);
  projection_.m[0] = scale / aspect;
  projection_.m[5] = scale;
  projection_.m[10] = (far + near) / (near - far);
  // Makes w the distance in front of the camera; dividing by it shrinks what is distant and maps
  // `near` to -1 and `far` to 1.
  projection_.m[11] = -1;
  projection_.m[14] = 2 * far * near / (near - far);
  projection_.m[15] = 0;
}

Camera* Camera::seeing(unsigned mask) {
  for (auto camera = onStage().rbegin(); camera != onStage().rend(); ++camera)
    if ((*camera)->flag_ & mask) return *camera;
  return nullptr;
}

void Camera::show(const Node& node, unsigned mask, float* projection, float* modelView) {
  Matrix4 view, own;
  std::copy_n(modelView, 16, view.m.begin());
  if (const Camera* camera = seeing(mask)) {
    // A 3D node is scaled in depth as it is in width and height.
    const Transform flat = node.toWorld();
    own.m[10] = std::sqrt(std::abs(flat.a * flat.d - flat.b * flat.c));
    // Replaces the matrix passed in, since `spaceToWorld` already contains the node's place and
    // tilt.
    view = camera->view() * spaceToWorld(node);
    std::copy_n(camera->projection().m.begin(), 16, projection);
  } else {
    own = ownTilt(node);
  }
  view = view * own;
  std::copy_n(view.m.begin(), 16, modelView);
}

void Camera::onEnter() { onStage().push_back(this); }
void Camera::onExit() { std::erase(onStage(), this); }

Vec3 Camera::eye() const {
  const Vec4 at = spaceToWorld(*this)({});
  return {at.x, at.y, at.z};
}

void Camera::lookAt(Vec3 target, Vec3 up) {
  const Vec3 from = eye();
  const Vec3 back = unit({from.x - target.x, from.y - target.y, from.z - target.z});
  const Vec3 right = unit(cross(up, back));
  if (right == Vec3()) return;  // `target` and `up` give no direction
  const Vec3 axes[] = {right, cross(back, right), back};
  for (int row = 0; row < 3; ++row) {
    // The axes become rows, which is the inverse of the camera's orientation. From {0, 0, 10}
    // towards the origin they are x, y and z, so nothing turns.
    turn_.m[row] = axes[row].x;
    turn_.m[4 + row] = axes[row].y;
    turn_.m[8 + row] = axes[row].z;
  }
}

Matrix4 Camera::view() const {
  const Vec3 from = eye();
  return turn_ * Matrix4::moved({-from.x, -from.y, -from.z});
}
