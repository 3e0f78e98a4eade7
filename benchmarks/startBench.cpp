// The time and memory from the start of the program to the first frame in its window, with the
// files in the page cache. The window needs no display and has about 390 x 690 pixels.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <optional>
#include <string>

#include "app/start/clientLoop.h"

namespace {

// Starts the client that was built beside this program, with settings of its own. A fork would also
// count the memory that this program holds.
pid_t startClient(int log) {
  std::string client = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "client";
  std::string settings =
      "XDG_DATA_HOME=" + (std::filesystem::temp_directory_path() / "client-bench").string();
  char env[] = "env", display[] = "SDL_VIDEODRIVER=offscreen";
  char* words[] = {env, display, settings.data(), client.data(), nullptr};
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, log, STDOUT_FILENO);
  pid_t process = 0;
  if (posix_spawnp(&process, env, &files, nullptr, words, environ) != 0) process = 0;
  posix_spawn_file_actions_destroy(&files);
  return process;
}

// The processor time that all threads of a process have used, in seconds.
double timeOf(pid_t process) {
  clockid_t clock{};
  timespec time{};
  if (clock_getcpuclockid(process, &clock) == 0) clock_gettime(clock, &time);
  return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// The most memory that a process has held since it started, in MiB.
double peakMemoryOf(pid_t process) {
  std::ifstream lines("/proc/" + std::to_string(process) + "/status");
  for (std::string word; lines >> word;)
    if (word == "VmHWM:") return lines >> word, std::stod(word) / 1024;
  return 0;
}

// A figure of a client that has just drawn its first frame; nothing when it draws none.
std::optional<double> atFirstFrame(double (*figureOf)(pid_t)) {
  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) return std::nullopt;
  pid_t process = startClient(ends[1]);
  close(ends[1]);
  std::FILE* log = fdopen(ends[0], "r");
  std::optional<double> figure;
  for (char line[1000]; !figure && std::fgets(line, sizeof line, log);)
    if (std::strstr(line, kFirstFrameNote)) figure = figureOf(process);
  if (process > 0) kill(process, SIGKILL);
  waitpid(process, nullptr, 0);
  std::fclose(log);
  return figure;
}

void start(benchmark::State& state, double (*figureOf)(pid_t), const char* unit) {
  for (auto _ : state) state.counters[unit] = atFirstFrame(figureOf).value_or(0);
  if (state.counters[unit] == 0) state.SkipWithError("the client didn't draw");
}

}  // namespace

BENCHMARK_CAPTURE(start, time, timeOf, "s")->Name("start: time to the first frame")->Iterations(1);
BENCHMARK_CAPTURE(start, memory, peakMemoryOf, "MiB")
    ->Name("start: most memory by the first frame")
    ->Iterations(1);
