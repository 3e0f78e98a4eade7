// A frame of 1/60 s with ten thousand flows under way.
#include <benchmark/benchmark.h>

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/base/scheduler.h"

namespace {

constexpr int kFlows = 10000;

// Flow `i` first waits for `secondsOf(i)` seconds, then for `again` seconds over and over.
void frames(benchmark::State& state, double (*secondsOf)(int), double again) {
  Tab waiting{{"s1", [](Context& c, const Args& a) { c.thenCall(g_t::delay, "s2", {}, a); }},
              {"s3", [again](Context& c) { c.thenStart("s1", {again}); }}};
  auto machine = make<engineTabMachine>();
  machine->installTab({{"s1", [&](Context& c) {
                          for (int i = 0; i < kFlows; ++i)
                            c.call(waiting, "flow", {}, {secondsOf(i)});
                        }}});
  machine->start();
  auto frame = [] {
    Scheduler::main().step(1.0 / 60);
    freeRetired();
  };
  for (int i = 0; i < 90; ++i) frame();
  for (auto _ : state) frame();
  machine->stop();
  freeRetired();
}

}  // namespace

// The waits end in turn, some in every frame.
BENCHMARK_CAPTURE(
    frames, busy, [](int i) { return double(i) / kFlows; }, 1)
    ->Name("10,000 flows that wait a second again and again: a frame");
// No wait ends, however many frames are measured.
BENCHMARK_CAPTURE(
    frames, idle, [](int) { return 1e12; }, 1)
    ->Name("10,000 flows that only wait: a frame");
