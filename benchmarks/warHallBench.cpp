// The war hall with 1,000 entries.
#include <benchmark/benchmark.h>

#include "app/common/panels/panelFactory.h"
#include "app/realm/base/rule.h"
#include "app/start/clientRun.h"
#include "app/start/seclusion.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kEntries = 1000;
constexpr double kFrame = 1.0 / 60;

void frame() { Stage::get().frame(kFrame); }

// Adds rallies and single marches alternately, each with its own target.
void fill() {
  Table marches = module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.marches;
  const MarchQueue rally = marches.byId(505), march = marches.byId(516);
  for (int i = 0; i < kEntries; ++i) {
    MarchQueue copy = (i % 2 ? rally : march).table.copy();
    Table to = copy.to().copy();
    to.set("x", i);
    copy.id(100000 + i);
    copy.to(to);
    marches.set(copy.id(), copy);
  }
}

// Measures how long the hall takes to open, up to its first frame. The goal is 8 ms.
void opening(benchmark::State& state) {
  Seclusion world;
  beginRun({.language = "en"});
  fill();
  for (auto _ : state) {
    Handle<basePanel> hall = openPanel("allianceWarView");
    frame();
    state.PauseTiming();
    hall->closePanel();
    frame();
    frame();
    state.ResumeTiming();
  }
  endRun();
}
BENCHMARK(opening)->Name("war hall: opening with 1,000 entries")->Unit(benchmark::kMillisecond);

// A frame in which the list scrolls. The goal is 0.3 ms.
void scrolling(benchmark::State& state) {
  Seclusion world;
  beginRun({.language = "en"});
  fill();
  stopRealm();  // the realm's work for all these marches isn't part of the screen's cost
  Handle<basePanel> hall = openPanel("allianceWarView");
  frame();
  ScrollView& list = hall->node().at<ScrollView>("Top_Size_ScrollView_war");
  const double end = list.innerSize().height - list.height();
  double y = 0, step = 12;
  for (auto _ : state) {
    y += step;
    if (y < 0 || y > end) step = -step;
    list.setOffset({0, y});
    frame();
  }
  endRun();
}
BENCHMARK(scrolling)
    ->Name("war hall: a frame of scrolling 1,000 entries")
    ->Unit(benchmark::kMillisecond);

}  // namespace
