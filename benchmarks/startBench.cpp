// From the start of the program to its first picture, with the files in the page cache.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <string>

namespace {

// Starts the client that was built beside this program; gives its process.
pid_t startClient(bool isTraced) {
  std::string client = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "client";
  std::string picture = std::filesystem::temp_directory_path() / "client-bench" / "first.png";
  pid_t process = fork();
  if (process != 0) return process;
  int nowhere = open("/dev/null", O_WRONLY);
  dup2(nowhere, STDOUT_FILENO);
  dup2(nowhere, STDERR_FILENO);
  if (isTraced) ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
  execl(client.c_str(), "client", "--open", "loginView", "--shot", picture.c_str(), nullptr);
  _exit(1);
}

bool runClient() {
  int status = 0;
  waitpid(startClient(false), &status, 0);
  return status == 0;
}

// The most memory that the process has held since it began its program, in MiB.
double peakMemory(pid_t process) {
  std::ifstream lines("/proc/" + std::to_string(process) + "/status");
  for (std::string word; lines >> word;)
    if (word == "VmHWM:") return lines >> word, std::stod(word) / 1024;
  return 0;
}

// Its peak memory in MiB, read when it is about to end: what the system tells afterwards counts the
// pages of this program too, from which it was forked.
double memoryOfClient() {
  pid_t process = startClient(true);
  int status = 0;
  waitpid(process, &status, 0);
  ptrace(PTRACE_SETOPTIONS, process, nullptr, PTRACE_O_TRACEEXIT);
  double memory = 0;
  for (; WIFSTOPPED(status); waitpid(process, &status, 0)) {
    bool isEnding = status >> 8 == (SIGTRAP | PTRACE_EVENT_EXIT << 8);
    if (isEnding) memory = peakMemory(process);
    long signal = WSTOPSIG(status) == SIGTRAP ? 0 : WSTOPSIG(status);
    ptrace(PTRACE_CONT, process, nullptr, signal);
  }
  return status == 0 ? memory : 0;
}

void start(benchmark::State& state) {
  for (auto _ : state)
    if (!runClient()) state.SkipWithError("the client didn't draw");
}
BENCHMARK(start)
    ->Name("start to first frame")
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

void memory(benchmark::State& state) {
  double most = 0;
  for (auto _ : state) most = std::max(most, memoryOfClient());
  state.counters["MiB"] = most;
}
BENCHMARK(memory)->Name("peak memory by the first frame")->Iterations(1);

}  // namespace
