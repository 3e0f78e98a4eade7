// The device's tilt and movement.
#pragma once

#include "engine/scene/node.h"

// In units of gravity along the axes of the upright device.
struct Acceleration {
  double x = 0, y = 0, z = 0;
  double timestamp = 0;  // seconds of the steady clock
};

// A node that listens to the sensor while it is enabled and on the stage.
class AccelerometerLayer : public Node {
 public:
  using Node::Node;
  const char* kind() const override { return "AccelerometerLayer"; }
  void setAccelerometerEnabled(bool isEnabled);
  bool isAccelerometerEnabled() const { return isEnabled_; }
  void setAccelerometerInterval(double seconds);
  void onAcceleration(Fn<void(const Acceleration&)> listener) { listener_ = std::move(listener); }
  // Receives the sensor's readings; tests can pass made-up ones.
  void hear(const Acceleration& reading);

 protected:
  Ref<Node> blank() const override { return make<AccelerometerLayer>(); }

 private:
  void listen();

  Fn<void(const Acceleration&)> listener_;
  double interval_ = 1 / 60.0;
  TimerId timer_ = 0;
  bool isEnabled_ = false;
};
