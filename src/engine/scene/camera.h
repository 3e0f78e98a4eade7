// Looks at solid things from a place in space, so that what is further away is smaller.
#pragma once

#include "engine/scene/matrix4.h"
#include "engine/scene/node.h"

// It stands at its position and depth, and at first looks straight at the screen's plane.
class Camera : public Node {
 public:
  // The flag of those that see all solid meshes which ask for no other.
  static constexpr unsigned kDefaultFlag = 1;

  // `fieldOfView` is the angle from bottom to top, in degrees; `aspect` is width by height.
  Camera(double fieldOfView, double aspect, double near, double far);
  const char* kind() const override { return "Camera"; }

  // The last to have entered the stage of those whose flag is in the mask; null when none has.
  static Camera* seeing(unsigned mask);
  // Makes the matrices with which a solid node is drawn, 4 x 4 by columns, from those of a flat
  // one: through the camera that the mask finds, or else straight from the front.
  static void show(const Node& node, unsigned mask, float* projection, float* modelView);
  void setFlag(unsigned flag) { flag_ = flag; }
  unsigned flag() const { return flag_; }

  // Turns it, where it stands now, to a point of the world.
  void lookAt(Vec3 target, Vec3 up = {0, 1, 0});
  // From the world to its own space, and from there to the device's.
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
