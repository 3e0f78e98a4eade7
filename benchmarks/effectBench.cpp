// What effects cost in a frame of 640 x 1136 points.
#include <benchmark/benchmark.h>

#include "app/common/effects/effectNodes.h"
#include "app/common/effects/lightEffect.h"
#include "app/common/effects/maps/curveNode.h"
#include "app/common/effects/shaderSprites.h"
#include "drawnFrame.h"
#include "engine/render/renderer.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

namespace {

// Puts an empty screen on the stage for a benchmark to fill. The benchmark takes it off again with
// enterScene(nullptr) after its loop.
Ref<Node> enterScreen(benchmark::State& state) {
  if (!Renderer::openOffscreen()) state.SkipWithError("no device to draw with");
  Ref<Node> screen = make<Node>("screen");
  Stage::get().enterScene(screen);
  return screen;
}

// Twenty fires of three particle systems each: a step and a drawn frame.
void burnTwentyFires(benchmark::State& state) {
  Ref<Node> screen = enterScreen(state);
  // Stays outside the screen. It is held here until the benchmark ends, because the effects get
  // only a plain pointer to it.
  Ref<Node> rest = make<Node>();
  for (int i = 0; i < 20; ++i) {
    Node* fire = screen->add(make<Node>());
    // Five fires in a row: number 7 stands in column 2 of row 1, at (280, 310).
    fire->setPosition(40 + i % 5 * 120, 60 + i / 5 * 250);
    VornDCreateFireEffectNode(fire, rest.get());
  }
  // Two seconds of steps, so that the fires are past their start when the measuring begins.
  for (int i = 0; i < 120; ++i) Stage::get().frame(1 / 60.0);
  for (auto _ : state) {
    Stage::get().frame(1 / 60.0);
    drawWholeFrame();
  }
  Stage::get().enterScene(nullptr);
}

void shineOnTenButtons(benchmark::State& state) {
  Ref<Node> screen = enterScreen(state);
  for (int i = 0; i < 10; ++i) {
    Button* button = screen->add(make<Button>("btn_green.png"));
    // The buttons stand from y = 60 to y = 960, so all ten lie within the height of the frame.
    button->setPosition(320, 60 + i * 100);
    VornDCreateLightEffect(*button);
  }
  for (auto _ : state) {
    Stage::get().frame(1 / 60.0);
    drawWholeFrame();
  }
  Stage::get().enterScene(nullptr);
}

void blurScreen(benchmark::State& state) {
  Ref<Node> screen = enterScreen(state);
  // Twice the frame's width and height, so the picture fills the frame even if its centre lies at
  // the origin.
  screen->add(make<Image>("common_bg.png"))->setSize({1280, 2272});
  for (auto _ : state) {
    Ref<RenderTexture> picture = VornDCreateScreenShot(true);
    benchmark::DoNotOptimize(picture->texture());
    drawWholeFrame();
  }
  Stage::get().enterScene(nullptr);
}

// Rounds the corners of the border around 40 x 40 cells of a map.
void convertBorder(benchmark::State& state) {
  for (auto _ : state) {
    // A fresh border for each pass, so that no pass can start from a border that is already
    // rounded.
    std::vector<Point> border = {{0, 0}, {40, 0}, {40, 40}, {0, 40}};
    benchmark::DoNotOptimize(VornDConvertBoundaryData(border, 0.2));
  }
}

}  // namespace

// The three benchmarks that draw count the CPU time of the whole process, because a graphics
// driver may work on threads of its own. Rounding a border draws nothing and does without this.
BENCHMARK(burnTwentyFires)->Name("20 fires: a drawn frame")->MeasureProcessCPUTime();
BENCHMARK(shineOnTenButtons)->Name("10 shining buttons: a drawn frame")->MeasureProcessCPUTime();
BENCHMARK(blurScreen)->Name("blurred screen: picture and a drawn frame")->MeasureProcessCPUTime();
BENCHMARK(convertBorder)->Name("border of 40 x 40 cells: rounded");
