#include "flowTest.h"

class ContextTest : public FlowTest {};

TEST_F(ContextTest, StepsFollowEachOtherAndTheEndOfWhatTheyCall) {
  run({{"s1", [](Context& c) { c.call(g_t::delay, "s2", {}, {1}); }},
       {"s3", say("s3")},
       {"s3_final", say("s3_final")},
       {"s4", say("s4")},
       {"final", say("final")}});
  seconds(0.9);
  EXPECT_EQ(take(), "");
  EXPECT_TRUE(machine->isRunning());
  seconds(0.2);
  EXPECT_EQ(take(), "s3 s4 s3_final final ");
  EXPECT_FALSE(machine->isRunning());
}

TEST_F(ContextTest, ChainsThatEndAtOnceNeverNest) {
  std::vector<Tab::Entry> steps;
  int count = 0;
  run({{"s1",
        [&](Context& c) {
          if (++count < 100000) c.thenCall({{"s1", [](Context&) {}}}, "s2");
        }},
       {"s3", [](Context& c) { c.thenStart("s1"); }}});
  EXPECT_EQ(count, 100000);
  EXPECT_FALSE(machine->isRunning());
}
