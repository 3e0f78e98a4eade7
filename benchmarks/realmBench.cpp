// How much of the client's time is spent on the realm, which stands in for a server.
#include <benchmark/benchmark.h>

#include "app/start/clientRun.h"
#include "app/start/seclusion.h"
#include "engine/base/scheduler.h"

namespace {

void passSecond(benchmark::State& state) {
  Seclusion world;
  beginRun({.language = "en"});
  for (auto _ : state) Scheduler::main().step(1);
  endRun();
}
BENCHMARK(passSecond)->Name("realm: a second that passes")->Unit(benchmark::kMicrosecond);

}  // namespace
