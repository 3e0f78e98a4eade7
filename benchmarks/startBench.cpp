// From the start of the program to its first picture, with the files in the page cache.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <string>

namespace {

// Runs the client that was built beside this program; gives its peak memory in MiB, 0 for a
// failure.
double runClient() {
  std::string client = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "client";
  std::string picture = std::filesystem::temp_directory_path() / "client-bench" / "first.png";
  pid_t process = fork();
  if (process == 0) {
    int nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDOUT_FILENO);
    dup2(nowhere, STDERR_FILENO);
    execl(client.c_str(), "client", "--shot", picture.c_str(), nullptr);
    _exit(1);
  }
  int status = 0;
  rusage usage{};
  wait4(process, &status, 0, &usage);
  return status == 0 ? double(usage.ru_maxrss) / 1024 : 0;
}

void start(benchmark::State& state) {
  for (auto _ : state)
    if (runClient() == 0) state.SkipWithError("the client didn't draw");
}
BENCHMARK(start)
    ->Name("start to first frame")
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

void memory(benchmark::State& state) {
  double most = 0;
  for (auto _ : state) most = std::max(most, runClient());
  state.counters["MiB"] = most;
}
BENCHMARK(memory)->Name("peak memory by the first frame")->Iterations(1);

}  // namespace
