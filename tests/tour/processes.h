// Runs pieces of work in processes of their own, several at a time. A crash or a hang ends only its
// own piece, and the output shows which one it was.
#pragma once

#include <sys/types.h>

#include <cstdio>
#include <map>
#include <string>

#include "engine/base/fn.h"

// Ends this process immediately, without the sanitizers' search for leaks. That takes a second,
// which the tour would spend on every screen.
[[noreturn]] void endWithoutLeakCheck(int exitCode);

// Limits the CPU time that this process may use from now on. A process that exceeds the limit, or
// does nothing at all for that long, is ended as hanging. Waiting for a busy machine doesn't count.
void limitWork(unsigned seconds);

class Processes {
 public:
  struct Ended {
    std::string name;
    int exitCode = -1;  // negative if the process didn't end by itself
    bool hangs = false;
    std::FILE* output = nullptr;  // its stderr, from the beginning
  };
  // Runs as many processes at a time as there are cores.
  explicit Processes(Fn<void(const Ended&)> onEnd);
  // Waits first if as many processes run as there are cores. `mostSeconds` is CPU time, see
  // `limitWork`.
  void start(const std::string& name, unsigned mostSeconds, const Fn<int()>& work);
  void finish();

 private:
  struct Running {
    std::string name;
    std::FILE* output;
  };
  void finishOne();

  Fn<void(const Ended&)> onEnd_;
  std::map<pid_t, Running> running_;
};
