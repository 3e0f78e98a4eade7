// A companion's 3D model: reading it, and its cost in a frame.
#include <benchmark/benchmark.h>

#include "../tests/nullCanvas.h"
#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "drawnFrame.h"
#include "engine/models/model.h"
#include "engine/pictures/pictureFile.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr char kFolder[] = "sprite3d/eluosiwangfei";

// A file that can't be read counts as empty: value_or("") turns the failed read into an empty
// string.
std::string fileOf(const std::string& name) {
  return files::read(std::string(kFolder) + "/" + name).value_or("");
}

void readModel(benchmark::State& state) {
  std::string error;
  for (auto _ : state) {
    // The files are read again in each pass, so the time covers the access to them as well as the
    // parsing. DoNotOptimize keeps the compiler from dropping results that nobody uses.
    benchmark::DoNotOptimize(Model::read(fileOf("eluosiwangfei_003.glb"), kFolder, error));
    for (const char* picture : {"head_d.png", "head_s.png", "cloth_003_d.png"})
      benchmark::DoNotOptimize(readPicture(fileOf(picture)));
  }
}
BENCHMARK(readModel)->Name("companion: a model read")->Unit(benchmark::kMillisecond);

void ownWork(benchmark::State& state) {
  Seclusion world;
  beginRun({.edition = "kest", .language = "en"});
  openScreen("beautyView");
  std::string error;
  // A model of the benchmark's own, read before the measuring starts, so that the loop can pose it
  // directly.
  Ref<Model> model = Model::read(fileOf("eluosiwangfei_003.glb"), kFolder, error);
  std::vector<Model::Palette> joints;
  NullCanvas canvas;
  double frame = 0;
  for (auto _ : state) {
    Stage::get().frame(kFrame);
    canvas.drawAll(*Stage::get().scene());
    // Half a frame further in each pass, so no two passes in a row pose the model at the same
    // moment.
    model->pose(frame += 0.5, joints);  // without a drawn frame, nothing else poses the model
  }
  endRun();
}
BENCHMARK(ownWork)->Name("companion: a frame without drawing");

void drawnWithShadow(benchmark::State& state) {
  // Checked before beginRun(), so that this early return leaves no run that would have to be
  // ended.
  if (!Renderer::openOffscreen()) return state.SkipWithError("no device to draw with");
  Seclusion world;
  beginRun({.edition = "kest", .language = "en"});
  openScreen("beautyView");
  for (auto _ : state) {
    Stage::get().frame(kFrame);
    drawWholeFrame();
  }
  endRun();
}
// Counts the CPU time of all threads of the process, thus also work that a graphics driver does on
// threads of its own.
BENCHMARK(drawnWithShadow)
    ->Name("companion with her shadow: a drawn frame")
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime();

}  // namespace
