/*
 * Checks how seconds, points in time and large numbers are written, and how numbers are rounded.
 * Some of these texts come from the shared `i18n`, and dates also depend on the time zone and the
 * device's clock. Tests that need them set them first and put `i18n` back at the end, so that the
 * tests stay independent of each other.
 */
#include <gtest/gtest.h>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/strings/numberText.h"
#include "engine/base/log.h"
#include "engine/system/clock.h"

namespace {

// Negative times count as 0 and fractions of a second are cut. From 86400 seconds on, the days
// stand in front: 90061 is one day and 3661 seconds, "1d 01:01:01".
TEST(TimeText, SecondsAsAClock) {
  i18n.setOriginalData({{"duration_days", "{num}d"}});
  struct Case {
    double seconds;
    const char* text;
  } cases[] = {{59, "00:00:59"}, {3661, "01:01:01"}, {86400, "1d 00:00:00"},
               {-5, "00:00:00"}, {59.7, "00:00:59"}, {90061, "1d 01:01:01"}};
  for (auto& c : cases) EXPECT_EQ(VornDConvertSecondToString(c.seconds), c.text);
  // Without days the hours simply go on past 24: 360000 / 3600 = 100.
  EXPECT_EQ(VornDConvertSecondToStringNoDay(360000), "100:00:00");
  EXPECT_EQ(VornDConvertSecondToStringNoDay(90061), "25:01:01");
  ClockTexts clock = VornDConvertSecondToStringDayEx(90061);
  EXPECT_TRUE(clock.d == 1 && clock.h == "01" && clock.m == "01" && clock.s == "01");
  struct {
    double seconds;
    // The hours count the whole time and not the rest after the days, so two days give 48. Exactly
    // one day still has all its 86400 seconds here, while two days have 0 left.
    DayAndHours parts;
  } days[] = {{86400, {1, 86400, 24}}, {172800, {2, 0, 48}}, {3600, {0, 3600, 1}}};
  for (auto& c : days) {
    DayAndHours got = VornDConverSecondToDayAndHours(c.seconds);
    EXPECT_TRUE(got.days == c.parts.days && got.seconds == c.parts.seconds &&
                got.hours == c.parts.hours)
        << c.seconds;
  }
  i18n.reset();
}

TEST(TimeText, HowLongAgo) {
  EXPECT_EQ(VornDConverSecondToDate(59, true, true), "59s ago");
  // Seconds may also come as text.
  EXPECT_EQ(VornDConverSecondToDate("60", true), "1m");
  // Units are cut, not rounded: one second less than a day is still 23 hours. The last flag of the
  // next call asks for a decimal, 5400 / 3600 = 1.5.
  EXPECT_EQ(VornDConverSecondToDate(86399, true), "23h");
  EXPECT_EQ(VornDConverSecondToDate(5400, true, false, true), "1.5h");
  EXPECT_EQ(VornDConverSecondToDate(200000, true), "2d");

  i18n.setOriginalData({{"common_text_226", "{hour} hours"}, {"common_text_228", "{time} back"}});
  setTimeZone("UTC");
  // Holds the device's time, so `now` must be read after this line. The zone is fixed as well, or
  // the dates below would depend on the machine.
  SteppedClock clock(1700000000);  // 2023-11-14 22:13:20
  double hour = 3600, now = deviceTime();
  // The long form takes two steps: "{hour} hours" is filled first, and the result goes into
  // "{time} back".
  EXPECT_EQ(VornDConvertTimeToDate(now - 23 * hour, false, true), "23 hours back");
  EXPECT_EQ(VornDConvertTimeToDate(now - 47 * hour, true), "1d");
  // After 49 hours a date is shown instead. 400 days ago lies in another year, and there the year
  // is written too.
  EXPECT_EQ(VornDConvertTimeToDate(now - 49 * hour), "11-12");
  EXPECT_EQ(VornDConvertTimeToDate(now - 400 * 24 * hour), "2022-10-10");
  // A time in the future counts as just now.
  EXPECT_EQ(VornDConvertTimeToDate(now + 5, true), "0s");
  EXPECT_EQ(VornDConvertTimeToDateForAr(now), "2023-11-14 22:13:20");
  setTimeZone("");
  i18n.reset();
}

TEST(TimeText, NumbersWithAUnit) {
  // Numbers are rounded down unless `isCeil` is set, so 1050 gives "1.0K" and -1234 gives "-1.3K".
  // Exact thousands have no decimals, and 1500 with two decimals is "1.5K" without a zero at the
  // end. 1150 must give "1.15K" although 1.15 * 100 is slightly below 115 in floating point.
  struct Case {
    double number;
    const char* text;
    bool isCeil = false;
    int decimal = 1;
  } cases[] = {{1000, "1K"},
               {1050, "1.0K"},
               {1100, "1.1K"},
               {123456, "123.4K"},
               {999999999, "999.9M"},
               {1000000, "1M"},
               {1.25e9, "1.2B"},
               {99999, "100.0K", true},
               {1234, "1.23K", false, 2},
               {1230, "1.23K", false, 2},
               {1500, "1.5K", false, 2},
               {1150, "1.15K", false, 2},
               {-1234, "-1.3K"},
               {-3000, "-3K"},
               {1999, "2.0K", true}};
  for (auto& c : cases) {
    EXPECT_EQ(VornDConvertNumberWithUnit(c.number, c.isCeil, c.decimal), c.text) << c.number;
  }
  // Below 1000 the number comes back as a number and not as text, and an empty value stays empty.
  EXPECT_EQ(VornDConvertNumberWithUnit(999), 999);
  EXPECT_EQ(VornDConvertNumberWithUnit({}), Value());
}

TEST(TimeText, RoundsHalvesAwayFromZero) {
  EXPECT_EQ(VornDRounding(-1.2), -1);
  EXPECT_EQ(VornDRounding(2.5), 3);
  // 1.25 is exact in binary, so this is a true half and not one that a rounding error decides.
  EXPECT_EQ(VornDRounding(1.25, 1), 1.3);
  EXPECT_EQ(VornDRounding(-1.25, 1), -1.3);
  EXPECT_EQ(VornDRounding(1.23, 1), 1.2);
  LogRecorder log;
  // A text and a negative number of decimals come back unchanged. The two calls together log two
  // lines.
  EXPECT_EQ(VornDRounding("x"), "x");
  EXPECT_EQ(VornDRounding(1.5, -1), 1.5);
  EXPECT_EQ(log.lines().size(), 2u);
}

}  // namespace
