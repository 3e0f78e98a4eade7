/*
 * Steps a `Scheduler` by hand and checks when its timers fire, in which order and with what
 * elapsed time. No real time passes, so the results depend on the steps alone.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/scheduler.h"

TEST(Scheduler, FiresInOrderOfTimeThenOfMaking) {
  Ref<Scheduler> s = make<Scheduler>();
  std::string log;
  s->after(0.2, [&] { log += 'c'; });
  s->after(0.1, [&] { log += 'a'; });
  s->after(0.1, [&] { log += 'b'; });
  s->after(0, [&] {
    log += '0';
    // Due at once, yet it waits for the next step, so a callback that keeps adding timers can't
    // trap a step in a loop.
    s->after(0, [&] { log += '1'; });
  });
  EXPECT_EQ(log, "");
  s->step(0.3);
  EXPECT_EQ(log, "0abc");
  s->step(0.01);
  EXPECT_EQ(log, "0abc1");
}

TEST(Scheduler, SixtyFramesMakeASecondWithoutDrift) {
  Ref<Scheduler> s = make<Scheduler>();
  int seconds = 0, frames = 0;
  // Sixty steps of 1/60 don't add up to exactly 1, hence the tolerance; the 3600 steps must still
  // give 60 calls.
  s->every(1, [&](double dt) {
    ++seconds;
    EXPECT_NEAR(dt, 1, 1e-6);
  });
  s->every(0, [&](double) { ++frames; });
  for (int i = 0; i < 60 * 60; ++i) s->step(1.0 / 60);
  EXPECT_EQ(seconds, 60);
  EXPECT_EQ(frames, 3600);
}

TEST(Scheduler, EveryFrameBringsItsOwnTimeHoweverLateItIs) {
  Ref<Scheduler> s = make<Scheduler>();
  s->step(12345.678);
  std::vector<double> frames;
  // A timer that is added by a callback first runs in the next frame.
  s->after(0, [&] { s->every(0, [&](double dt) { frames.push_back(dt); }); });
  for (int i = 0; i < 3; ++i) s->step(1.0 / 60);
  s->setTimeScale(2);
  // The doubled time scale turns 0.25 into the 0.5 expected below.
  s->step(0.25);
  EXPECT_EQ(frames, (std::vector<double>{1.0 / 60, 1.0 / 60, 0.5}));
}

TEST(Scheduler, TimersCancelThemselvesAndOthersWhileRunning) {
  Ref<Scheduler> s = make<Scheduler>();
  int first = 0, second = 0;
  // Declared ahead because the first callback reads both ids when it runs, after they have been
  // assigned.
  TimerId b = 0, a = 0;
  a = s->every(0, [&](double) {
    ++first;
    s->cancel(a);
    s->cancel(b);
  });
  b = s->every(0, [&](double) { ++second; });
  s->step(0.1);
  s->step(0.1);
  EXPECT_EQ(first, 1);
  EXPECT_EQ(second, 0);
  TimerId again = s->after(1, [] {});
  // Ids aren't reused at once, or cancelling the ended timer would stop the new one.
  EXPECT_NE(again, a);
  s->cancel(a);  // this timer has ended long ago
  EXPECT_TRUE(s->isRunning(again));
  s->clear();
  EXPECT_EQ(s->count(), 0);
}

TEST(Scheduler, GoesOnAfterAnError) {
  LogRecorder log;
  Ref<Scheduler> s = make<Scheduler>();
  bool ran = false;
  s->after(0, [] { throw Error("broken timer"); });
  s->after(0, [&] { ran = true; });
  s->step(0.1);
  EXPECT_TRUE(ran);
  EXPECT_TRUE(log.has("broken timer"));
}
