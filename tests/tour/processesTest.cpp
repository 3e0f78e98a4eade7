// A process that hangs is reported, but not one that is only held up by a busy machine.
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "tour/processes.h"

namespace {

void rest(int milliseconds) {
  std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

}  // namespace

TEST(ProcessesTest, OnlyWorkCountsAsAHang) {
  std::map<std::string, bool> hangs;
  Processes processes([&](const Processes::Ended& ended) { hangs[ended.name] = ended.hangs; });
  processes.start("works without end", 1, [] {
    // The volatile counter keeps the loop from being optimized away, and switching between 0 and 1
    // keeps it from overflowing. This piece runs into the limit on CPU time.
    for (volatile int i = 0;; i = 1 - i) {
    }
    return 0;
  });
  processes.start("waits without end", 1, []() -> int {
    // Sleeping uses almost no CPU time, so only the check for a process that does nothing can end
    // this one.
    for (;;) rest(10000);
  });
  processes.start("seldom gets its turn", 1, []() -> int {
    // The rests alone take 2.5 seconds, longer than the limit of 1, but each turn does enough work
    // to show that the process isn't stuck.
    for (int turn = 0; turn < 25; ++turn) {
      rest(100);
      for (volatile int i = 0; i < 1000000;) i = i + 1;
    }
    endWithoutLeakCheck(0);
  });
  // Without this, pieces could still be running and the map would lack their results.
  processes.finish();
  EXPECT_EQ(hangs, (std::map<std::string, bool>{{"works without end", true},
                                                {"waits without end", true},
                                                {"seldom gets its turn", false}}));
}
