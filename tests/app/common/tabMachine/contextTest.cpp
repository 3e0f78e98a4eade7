/*
 * Drives flows of numbered steps and compares what they log with the expected order. run starts a
 * flow on machine, seconds and frames move time on, and take returns the log since it was last
 * asked. A called flow bears the name of a step, so its end starts the step with the next number,
 * and a flow with an event part stays alive without steps. Tests that set the global sdkHooks
 * restore or clear them, because the lambdas refer to local variables.
 */
#include <algorithm>

#include "app/common/device/sdkHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/tabMachine/tabData.h"
#include "app/common/tabMachine/tabDebugger.h"
#include "app/common/tabMachine/tabException.h"
#include "app/common/tabMachine/tabQueue.h"
#include "fakeNative.h"
#include "flowTest.h"

class ContextTest : public FlowTest {};

// The delay runs as s2 and so holds back s3 for 1 second: nothing is logged at 0.9, and at 1.1 the
// rest follows at once. s4 comes before s3_final, and final is last, when nothing is left to run.
TEST_F(ContextTest, StepsFollowEachOtherAndTheEndOfWhatTheyCall) {
  run({{"s1", [](Context& c) { c.call(g_t::delay(1), "s2"); }},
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

// ---- chains without end

namespace {

constexpr int kRounds = 2000;

// Counts the rounds of a loop, and how much of the call stack they use.
struct Rounds {
  // Returns false after the last round.
  bool next() {
    // The address of the current frame shows how deep the stack is. The distance between the
    // highest and the lowest one seen is what the rounds have used.
    const char* here = static_cast<const char*>(__builtin_frame_address(0));
    top = top ? std::max(top, here) : here;
    bottom = bottom ? std::min(bottom, here) : here;
    return ++count < most;
  }
  int most = kRounds;
  const char *top = nullptr, *bottom = nullptr;
  int count = 0;
};

const Tab kNothing{{"s1", [](Context&) {}}};

}  // namespace

class ChainsThatEndAtOnce : public FlowTest {
 protected:
  void expectFlat(int most, const std::vector<std::pair<const char*, Tab>>& cases) {
    for (const auto& [name, tab] : cases) {
      SCOPED_TRACE(name);
      // The flows refer to this one object, so it is reset before each run.
      rounds = {.most = most};
      run(tab);
      EXPECT_EQ(rounds.count, most);
      // 10000 bytes over 2000 rounds leave 5 for each, less than a call frame takes, so rounds
      // that nest would fail here.
      EXPECT_LT(rounds.top - rounds.bottom, 10000);
      EXPECT_FALSE(machine->isRunning());
      freeRetired();
    }
  }
  Rounds rounds;
  // Must stand before body, which uses it: members are initialised in the order they are declared.
  const Tab::Part count{[this](Context&) { rounds.next(); }};
  const Tab body{{"s1", count}};
};

// What the then calls ask for happens after the step has returned, so a round leaves no frame
// behind for the next. The flows go round through again until rounds.next returns false, except
// the sequence, which has one entry for each round.
TEST_F(ChainsThatEndAtOnce, NeverNest) {
  auto catchIt = [](Context&) { return true; };
  auto again = [&](Context& c) {
    if (rounds.next()) c.thenStart("s1");
  };
  expectFlat(kRounds,
             {
                 {"calls", {{"s1", [](Context& c) { c.thenCall(kNothing, "s2"); }}, {"s3", again}}},
                 {"catch labels",
                  {{"s1", [](Context& c) { c.thenCall(kNothing, "s2"); }},
                   {"s1_catch", catchIt},
                   {"s2_catch", catchIt},
                   {"s3", again},
                   {"s3_catch", catchIt}}},
                 {"errors that are caught",
                  {{"s1", [](Context&) { throw Error("expected"); }},
                   {"s1_catch", catchIt},
                   {"s2", again}}},
                 {"steps that are stopped",
                  {{"s1", [](Context& c) { c.thenStop("s1"); }},
                   {"s1_event", g_t::empty_event},
                   {"s2", again}}},
                 {"joins",
                  {{"s1",
                    [](Context& c) {
                      // Set up before t1 and u1 are called; k2 follows when both have ended.
                      c.join({"t1", "u1"}, "k1");
                      c.thenCall(kNothing, "t1");
                      c.thenCall(kNothing, "u1");
                    }},
                   {"k2", again}}},
                 {"proxies",
                  {{"s1",
                    [](Context& c) {
                      c.thenCall(c.tabProxy("t1"), "p1");
                      c.thenCall(kNothing, "t1");
                    }},
                   {"p2", again}}},
                 {"sequences", g_t::seqWithArray(g_t::Entries(kRounds, body))},
             });
}

TEST_F(ChainsThatEndAtOnce, StepsAndLoopsMayBeVeryMany) {
  constexpr int kMany = 100000;
  std::vector<Tab::Entry> steps;
  Table numbers;
  for (int i = 1; i <= kMany; ++i) {
    steps.push_back({"s" + std::to_string(i), count});
    numbers.push(i);
  }
  // In the two loops that ask, the question counts the rounds, not the body, and the 100000th
  // answer is false. The body of tabWhile thus runs 99999 times, that of tabDoWhile 100000 times.
  auto goesOn = [&] { return rounds.next(); };
  expectFlat(kMany, {
                        {"steps", TabData::ofEntries(std::move(steps))},
                        {"numbered loops", g_t::tabForIndex(1, kMany, body)},
                        {"loops that ask first", g_t::tabWhile(goesOn, kNothing)},
                        {"loops that ask afterwards", g_t::tabDoWhile(kNothing, goesOn)},
                        {"loops over a list", g_t::tabForIpairs(numbers, body)},
                        {"loops over a map", g_t::tabForPairs(numbers, body)},
                    });
}

// Steps that start or call others before they return are nested, but only up to a limit.
TEST_F(ContextTest, ChainsThatNestAreFlattenedInTime) {
  Rounds rounds{.most = 20000};
  run({{"s1", [](Context& c) { c.call(kNothing, "s2"); }}, {"s3", [&](Context& c) {
                                                              if (rounds.next()) c.start("s1");
                                                            }}});
  EXPECT_EQ(rounds.count, rounds.most);
  // 4 << 20 is 4 MiB, about 200 bytes for each of the 20000 rounds, so the nesting can't simply go
  // on to the end.
  EXPECT_LT(rounds.top - rounds.bottom, 4 << 20);
  EXPECT_FALSE(machine->isRunning());
}

// A flow that ends immediately has ended when the call returns, even in a long loop.
TEST_F(ContextTest, ALongLoopGetsTheOutputsOfWhatItCalls) {
  constexpr int kMost = 20000;
  int sum = 0;
  run({{"s1", [&](Context& c) {
          c.call({{"s1", [](Context& c) { c.output({1}); }}}, "one", {"n"});
          // Read right after the call, so the called flow must have delivered its output by then.
          sum += c.v["n"].integer();
          // Cleared so that a round without output can't count the 1 of the round before.
          c.v.set("n", {});
          if (c.v["round"].integer() == kMost) return;
          c.v.set("round", c.v["round"].integer() + 1);
          c.start("s1");
        }}});
  // An unset round reads as 0, and the rounds run from 0 to kMost, hence one more than kMost.
  EXPECT_EQ(sum, kMost + 1);
  EXPECT_FALSE(machine->isRunning());
}

// ---- finding, waiting, holding

TEST_F(ContextTest, ContextsAreFoundByTheirPath) {
  const Tab stays{{"event", g_t::empty_event}};
  run({{"s1", [=](Context& c) {
          // Two subs share the name a and just the second has a b, yet a.b must be found.
          c.call(stays, "a");
          c.call({{"s1", [=](Context& c) { c.call(stays, "b"); }}}, "a");
          c.setNickName("all");
        }}});
  // An empty result stands for not found. A dot may end a path, but not begin it or come twice. ^
  // is the parent, which root lacks, and it finds nothing after a name.
  const std::pair<const char*, const char*> cases[] = {
      {"", "root"}, {"a", "root.a"}, {"a.", "root.a"}, {"a.b", "root.a.b"}, {"^", ""},
      {"a.^", ""},  {".a", ""},      {"a..b", ""},     {"a.c", ""},         {"b", ""},
  };
  for (const auto& [path, expected] : cases) {
    Ref<Context> found = machine->getObject(path);
    EXPECT_EQ(found ? found->_getPath() : "", expected) << path;
  }
  Ref<Context> inner = machine->getObject("a.b");
  EXPECT_EQ(inner->getObject("^")->_getPath(), "root.a");
  EXPECT_EQ(inner->getObject("x.^"), nullptr);
  EXPECT_EQ(root()->getTreeMsg(), "\nroot[all]\n a\n a\n  b");
  machine->stop();
  EXPECT_EQ(machine->getObject("a"), nullptr);
}

// Four calls wait side by side under the letters a to d, and the end of each starts its own step
// 2. They are set up while other has neither x, y nor in.
TEST_F(ContextTest, FlowsWaitForOthersThatNeedNotRunYet) {
  Ref<Context> other;
  auto quick = [&](int value) { return Tab{{"s1", [=](Context& c) { c.output({value}); }}}; };
  run({{"s1",
        [&](Context& c) {
          c.call({{"event", g_t::empty_event}}, "other");
          other = c.getSub("other");
          c.call(other->tabWaitStart("x"), "a1");
          c.call(other->tabWait({"x", "y"}, "both"), "b1", {"isDone"});
          c.call(other->tabProxy("y"), "c1", {"y"});
          c.call(c.tabProxyByPath("other.in.deep", true), "d1");
        }},
       {"a2", say("begun")},
       {"b2", [&](Context& c) { log += c.v["isDone"] == true ? "both " : "? "; }},
       {"c2", [&](Context& c) { log += "y=" + c.v["y"].text() + " "; }},
       {"d2", say("deep")}});
  EXPECT_EQ(take(), "");
  other->call(quick(1), "x");
  EXPECT_EQ(take(), "begun ");
  other->call(quick(2), "y");
  EXPECT_EQ(take(), "both y=2 ");
  // This waits for z, which does not come, so in stays alive to hold deep.
  other->call(other->tabWaitStart("z", true), "in");
  // The first a1 has ended, so its name is free again, and the end of the new one starts a2 once
  // more.
  root()->call({{"s1", [](Context&) {}}}, "a1");
  EXPECT_EQ(take(), "begun ");
  Ref<Context> in = other->getSub("in");
  in->call({{"event", g_t::empty_event}}, "deep");
  EXPECT_EQ(root()->getSub("d1")->invoke("getHost").object(), in->getSub("deep").get());
  root()->stop("d1");  // this also stops the host
  EXPECT_EQ(take(), "deep ");
  EXPECT_FALSE(in->hasSub("deep"));
}

TEST_F(ContextTest, WhatAHostSaysAfterItsEndReachesNobody) {
  run({{"s1",
        [](Context& c) {
          c.call({{"event", g_t::empty_event}}, "host");
          c.call(c.tabProxy("host"), "s2", {"r"});
        }},
       {"event", say("heard")}});
  // The reference keeps the context usable after its stop, so that it can still try to speak.
  Ref<Context> host = root()->getSub("host");
  host->stop();
  frames(1);
  host->output({1});
  host->upwardNotify("late");
  EXPECT_TRUE(root()->v["r"].isNothing());
  EXPECT_EQ(take(), "");
}

TEST_F(ContextTest, HeldStepsAndCallsGoOnWithMoreValues) {
  auto sum = [this](std::string name) {
    return [this, name](Context&, const Args& args) {
      log += name;
      for (const Value& a : args) log += a.text();
      log += " ";
    };
  };
  run({{"s1",
        [&](Context& c) {
          // A name can be suspended before anything runs under it; what starts there later is
          // held.
          c.suspend("s2");
          c.suspend("t1");
          c.suspend("j");
          // The step needs two values and the call gives one: 3 is kept, and resume adds 4 behind
          // it, which makes 7.
          c.call({{"s1", [](Context& c, const Args& a) { c.output({a[0].num() + a[1].num()}); }}},
                 "t1", {"r"}, {3});
          c.join({"x"}, "j");
          c.start("s2", {1, 2});
          c.call(c.tabSuspend("s2"), "w1", {"wasHeld"});
          // Nothing holds s3, so n1 ends at once with false, while w1 waits until s2 is resumed.
          c.call(c.tabSuspend("s3"), "n1", {"isHeld"});
        }},
       {"s2", sum("s2:")},
       {"s3", sum("s3:")},
       {"t2", [&](Context& c) { log += "r=" + c.v["r"].text() + " "; }},
       {"w2", [&](Context& c) { log += c.v["wasHeld"] == true ? "went on " : "? "; }},
       {"n2", [&](Context& c) { log += c.v["isHeld"] == false ? "not held " : "? "; }}});
  EXPECT_EQ(take(), "not held ");
  root()->resume("t1", {4});
  EXPECT_EQ(take(), "r=7 ");
  root()->resume("s2", {7});  // held twice: when s1 started it, and as the successor of s1
  // The first s2 has 1 and 2 from start plus 7 from resume, the second just the 7. s3 gets no
  // values either time.
  EXPECT_EQ(take(), "s2:127 s3: went on s2:7 s3: ");
  EXPECT_FALSE(root()->hasSub("j"));
  root()->breakAtNextSub();
  // Held although s2 is no longer suspended by name, because of breakAtNextSub.
  root()->start("s2");
  root()->resumeSuspends(false);  // resumes only the first sub held back, the join
  EXPECT_TRUE(root()->hasSub("j"));
  EXPECT_EQ(take(), "");
  root()->runNormally();
  EXPECT_EQ(take(), "s2: s3: ");
  // Nothing runs as x, so the join would wait on. It is the last thing that keeps the flow alive.
  root()->stop("j");
  EXPECT_FALSE(machine->isRunning());
}

// ---- private clocks

TEST_F(ContextTest, APrivateClockPausesAndRunsAtItsOwnSpeed) {
  run({{"s1", [](Context& c) { c.call(g_t::delay(3), "s2"); }}, {"s3", say("end")}});
  seconds(2);
  FlowScheduler& old = root()->getScheduler();
  old.pause();  // the shared clock can't be paused
  EXPECT_FALSE(old.isPaused());
  root()->call(g_t::schedulerCtrl(root()), "clock");
  // Fetched again, since root now has another scheduler than old.
  FlowScheduler& own = root()->getScheduler();
  EXPECT_FALSE(own.isUsingDirectorScheduler());
  EXPECT_EQ(own.getTimeScale(), std::nullopt);
  own.setTimeScale(2);
  // 1.4 seconds at double speed make 2.8 of the 3 needed; after the pause, 0.2 more bring it to
  // 3.2.
  seconds(1.4);  // the wait has started again, at twice the speed
  EXPECT_EQ(take(), "");
  own.pause();
  seconds(5);
  EXPECT_EQ(take(), "");
  own.resume();
  seconds(0.2);
  EXPECT_EQ(take(), "end ");
  root()->call(g_t::delay(1), "s2");
  // With clock gone the shared clock is back, and the new wait of 1 second runs at normal speed:
  // not over after 0.9, over after 1.1.
  root()->stop("clock");
  EXPECT_TRUE(root()->getScheduler().isUsingDirectorScheduler());
  seconds(0.9);
  EXPECT_EQ(take(), "");
  seconds(0.2);
  EXPECT_EQ(take(), "end ");
}

// Time before the start does not count, and the second start must not add another clock, which
// would log tick twice. In the 1.1 seconds after the start one tick is due, and after the stop
// none.
TEST_F(ContextTest, AMachineThatGetsItsClockBeforeItStartsTicksOnce) {
  machine = make<engineTabMachine>();
  machine->installTab({{"tick", say("tick")}});
  machine->setScheduler(machine->createSystemScheduler());
  seconds(1.5);
  machine->start();
  machine->start();
  seconds(1.1);
  machine->stop();
  seconds(2);
  EXPECT_EQ(take(), "tick ");
}

// ---- reports

TEST_F(ContextTest, AnErrorGoesOnUpwardsFromAFlowThatItsCatchHookHasEnded) {
  FakeNative native("android");
  std::string report;
  sdkHooks().reportError = [&](const std::string&, const std::string& r) { report = r; };
  const Tab givesUp{{"s1", g_t::empty_fun},
                    {"s1_tick", [](Context&) { throw Error("broken"); }},
                    {"catch", [](Context& c) { c.stop(); }}};
  run({{"s1", [=](Context& c) { c.call(givesUp, "s2"); }},
       {"s3", say("s3")},
       {"catch", say("catch")},
       {"event", g_t::empty_event}});
  seconds(1.1);
  sdkHooks().reportError = nullptr;
  EXPECT_EQ(take(), "s3 catch ");
  EXPECT_NE(report.find("s2:self,notify_stop\n        root:self,s3\n"), report.npos) << report;
}

TEST_F(ContextTest, AnErrorThatNobodyTakesIsReportedOnce) {
  FakeNative native("android");
  // A copy to put back before the checks, since the hooks set below refer to locals of this test.
  const SdkHooks before = sdkHooks();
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
  sdkHooks() = before;
  EXPECT_EQ(count, 1);
  EXPECT_EQ(message, "broken");
  std::string head =
      "==== errorMsg ====\nbroken\n\n==== reportVals ====\n\nreport\n\n==== tabStacks ====\n{\n"
      "    [1] = {\n        s2:self,s1\n        root:s2,call\n    }\n}\n\n"
      "==== scriptStackTrace ====\n";
  EXPECT_EQ(report.substr(0, head.size()), head);
  // root appears without the nickname last, which s3 would have set, so the error has kept s3 from
  // running. s2 still stands in the tree.
  EXPECT_NE(report.find("\n\n==== tabTreeInfo ====\n\nroot\n report\n s2"), report.npos);
  ASSERT_EQ(native.alerts.size(), 1u);
  EXPECT_EQ(native.alerts[0], "出错了,测试使用,请截图: " + report);
  native.answerAlert(1);
  // Answering the alert with 1 hands the report, without the sentence before it, to a native call.
  EXPECT_EQ(native.calls.back().arguments[1], report);
  EXPECT_EQ(engineTabMachine::prettyStr({}), "{\n}");
}

TEST_F(ContextTest, TheDebuggerWritesALineForEachEvent) {
  struct Lines : tabDebugger {
    void write(const std::string& line) override { text += line + "\n"; }
    std::string text;
  };
  auto lines = make<Lines>();
  machine = make<engineTabMachine>();
  machine->setDebugger(lines);
  machine->installTab({{"s1", [](Context& c) {
                          // From here on the path of root shows the nickname in brackets; the line
                          // for the start of s1 was written before and has none.
                          c.setNickName("all");
                          c.call(tabOf<tabQueue>(), "queue");
                          c.throw_("x");
                          c.abort("queue");
                        }}});
  machine->start();
  EXPECT_EQ(lines->text,
            "start machine\nstart \troot.s1\ncall \troot[all].queue\n"
            "start \troot[all].queue(tabQueue).s1\nthrow exception \troot[all]\n"
            "stop \troot[all].__abortqueue(tabQueue)\nstop \troot[all]\n");
}

// The callback runs after s1 has returned, yet the report shows the stack of s1, where registerMsg
// was called.
TEST_F(ContextTest, ACallbackThatFailsIsReportedWhereItSubscribed) {
  FakeNative native("android");
  std::string report;
  sdkHooks().reportError = [&](const std::string&, const std::string& r) { report = r; };
  run({{"s1",
        [](Context& c) {
          c.registerMsg("MESSAGE_GUIDE_CHECK_MODULE",
                        [](Context&, const Table&) { throw Error("broken"); });
        }},
       {"event", g_t::empty_event}});
  machine->notify("anything");
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE");
  sdkHooks().reportError = nullptr;
  EXPECT_NE(report.find("\n        root:self,s1\n"), report.npos);
  machine->stop();
  report = "";
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE");
  EXPECT_EQ(report, "");
}
