// A stage of 100 x 100 points whose pixels a test can read.
#pragma once

#include <gtest/gtest.h>

#include "engine/render/renderer.h"
#include "engine/scene/stage.h"

inline constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0};

inline void PrintTo(const Color& c, std::ostream* out) {
  *out << int(c.r) << "," << int(c.g) << "," << int(c.b);
}

class DrawnStage : public testing::Test {
 protected:
  void SetUp() override {
    if (!Renderer::openOffscreen()) GTEST_SKIP() << "no device to draw with";
    before_ = Stage::get().display();
    Stage::get().setDisplay({100, 100});
    Stage::get().enterScene(scene_);
  }
  void TearDown() override {
    Stage::get().enterScene(nullptr);
    Stage::get().setDisplay(before_);
    scene_ = nullptr;
    freeRetired();
  }
  void draw() {
    Renderer::get()->drawFrame();
    picture_ = Renderer::get()->picture();
  }
  // Returns the colour of a pixel. The origin is the lower left corner.
  Color at(int x, int y) const {
    const std::uint8_t* p = &picture_.pixels[((picture_.height - 1 - y) * picture_.width + x) * 4];
    return {p[0], p[1], p[2], 255};
  }
  Ref<Node> scene_ = make<Node>("scene");

 private:
  png::Picture picture_;
  Display before_;
};
