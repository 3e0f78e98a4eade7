// The city with 200 buildings: a frame's own work without drawing, and what it asks for while a
// finger drags the map.
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "app/scene/cityView.h"
#include "app/start/clientRun.h"
#include "app/state/cityBase.h"
#include "engine/stage.h"

namespace {

constexpr int kBuildings = 200;
constexpr double kFrame = 1.0 / 60;
constexpr int kWarmUp = 240;  // frames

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
    city_ = createView("newCityView", ViewTarget()).as<cityView>();
    Stage::get().enterScene(city_.node());
  }
  ~CrowdedCity() {
    city_ = {};
    endRun();
  }

  void frame() { Stage::get().frame(kFrame); }
  void dragFrame() {
    ++frame_;
    int step = frame_ % 240;  // there and back
    Point at{320, 300.0 + (step < 120 ? step : 240 - step) * 4};
    TouchDispatcher& fingers = TouchDispatcher::get();
    if (frame_ == 1) fingers.began(0, at);
    fingers.moved(0, at);
    frame();
  }

 private:
  Handle<cityView> city_;
  int frame_ = 0;
};

void cityFrame(benchmark::State& state) {
  CrowdedCity city;
  for (auto _ : state) city.frame();
}
BENCHMARK(cityFrame)
    ->Name("city of 200 buildings: a frame without drawing")
    ->Unit(benchmark::kMicrosecond);

void dragCity(benchmark::State& state) {
  CrowdedCity city;
  for (int i = 0; i < kWarmUp; ++i) city.dragFrame();
  long long before = allocationCount();
  for (auto _ : state) city.dragFrame();
  state.counters["allocations"] = double(allocationCount() - before) / double(state.iterations());
}
BENCHMARK(dragCity)->Name("city of 200 buildings: a frame while dragged");

}  // namespace
