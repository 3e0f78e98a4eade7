#include "app/common/sdkHooks.h"
#include "app/common/tabMachine/tabException.h"
#include "fakeNative.h"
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

// ---- reports

TEST_F(ContextTest, AnErrorThatNobodyTakesIsReportedOnce) {
  FakeNative native("android");
  sdkHooks().showsErrors = [] { return true; };
  std::string message, report;
  int count = 0;
  sdkHooks().reportError = [&](const std::string& m, const std::string& r) {
    message = m;
    report = r;
    ++count;
  };
  run({{"s1",
        [](Context& c) {
          c.call({{"event", g_t::empty_event}}, "report");
          c.call({{"s1", [](Context&) { throw Error("broken"); }}}, "s2");
        }},
       {"s3", [](Context& c) { c.setNickName("last"); }}});
  sdkHooks().reportError = nullptr;
  sdkHooks().showsErrors = nullptr;
  EXPECT_EQ(count, 1);
  EXPECT_EQ(message, "broken");
  std::string head =
      "==== errorMsg ====\nbroken\n\n==== reportVals ====\n\nreport\n\n==== tabStacks ====\n{\n"
      "    [1] = {\n        s2:self,s1\n        root:s2,call\n    }\n}\n\n"
      "==== scriptStackTrace ====\n";
  EXPECT_EQ(report.substr(0, head.size()), head);
  EXPECT_NE(report.find("\n\n==== tabTreeInfo ====\n\nroot\n report\n s2"), report.npos);
  ASSERT_EQ(native.alerts.size(), 1u);
  EXPECT_EQ(native.alerts[0], "出错了,测试使用,请截图: " + report);
  native.answerAlert(1);
  EXPECT_EQ(native.calls.back().arguments[1], report);
  EXPECT_EQ(engineTabMachine::prettyStr({}), "{\n}");
}
