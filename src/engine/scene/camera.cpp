#include "engine/scene/camera.h"

#include <cmath>
#include <vector>

namespace {

std::vector<Camera*>& onStage() {
  static auto* cameras = new std::vector<Camera*>;
  return *cameras;
}

Vec3 cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Vec3 unit(Vec3 v) {
  const double length = std::hypot(v.x, v.y, v.z);
  return length > 0 ? Vec3{v.x / length, v.y / length, v.z / length} : v;
}

}  // namespace

Camera::Camera(double fieldOfView, double aspect, double near, double far) {
  const double scale = 1 / std::tan(fieldOfView * M_PI / 360);
  projection_.m[0] = scale / aspect;
  projection_.m[5] = scale;
  projection_.m[10] = (far + near) / (near - far);
  projection_.m[11] = -1;
  projection_.m[14] = 2 * far * near / (near - far);
  projection_.m[15] = 0;
}

Camera* Camera::seeing(unsigned mask) {
  for (auto camera = onStage().rbegin(); camera != onStage().rend(); ++camera)
    if ((*camera)->flag_ & mask) return *camera;
  return nullptr;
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
  if (right == Vec3()) return;  // no direction is told
  const Vec3 axes[] = {right, cross(back, right), back};
  for (int row = 0; row < 3; ++row) {
    turn_.m[row] = axes[row].x;
    turn_.m[4 + row] = axes[row].y;
    turn_.m[8 + row] = axes[row].z;
  }
}

Matrix4 Camera::view() const {
  const Vec3 from = eye();
  return turn_ * Matrix4::moved({-from.x, -from.y, -from.z});
}
