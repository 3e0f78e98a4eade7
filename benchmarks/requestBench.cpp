// A request from the tap to its answer, with a realm that is kept in a file: the time that the
// client adds to a server's. The goal is 0.1 ms.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "app/state/base/records.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/base/scheduler.h"

namespace {

constexpr int kDressOnSale = 2000001;

void request(benchmark::State& state) {
  const std::filesystem::path file = std::filesystem::temp_directory_path() / "client-bench.db";
  std::filesystem::remove(file);
  keepRecords(file);
  bool isWanted = false, isDone = true;
  for (auto _ : state) {
    isWanted = !isWanted;
    shopCtrl::putIntoCart(kDressOnSale, isWanted).then([&](const Answer& answer) {
      isDone &= answer.isDone();
    });
    Scheduler::main().step(0);
  }
  if (!isDone) state.SkipWithError("the request was refused");
  keepRecords({});
}
BENCHMARK(request)->Name("a request and its answer")->Unit(benchmark::kMicrosecond);

}  // namespace
