// From the start of the program to its first picture, with the files in the page cache.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <sys/ptrace.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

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

// The time in seconds that it spent on a processor, with writing the picture; 0 when it failed.
double timeOfClient() {
  int status = 0;
  rusage used{};
  wait4(startClient(false), &status, 0, &used);
  auto seconds = [](const timeval& time) { return double(time.tv_sec) + time.tv_usec / 1e6; };
  return status == 0 ? seconds(used.ru_utime) + seconds(used.ru_stime) : 0;
}

// The most memory that the process has held since it began its program, in MiB.
double peakMemory(pid_t process) {
  std::ifstream lines("/proc/" + std::to_string(process) + "/status");
  for (std::string word; lines >> word;)
    if (word == "VmHWM:") return lines >> word, std::stod(word) / 1024;
  return 0;
}

bool isPictureReady(pid_t process) {
  __ptrace_syscall_info call{};
  ptrace(PTRACE_GET_SYSCALL_INFO, process, sizeof call, &call);
  return call.op == PTRACE_SYSCALL_INFO_ENTRY && call.entry.nr == SYS_rename;
}

// Its peak memory in MiB, read when the written picture gets its name: what the system tells
// afterwards counts the end of the client and the pages of this program, from which it was forked.
double memoryOfClient() {
  pid_t process = startClient(true);
  int status = 0;
  waitpid(process, &status, 0);
  ptrace(PTRACE_SETOPTIONS, process, nullptr, PTRACE_O_TRACESYSGOOD | PTRACE_O_EXITKILL);
  double memory = 0;
  for (; WIFSTOPPED(status); waitpid(process, &status, 0)) {
    const bool isCall = WSTOPSIG(status) == (SIGTRAP | 0x80);
    if (isCall && isPictureReady(process)) memory = peakMemory(process);
    const long signal = isCall || WSTOPSIG(status) == SIGTRAP ? 0 : WSTOPSIG(status);
    ptrace(memory > 0 ? PTRACE_CONT : PTRACE_SYSCALL, process, nullptr, signal);
  }
  return memory;
}

void start(benchmark::State& state) {
  for (auto _ : state) state.counters["s"] = timeOfClient();
  if (state.counters["s"] == 0) state.SkipWithError("the client didn't draw");
}
BENCHMARK(start)->Name("start: time to the first frame")->Iterations(1);

void memory(benchmark::State& state) {
  for (auto _ : state) state.counters["MiB"] = memoryOfClient();
  if (state.counters["MiB"] == 0) state.SkipWithError("the client didn't draw");
}
BENCHMARK(memory)->Name("start: most memory by the first frame")->Iterations(1);

}  // namespace
