/*
 * Forks a child for each piece of work, with its stderr in a temporary file, and hands name, exit
 * code and output to `onEnd_` in the parent. `start` collects an ended child just when the places
 * are full, so `finish` has to be called for the rest.
 */
#include "app/start/processes.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <thread>

void endWithoutLeakCheck(int exitCode) {
  std::fflush(nullptr);
  std::_Exit(exitCode);
}

Processes::Processes(Fn<void(const Ended&)> onEnd) : onEnd_(std::move(onEnd)) {}

void Processes::start(const std::string& name, unsigned mostSeconds, const Fn<int()>& work) {
  // The number of cores may be reported as 0; one place is left then.
  if (running_.size() >= std::max(1u, std::thread::hardware_concurrency())) finishOne();
  std::FILE* output = std::tmpfile();
  // Text still in the buffers would be copied into the child and written twice.
  std::fflush(nullptr);
  if (const pid_t process = fork()) {
    running_[process] = {name, output};
    return;
  }
  dup2(fileno(output), STDERR_FILENO);
  std::freopen("/dev/null", "w", stdout);
  alarm(mostSeconds);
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
  // Parent and child share the position in the file, which stands behind what the child wrote.
  std::rewind(output);
  onEnd_({ended.mapped().name, WIFEXITED(status) ? WEXITSTATUS(status) : -1,
          WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM, output});
  // The file is gone after this, so `onEnd_` must read it before it returns.
  std::fclose(output);
}
