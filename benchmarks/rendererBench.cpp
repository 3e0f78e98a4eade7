// One drawn frame of a usual screen.
#include <benchmark/benchmark.h>

#include "drawnFrame.h"
#include "engine/render/renderer.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

namespace {

// 200 nodes: 8 panels, each with 8 labels, 8 buttons and 8 pictures.
Ref<Node> makeScreen() {
  const char* pictures[] = {"icon_middle_wood.png", "icon_middle_food.png", "icon_middle_iron.png",
                            "icon_middle_silver.png"};
  Ref<Node> screen = make<Node>("screen");
  for (int i = 0; i < 8; ++i) {
    Image* panel = screen->add(make<Image>("common_bg.png"));
    panel->setAnchor(0, 0);
    // Two columns of four panels: panel 5 is at 10 + 315 = 325 and 20 + 2 * 275 = 570.
    panel->setPosition(10 + i % 2 * 315, 20 + i / 2 * 275);
    panel->setSize({300, 260});
    for (int j = 0; j < 8; ++j) {
      // Two rows of four groups in each panel: group 6 is at x = 45 + 2 * 70 = 185 and y = 60 +
      // 115 = 175.
      const double x = 45 + j % 4 * 70, y = 60 + j / 4 * 115;
      Button* button = panel->add(make<Button>("common_btn_green_small.png"));
      button->setSize({64, 36});
      button->setPosition(x, y - 15);
      Image* picture = panel->add(make<Image>(pictures[j % 4]));
      picture->setSize({46, 46});
      picture->setPosition(x, y + 28);
      Text* label = panel->add(make<Text>("Level " + std::to_string(i * 8 + j), 16));
      label->setPosition(x, y + 62);
    }
  }
  return screen;
}

void drawFrame(benchmark::State& state) {
  // Without a device the benchmark is reported as an error, and the stage stays untouched.
  if (!Renderer::openOffscreen()) return state.SkipWithError("no device to draw with");
  Stage::get().enterScene(makeScreen());
  for (auto _ : state) drawWholeFrame();
  state.counters["draw calls"] = Renderer::get()->drawCalls();
  // Takes the screen off the stage, so that it isn't there for later benchmarks.
  Stage::get().enterScene(nullptr);
}

}  // namespace

// Processor time of the whole process includes work that drawing gives to other threads.
BENCHMARK(drawFrame)->Name("full screen of 200 nodes: a drawn frame")->MeasureProcessCPUTime();
