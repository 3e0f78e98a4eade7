/*
 * Checks timers that belong to a view, delayed calls merged under a key, a wrapper that puts fixed
 * arguments before those of a call, and labels that count down. Each timed test starts something,
 * moves time on with `step` and then looks at what the callbacks have written into local
 * variables. The length of each step therefore decides which callbacks are due at a check.
 */
#include "app/common/messages/gameTimerManager.h"
#include "app/common/services/gameFlow.h"
#include "app/common/widgets/screenTimers.h"
#include "clientTest.h"
#include "engine/text/text.h"

using ScreenTimersTest = ClientTest;

TEST_F(ScreenTimersTest, RunAtTheirPaceUntilTheirOwnerLeaves) {
  Handle<View> owner = createView("basePanel", make<Node>());
  int seconds = 0, frames = 0, fast = 0, late = 0;
  VorndCreateTimer(owner.get(), [&](double) { ++seconds; });
  VorndCreateTimer(
      owner.get(), [&](double) { ++frames; }, true);
  VornDCreateTimerEx(
      owner.get(), [&](double) { ++fast; }, 0.05);
  VornDCreateDelayTimer(
      owner.get(), [&] { ++late; }, 2);
  // Without an interval, or with a negative one, the result is 0 instead of a timer.
  EXPECT_EQ(VornDCreateTimerEx(owner.get(), [](double) {}), 0u);
  EXPECT_EQ(VornDCreateTimerEx(
                owner.get(), [](double) {}, -1),
            0u);
  step(1.01);
  EXPECT_EQ(seconds, 1);
  EXPECT_GE(frames, 60);
  // 1.01 s hold 20 intervals of 0.05 s; one more or less is allowed.
  EXPECT_NEAR(fast, 20, 1);
  // Only 1.01 s have passed, so the call delayed by 2 s is still pending and has to go together
  // with the running timers.
  VornDManagerRemoveTimerByTarget(owner.get());
  step(3);
  EXPECT_EQ(seconds, 1);
  EXPECT_EQ(late, 0);
}

TEST_F(ScreenTimersTest, CallsUnderOneKeyBecomeOne) {
  std::string calls;
  for (char name : {'a', 'b', 'c'}) {
    VornDDelayCallOnce(
        "last", [&, name] { calls += name; }, 0.3);
    VornDDelayCallOnce_new(
        "first", [&, name] { calls += char(name - 32); }, 0.35);
    // The calls come at 0, 0.1 and 0.2 s. "first" keeps its first call and runs it at 0.35 s,
    // which gives "A". "last" starts its wait again with each call and runs the newest at 0.2 +
    // 0.3 = 0.5 s, which gives "c".
    step(0.1);
  }
  EXPECT_EQ(calls, "");
  step(0.1);
  EXPECT_EQ(calls, "A");
  step(0.2);
  EXPECT_EQ(calls, "Ac");
  VornDDelayCallOnce("last", [&] { calls += "never"; });
  VornDManagerRemoveTimerByTarget("last");
  step(0.5);
  EXPECT_EQ(calls, "Ac");
}

TEST_F(ScreenTimersTest, AHandlerPutsItsObjectsInFront) {
  Function list = [](const Args& args) {
    std::string all;
    for (const Value& v : args) all += v.text();
    return Value(all);
  };
  EXPECT_EQ(timerHandler(list)({1, 2}), "12");
  EXPECT_EQ(timerHandler(list, "o")({1}), "o1");
  EXPECT_EQ(timerHandler(list, "o", "d")({1}), "od1");
  // With an empty first object the second is left out as well.
  EXPECT_EQ(timerHandler(list, {}, "d")({1}), "1");
}

TEST_F(ScreenTimersTest, ALabelCountsDownAndTellsItsEndOnce) {
  Ref<Text> label = make<Text>();
  panelLayer()->addChild(label);
  Handle<timerLabel> timer = VornDCreateTimerLabel(*label);
  EXPECT_EQ(VornDCreateTimerLabel(*label).get(), timer.get());
  int ends = 0;
  std::vector<double> left;
  timer->setTimeEndListener([&] { ++ends; });
  timer->setTimeUpdateListener([&](double seconds) { left.push_back(seconds); });
  timer->beginTime(65);
  EXPECT_EQ(label->text(), "00:01:05");
  step(2.01);
  EXPECT_EQ(label->text(), "00:01:03");
  timer->setTimeLast(
      [](const std::string& time, double s) { return "in " + time + (s ? "" : "!"); });
  timer->beginTime(2);
  step(5);
  EXPECT_EQ(label->text(), "in 00:00:00!");
  EXPECT_EQ(ends, 1);
  // Each start tells its full time at once, then every second follows down to 0. The three seconds
  // that `step(5)` runs past the end add nothing.
  EXPECT_EQ(left, (std::vector<double>{65, 64, 63, 2, 1, 0}));
  double source = 10;
  timer->beginTimeNode([&] { return source; });
  // The function is asked again while the timer runs, so the end comes at the next second and not
  // after 10.
  source = 0;  // no time is left
  step(1.01);
  EXPECT_EQ(ends, 2);
}

TEST_F(ScreenTimersTest, AnEndIsToldWhenNothingIsLeft) {
  Ref<Text> label = make<Text>();
  panelLayer()->addChild(label);
  Handle<timerLabel> timer = VornDCreateTimerLabel(*label);
  const double end = steadyTime() + 2.4;
  int ends = 0;
  // Starts the timer again if time is left, as some screens do.
  timer->setTimeEndListener([&, timer = timer.get()] {
    ++ends;
    if (steadyTime() < end) timer->beginTime(end - steadyTime());
  });
  timer->beginTime(2.4);
  // About 0.2 s are left, which the label already writes as zero. If the end were told now, the
  // handler would find time left, start the timer again and be called twice.
  step(2.2);
  EXPECT_EQ(label->text(), "00:00:00");
  EXPECT_EQ(ends, 0);
  step(0.3);
  EXPECT_EQ(ends, 1);
}
