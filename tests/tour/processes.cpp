#include "tour/processes.h"

#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <ctime>
#include <thread>

namespace {

constexpr double kLeastWork = 0.001;  // CPU seconds; a process that uses less is stuck

unsigned mostSeconds = 0;
double workBefore = 0;

double workDone() {
  timespec time{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Ends the process if it has done no work since the last check. Even on a busy machine, a process
// that isn't stuck does some.
void endIfStill(int) {
  if (workDone() - workBefore < kLeastWork) {
    std::signal(SIGALRM, SIG_DFL);
    std::raise(SIGALRM);
  }
  workBefore = workDone();
  alarm(mostSeconds);
}

}  // namespace

void limitWork(unsigned seconds) {
  const itimerval limit{.it_interval = {}, .it_value = {.tv_sec = time_t(seconds)}};
  setitimer(ITIMER_PROF, &limit, nullptr);
  mostSeconds = seconds;
  workBefore = workDone();
  std::signal(SIGALRM, endIfStill);
  alarm(seconds);
}

void endWithoutLeakCheck(int exitCode) {
  std::fflush(nullptr);
  std::_Exit(exitCode);
}

Processes::Processes(Fn<void(const Ended&)> onEnd) : onEnd_(std::move(onEnd)) {}

void Processes::start(const std::string& name, unsigned mostSeconds, const Fn<int()>& work) {
  if (running_.size() >= std::max(1u, std::thread::hardware_concurrency())) finishOne();
  std::FILE* output = std::tmpfile();
  std::fflush(nullptr);
  if (const pid_t process = fork()) {
    running_[process] = {name, output};
    return;
  }
  dup2(fileno(output), STDERR_FILENO);
  std::freopen("/dev/null", "w", stdout);
  limitWork(mostSeconds);
  std::exit(work());  // the leak check runs at the exit
}

void Processes::finish() {
  while (!running_.empty()) finishOne();
}

void Processes::finishOne() {
  int status = 0;
  const auto ended = running_.extract(wait(&status));
  if (ended.empty()) return;
  std::FILE* output = ended.mapped().output;
  std::rewind(output);
  const int signal = WIFSIGNALED(status) ? WTERMSIG(status) : 0;
  onEnd_({ended.mapped().name, WIFEXITED(status) ? WEXITSTATUS(status) : -1,
          signal == SIGPROF || signal == SIGALRM, output});
  std::fclose(output);
}
