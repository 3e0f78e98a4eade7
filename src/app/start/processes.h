// Pieces of work in processes of their own, several at a time: a crash or a hang ends only its own
// piece, and what it wrote says which.
#pragma once

#include <sys/types.h>

#include <cstdio>
#include <map>
#include <string>

#include "engine/base/fn.h"

// Ends this process at once, without the sanitizers' search for leaks: that takes a second, and the
// tour does it for every screen.
[[noreturn]] void endWithoutLeakCheck(int exitCode);

// From now on this process may work for so many seconds, then it ends as one that hangs; and when
// it doesn't work at all for that long. What a busy machine makes it wait doesn't count.
void limitWork(unsigned seconds);

class Processes {
 public:
  struct Ended {
    std::string name;
    int exitCode = -1;  // negative when it didn't come to its end
    bool hangs = false;
    std::FILE* output = nullptr;  // its stderr, from the beginning
  };
  // As many at a time as there are cores.
  explicit Processes(Fn<void(const Ended&)> onEnd);
  // Waits for a free place first. `mostSeconds` are of work, see `limitWork`.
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
