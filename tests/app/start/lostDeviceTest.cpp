// The system takes the graphics device away, as Android may while another app is in front.
#include <cstdlib>

#include "clientTest.h"
#include "engine/render/renderer.h"

namespace {

using Pixels = std::vector<std::uint8_t>;

Pixels drawn() {
  Renderer::get()->drawFrame();
  return Renderer::get()->picture().pixels;
}

// Returns the share of values that differ. Letters get other places in their textures, which
// changes some edges slightly; that doesn't count.
double shareOfOthers(const Pixels& one, const Pixels& other) {
  constexpr int kTrace = 20;
  if (one.size() != other.size()) return 1;
  std::size_t others = 0;
  for (std::size_t i = 0; i < one.size(); ++i) others += std::abs(one[i] - other[i]) > kTrace;
  return double(others) / double(one.size());
}

}  // namespace

// The screen has a 3D figure, pictures, text and shader programs.
TEST_F(ClientTest, AScreenLooksAsBeforeOnAnotherDevice) {
  if (!Renderer::openOffscreen()) GTEST_SKIP() << "no device to draw with";
  open("beautyView");
  step(1);
  const Pixels before = drawn();
  Renderer::get()->renewDevice();
  EXPECT_LT(shareOfOthers(drawn(), before), 0.001);
}
