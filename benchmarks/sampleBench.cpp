// Opens every sample screen in both editions without drawing it, and measures the time until its
// first frame has ended.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <string>
#include <vector>

#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kTimes = 5;

// The processor time of this thread only, since others may be reading textures.
double processorMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double millisecondsToOpen(const std::string& name) {
  constexpr double kFrame = 1.0 / 60;
  const double before = processorMilliseconds();
  const Handle<View> view = openScreen(name);
  Stage::get().frame(kFrame);
  const double time = processorMilliseconds() - before;
  closeScreen(view);
  Stage::get().frame(kFrame);
  return time;
}

struct Opened {
  std::string name;
  double milliseconds;  // the median of `kTimes` openings, the first of which also reads the layout
};

void openAll(const std::string& edition, std::vector<Opened>& all) {
  for (const std::string& name : ViewSample::names()) {
    Seclusion world;
    beginRun({.edition = edition, .language = "en"});
    std::vector<double> times;
    for (int i = 0; i < kTimes; ++i) times.push_back(millisecondsToOpen(name));
    endRun();
    std::ranges::sort(times);
    all.push_back({name + " (" + edition + ")", times[kTimes / 2]});
  }
}

// From the quickest to the slowest.
const std::vector<Opened>& samples() {
  static const std::vector<Opened> all = [] {
    std::vector<Opened> samples;
    openAll("kest", samples);
    openAll("zym", samples);
    std::ranges::sort(samples, {}, &Opened::milliseconds);
    return samples;
  }();
  return all;
}

void openSample(benchmark::State& state, double place) {
  const Opened& sample = samples()[std::size_t(place * double(samples().size() - 1))];
  for (auto _ : state) state.counters["ms"] = sample.milliseconds;
  state.SetLabel(sample.name);
}

// Counts and names the samples that take half a frame or more.
void slowSamples(benchmark::State& state) {
  constexpr double kHalfFrame = 8;  // ms
  double count = 0;
  std::string names;
  for (const Opened& sample : samples()) {
    if (sample.milliseconds < kHalfFrame) continue;
    ++count;
    names += " " + sample.name + " " + std::to_string(int(sample.milliseconds));
  }
  for (auto _ : state) state.counters["ms"] = count;
  state.SetLabel(names);
}

}  // namespace

BENCHMARK(slowSamples)->Name("samples: opened in 8 ms or more, a count")->Iterations(1);
BENCHMARK_CAPTURE(openSample, median, 0.5)->Name("samples: opening the median one")->Iterations(1);
BENCHMARK_CAPTURE(openSample, slowest, 1)->Name("samples: opening the slowest")->Iterations(1);
