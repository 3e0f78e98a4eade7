// A layout of 200 nodes: 8 panels, each with 8 labels, 8 buttons and 8 pictures.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <string>

#include "drawnFrame.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"

namespace {

constexpr const char* kLayout = "benchPanels";

// Returns one panel as JSON. With its 8 x 3 children it makes 25 nodes, so eight panels give the
// 200.
std::string panel(int number) {
  std::string lines;
  for (int i = 0; i < 8; ++i) {
    // Rows are 14 points apart, from 10 to 108, so they stay within the panel's height of 120.
    std::string n = std::to_string(i), y = std::to_string(10 + i * 14);
    // Each entry begins with a comma. The very first one is cut off below with substr(1), since
    // JSON allows no comma after the opening bracket.
    lines += ",{\"Text_" + n + "\": [60, " + y + "], \"text\": \"Level " + n + "\"}" +
             ",{\"Button_" + n + "\": [160, " + y +
             ", 80, 12], \"frame\": \"common_btn_yellow\", " +
             "\"text\": \"Upgrade\", \"fontSize\": 10}" + ",{\"Image_" + n + "\": [260, " + y +
             ", 12, 12], \"frame\": \"icon_gold\"}";
  }
  // Two panels in a row: number 5 stands in column 1 of row 2, at (320, 260).
  int x = number % 2 * 320, y = number / 2 * 130;
  return "{\"Panel_" + std::to_string(number) + "\": [" + std::to_string(x) + ", " +
         std::to_string(y) + ", 300, 120], \"background\": \"#20283a\", \"children\": [" +
         lines.substr(1) + "]}";
}

void writeLayout() {
  std::string folder = std::filesystem::temp_directory_path() / "client-bench";
  std::string lines;
  for (int i = 0; i < 8; ++i) lines += (i ? ",\n" : "") + panel(i);
  files::write(folder + "/layouts/bench/" + kLayout + ".json", "{\"children\": [" + lines + "]}");
  files::addSearchPath(folder);
}

Ref<Node> emptyScene() {
  // The file is written only if the layout isn't known yet. Clearing the layouts afterwards makes
  // the next lookup search again, now with the new folder.
  if (!hasLayout(kLayout)) {
    writeLayout();
    clearLayouts();
  }
  Ref<Node> scene = make<Node>();
  Stage::get().enterScene(scene);
  loadLayout(kLayout);  // so that the layout is already parsed
  return scene;
}

// Lets other benchmarks find the client's own layouts again.
void leaveScene() {
  Stage::get().enterScene(nullptr);
  files::clearSearchPaths();
  clearLayouts();
}

void buildAndFree(benchmark::State& state) {
  Ref<Node> scene = emptyScene();
  for (auto _ : state) {
    // What a pass adds it also removes, so each pass starts with an empty scene.
    scene->addChild(loadLayout(kLayout));
    Stage::get().frame(1.0 / 60);
    scene->removeAllChildren();
    // Frees the removed nodes within the measured time. Otherwise they would pile up from pass to
    // pass.
    freeRetired();
  }
  leaveScene();
}
BENCHMARK(buildAndFree)->Name("layout of 200 nodes: build, a frame without drawing, free");

void oneMoreFrame(benchmark::State& state) {
  Ref<Node> scene = emptyScene();
  scene->addChild(loadLayout(kLayout));
  for (auto _ : state) Stage::get().frame(1.0 / 60);
  leaveScene();
}
BENCHMARK(oneMoreFrame)->Name("layout of 200 nodes: one more frame without drawing");

void drawnFrame(benchmark::State& state) {
  if (!Renderer::openOffscreen()) return state.SkipWithError("no device to draw with");
  Ref<Node> scene = emptyScene();
  scene->addChild(loadLayout(kLayout));
  // Draws without a step of the stage, so this time holds the drawing alone, while oneMoreFrame()
  // measures the step alone.
  for (auto _ : state) drawWholeFrame();
  leaveScene();
}
BENCHMARK(drawnFrame)->Name("layout of 200 nodes: a drawn frame")->MeasureProcessCPUTime();

}  // namespace
