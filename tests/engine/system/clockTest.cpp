/*
 * Checks that a SteppedClock replaces the device's time while it exists, and that times turn into
 * calendar dates and texts and back, in a set zone and in UTC.
 */
#include <gtest/gtest.h>

#include "engine/system/clock.h"

namespace {

// Holds a zone for one scope, so that it doesn't carry over into the next test.
struct ZoneForTest {
  explicit ZoneForTest(const char* name) { setTimeZone(name); }
  ~ZoneForTest() { setTimeZone(""); }
};

TEST(Clock, StandsStillUntilStepped) {
  double real = deviceTime();
  EXPECT_GT(real, 1.7e9);
  {
    SteppedClock clock(1000.25);
    clock.step(1.5);
    EXPECT_EQ(deviceTime(), 1001.75);
    // Whole seconds are cut off, not rounded: 1001.75 gives 1001.
    EXPECT_EQ(deviceSeconds(), 1001);
    EXPECT_EQ(steadyTime(), 1.5);
    clock.setTime(0);
    // Steady time adds up only the steps, so setting the clock back doesn't change it.
    EXPECT_EQ(steadyTime(), 1.5);
  }
  EXPECT_GE(deviceTime(), real);
}

TEST(Clock, ReadsTheCalendarInZoneAndInUtc) {
  // The rule is spelled out: five hours behind UTC, and four in summer, so 23:59:59 in June reads
  // 19:59:59.
  ZoneForTest zone("EST5EDT,M3.2.0,M11.1.0");
  double time = 1688169599;  // 2023-06-30 23:59:59 UTC
  EXPECT_EQ(formatTime("%Y-%m-%d %H:%M:%S", time), "2023-06-30 19:59:59");
  EXPECT_EQ(formatTime("!%Y-%m-%d %H:%M:%S", time + 0.9), "2023-06-30 23:59:59");
  EXPECT_EQ(formatTime("!%x", time + 1), "07/01/23");
  EXPECT_EQ(formatTime("!", time), "");
  EXPECT_EQ(formatTime(std::string(100, 'x') + "%d", time), std::string(100, 'x') + "30");
  CalendarDate utc = utcDate(0);
  // Weekdays count from Sunday as 1, so the Thursday on which 1970 began is 5.
  EXPECT_TRUE(utc.year == 1970 && utc.month == 1 && utc.day == 1 && utc.weekday == 5 &&
              utc.yearday == 1 && !utc.isSummerTime);
  CalendarDate local = deviceDate(time);
  EXPECT_TRUE(local.hour == 19 && local.isSummerTime);
  EXPECT_EQ(timeOfDate(local), time);
  local.sec += 1;  // 19:59:60 counts as 20:00:00
  EXPECT_EQ(timeOfDate(local), time + 1);
}

}  // namespace
