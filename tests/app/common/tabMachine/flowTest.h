// Runs a tab on a machine of its own, with a clock that the test steps.
#pragma once

#include <gtest/gtest.h>

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/base/error.h"
#include "engine/base/log.h"

// Gives a test a new machine for each run, a clock that it steps in frames of 1/60 second, and a
// log that the hooks fill and take() empties.
class FlowTest : public testing::Test {
 protected:
  ~FlowTest() override {
    machine = nullptr;
    freeRetired();
  }
  void run(const Tab& tab, const Args& args = {}) {
    machine = make<engineTabMachine>();
    machine->installTab(tab);
    machine->start(args);
  }
  static void frames(int count) {
    for (int i = 0; i < count; ++i) {
      Scheduler::main().step(1.0 / 60);
      freeRetired();
    }
  }
  // Adding 0.5 rounds to the nearest frame, where the cast alone would cut 65.999 down to 65: 1.1
  // seconds makes 66 frames.
  static void seconds(double time) { frames(int(time * 60 + 0.5)); }
  Ref<Context> root() const { return machine->getObject(); }
  auto say(std::string word) {
    return [this, word](Context&) { log += word + " "; };
  }
  std::string take() { return std::exchange(log, ""); }

  Ref<engineTabMachine> machine;
  std::string log;
  LogRecorder recorder;
};
