// Prints one line a figure, apart by tabs: its name, "client", the median and its unit.
#include <benchmark/benchmark.h>

#include <cstdio>
#include <vector>

namespace {

constexpr double kMicroseconds = 1e6;

// A benchmark's own unit is a counter of that name: state.counters["MiB"].
void print(const std::string& name, double value, const char* unit) {
  std::printf("%s\tclient\t%.4g\t%s\n", name.c_str(), value, unit);
  std::fflush(stdout);
}

class Figures : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.error_occurred)
        std::fprintf(stderr, "%s: %s\n", run.run_name.str().c_str(), run.error_message.c_str());
      if (run.aggregate_name != "median") continue;
      std::string name = run.run_name.function_name;
      auto memory = run.counters.find("MiB"), items = run.counters.find("items_per_second"),
           allocations = run.counters.find("allocations");
      if (memory != run.counters.end()) {
        print(name, memory->second, "MiB");
      } else if (allocations != run.counters.end()) {
        print(name, allocations->second, "allocations");
      } else if (items != run.counters.end()) {
        print(name, kMicroseconds / items->second, "µs");
      } else {
        print(name,
              run.GetAdjustedRealTime() / benchmark::GetTimeUnitMultiplier(run.time_unit) *
                  kMicroseconds,
              "µs");
      }
    }
  }
};

}  // namespace

int main(int count, char** words) {
  std::vector<char*> all(words, words + count);
  char repetitions[] = "--benchmark_repetitions=5";
  all.insert(all.begin() + 1, repetitions);
  int allCount = int(all.size());
  benchmark::Initialize(&allCount, all.data());
  Figures figures;
  benchmark::RunSpecifiedBenchmarks(&figures);
  return 0;
}
