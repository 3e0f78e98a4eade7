// The screen, the running scene and the frame loop.
#pragma once

#include "engine/scene/node.h"

// The screen in design points. The width is fixed, the height follows the device.
struct Display {
  double width = 640;
  double height = 1136;  // what layouts may use
  double insetTop = 0;   // space outside `height`: notch and home bar
  double insetBottom = 0;
  double fullHeight() const { return height + insetTop + insetBottom; }
};

class Stage {
 public:
  static Stage& get();

  const Display& display() const { return display_; }
  void setDisplay(const Display& display) { display_ = display; }

  // The node that holds everything on screen; null before the first scene.
  Node* scene() const { return scene_.get(); }
  // Replaces the running scene: the old one exits, then the new one enters.
  void enterScene(const Ref<Node>& scene);

  // Adds a function to run each frame after actions and timers, in the order added.
  void addStep(Fn<void(double)> step);
  // Runs one frame without drawing: actions, timers, steps and frame-end tasks, then frees what has
  // been removed.
  void frame(double seconds);
  long long frameCount() const { return frameCount_; }
  // Runs `task` at the end of this frame, before anything is freed.
  void atFrameEnd(Fn<void()> task) { tasks_.push_back(std::move(task)); }

 private:
  Display display_;
  Ref<Node> scene_;
  std::vector<Fn<void(double)>> steps_;
  std::vector<Fn<void()>> tasks_;
  long long frameCount_ = 0;
};
