// A real stage without a window, and functions to touch it.
#pragma once

#include <gtest/gtest.h>

#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

class StageFixture : public testing::Test {
 protected:
  void SetUp() override {
    Stage::get().setDisplay({});  // the test before may have changed the screen
    scene_->setSize(640, 1136);
    Stage::get().enterScene(scene_);
  }
  void TearDown() override {
    TouchDispatcher::get().cancelAll();
    Stage::get().enterScene(nullptr);
    scene_ = nullptr;
    Stage::get().frame(0);
  }

  static void step(double seconds) {
    constexpr double frame = 1.0 / 60;
    for (double t = 0; t < seconds - 1e-9; t += frame) Stage::get().frame(frame);
  }
  static void press(Point at, int finger = 0) { TouchDispatcher::get().began(finger, at); }
  static void move(Point to, int finger = 0) { TouchDispatcher::get().moved(finger, to); }
  static void release(Point at, int finger = 0) { TouchDispatcher::get().ended(finger, at); }
  static void tap(Point at) {
    press(at);
    release(at);
  }
  // Drags evenly, one step per frame. The finger rests before it is lifted, so that the view
  // doesn't scroll on.
  static void drag(Point from, Point to, int steps = 10, double rest = 0.2) {
    press(from);
    for (int i = 1; i <= steps; ++i) {
      move(from + (to - from) * (double(i) / steps));
      step(1.0 / 60);
    }
    for (double t = 0; t < rest; t += 1.0 / 60) {
      move(to);
      step(1.0 / 60);
    }
    release(to);
  }

  Ref<Node> scene_ = make<Node>("scene");
};
