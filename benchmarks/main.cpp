// Prints one line for each figure, separated by tabs: its name, "client", the median, its unit, and
// optionally what was measured. Times are processor times, so other load on the machine hardly
// matters.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdio>
#include <vector>

#include "app/start/heap.h"

namespace {

constexpr double kMicroseconds = 1e6;

// The original standard output, which only the figures use. Everything else that the client prints
// goes to standard error.
std::FILE* output() {
  static std::FILE* file = fdopen(dup(STDOUT_FILENO), "w");
  return file;
}

// Prints a figure. A benchmark whose figure isn't a time in µs sets a counter named after its unit,
// such as state.counters["MiB"].
void print(const std::string& name, double value, const char* unit, const std::string& label) {
  std::fprintf(output(), "%s\tclient\t%.4g\t%s%s%s\n", name.c_str(), value, unit,
               label.empty() ? "" : "\t", label.c_str());
  std::fflush(output());
}

class Figures : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.error_occurred)
        std::fprintf(stderr, "%s: %s\n", run.run_name.str().c_str(), run.error_message.c_str());
      if (run.aggregate_name != "median") continue;
      const std::string& name = run.run_name.function_name;
      double perRun = run.GetAdjustedCPUTime() / benchmark::GetTimeUnitMultiplier(run.time_unit);
      auto items = run.counters.find("items_per_second");
      if (items != run.counters.end()) perRun = 1 / items->second;
      const char* ownUnit = nullptr;
      for (const char* unit : {"MiB", "s", "ms"})
        if (run.counters.count(unit)) ownUnit = unit;
      if (ownUnit)
        print(name, run.counters.at(ownUnit), ownUnit, run.report_label);
      else
        print(name, perRun * kMicroseconds, "µs", run.report_label);
    }
  }
};

}  // namespace

int main(int count, char** words) {
  setUpHeap();
  output();
  dup2(STDERR_FILENO, STDOUT_FILENO);
  std::vector<char*> all(words, words + count);
  char repetitions[] = "--benchmark_repetitions=5";
  all.insert(all.begin() + 1, repetitions);
  int allCount = int(all.size());
  benchmark::Initialize(&allCount, all.data());
  Figures figures;
  benchmark::RunSpecifiedBenchmarks(&figures);
  return 0;
}
