// The city with 200 buildings: the work of a frame without drawing, at rest and while dragged.
#include <benchmark/benchmark.h>

#include "../tests/nullCanvas.h"
#include "app/scene/cityArt.h"
#include "app/start/clientRun.h"
#include "app/start/seclusion.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "drawnFrame.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

constexpr int kBuildings = 200;
constexpr double kFrame = 1.0 / 60;

class CrowdedCity {
 public:
  CrowdedCity() {
    beginRun({.edition = "zym", .language = "en"});
    Table buildings = playerCity().getBuildList();
    for (int i = buildings.size(); i < kBuildings; ++i) {
      Table one = buildings[1 + i % 40].table().copy();
      one.set("dynamicId", 10000 + i);
      one.set("x", 3 + i * 7 % 36);
      one.set("y", 3 + i / 6);
      buildings.push(one);
    }
    city_ = createView("newCityView");
    Stage::get().enterScene(city_.node());
  }
  ~CrowdedCity() {
    city_ = {};
    endRun();
  }

  void frame() {
    Stage::get().frame(kFrame);
    canvas_.drawAll(*Stage::get().scene());
  }
  void dragFrame() {
    ++frame_;
    int step = frame_ % 240;  // the finger moves one way for 120 frames, then back
    Point at{320, 300.0 + (step < 120 ? step : 240 - step) * 4};
    TouchDispatcher& fingers = TouchDispatcher::get();
    if (frame_ == 1) fingers.began(0, at);
    fingers.moved(0, at);
    frame();
  }

 private:
  Handle<View> city_;
  NullCanvas canvas_;
  int frame_ = 0;
};

void cityFrame(benchmark::State& state) {
  CrowdedCity city;
  for (auto _ : state) city.frame();
}
BENCHMARK(cityFrame)->Name("city of 200 buildings: a frame without drawing");

void dragCity(benchmark::State& state) {
  CrowdedCity city;
  for (auto _ : state) city.dragFrame();
}
BENCHMARK(dragCity)->Name("city of 200 buildings: a frame while dragged");

// Opens the city as the login does, without drawing it: its pictures are loaded, its layouts aren't
// yet.
void openCity(benchmark::State& state, const char* edition, const char* city) {
  for (auto _ : state) {
    state.PauseTiming();
    beginRun({.edition = edition, .language = "en"});
    bool isLoaded = false;
    cityArt::loadLater([&] { isLoaded = true; });
    while (!isLoaded) Stage::get().frame(kFrame);
    // Makes the realm read its files now. With a real server, the client wouldn't spend this time.
    module<realmWorld>();
    records("allianceWarehouse");
    state.ResumeTiming();
    Stage::get().enterScene(createView(city).node());
    Stage::get().frame(kFrame);
    state.PauseTiming();
    cityArt::unload();
    endRun();
    // Frees the frames; the second call frees the textures that they held.
    SpriteFrames::get().dropUnused();
    freeRetired();
    SpriteFrames::get().dropUnused();
    state.ResumeTiming();
  }
}
BENCHMARK_CAPTURE(openCity, first, "kest", "mainCityView")
    ->Name("city of the first edition: opened");
BENCHMARK_CAPTURE(openCity, second, "zym", "newCityView")
    ->Name("city of the second edition: opened");

// Draws what a player sees after the login.
void drawGame(benchmark::State& state) {
  Seclusion world;
  if (!Renderer::openOffscreen()) return state.SkipWithError("no device to draw with");
  beginRun({.edition = "kest", .language = "en", .isPlayed = true});
  world.waitForGame();
  world.step(1);
  for (auto _ : state) {
    Stage::get().frame(kFrame);
    drawWholeFrame();
  }
  endRun();
}
BENCHMARK(drawGame)->Name("city under the main screen: a drawn frame")->MeasureProcessCPUTime();

}  // namespace
