// A camera for 3D nodes: it looks at them from a point in space, so that more distant nodes appear
// smaller.
#pragma once

#include "engine/scene/matrix4.h"
#include "engine/scene/node.h"

// The camera is at its `position` and `depth`. Until `lookAt` is called, it looks straight at the
// screen's plane.
class Camera : public Node {
 public:
  // The flag that cameras have by default, and that 3D meshes look for by default.
  static constexpr unsigned kDefaultFlag = 1;

  // `fieldOfView` is the angle from bottom to top, in degrees; `aspect` is width divided by height.
  Camera(double fieldOfView, double aspect, double near, double far);
  const char* kind() const override { return "Camera"; }

  // Returns the camera on stage whose flag is in `mask`, the last to have entered if there are
  // several; null without one.
  static Camera* seeing(unsigned mask);
  // Turns the matrices of a flat node (4 x 4 by columns) into those that draw a 3D node: through
  // the camera that `mask` selects, or straight from the front when there is none.
  static void show(const Node& node, unsigned mask, float* projection, float* modelView);
  void setFlag(unsigned flag) { flag_ = flag; }
  unsigned flag() const { return flag_; }

  // Turns the camera, from where it is now, towards a point of the world.
  void lookAt(Vec3 target, Vec3 up = {0, 1, 0});
  // `view` converts from the world to the camera's own space, `projection` from there to the
  // graphics device's coordinates.
  Matrix4 view() const;
  const Matrix4& projection() const { return projection_; }

 protected:
  void onEnter() override;
  void onExit() override;

 private:
  Vec3 eye() const;

  Matrix4 projection_, turn_;
  unsigned flag_ = kDefaultFlag;
};
