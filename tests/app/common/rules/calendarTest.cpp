/*
 * Checks time, random number and file name helpers against fixed inputs.
 */
#include <gtest/gtest.h>

#include "app/common/device/utilFiles.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/chance.h"

TEST(Calendar, ReadsTimesInUtcAndInTheDevicesZone) {
  CalendarDate first = VornDIgnoreTimeZoneToDate(0);
  EXPECT_TRUE(first.year == 1970 && first.month == 1 && first.day == 1 && first.hour == 0);
  // The epoch fell on a Thursday, so weekdays count from Sunday as 1.
  EXPECT_EQ(first.weekday, 5);
  SteppedClock clock(1700000123);
  setTimeZone("Asia/Tokyo");
  // The clock stands at 22:15:23 UTC, and Tokyo is nine hours ahead: 7 on the next day.
  EXPECT_EQ(VornDNowDate().hour, 7);
  EXPECT_EQ(VornDDateToTime(VornDTimeToDate(86400)), 86400);
  setTimeZone("");
}

TEST(Calendar, DrawsRandomNumbers) {
  EXPECT_EQ(VornDGetRandNum(3, 1, 1), (std::vector<double>{1, 1, 1}));
  for (double drawn : VornDGetRandNum(50, 10)) EXPECT_TRUE(drawn >= 0 && drawn < 10);
  std::vector<double> shifted = VornDGetRandNum(2, 5, 5, true);
  EXPECT_EQ(shifted[0], shifted[1]);
  EXPECT_TRUE(shifted[0] >= 5 && shifted[0] < 6);
}

TEST(FileNames, LoseTheirFoldersAndExtensions) {
  struct {
    const char *name, *stripped;
  } extensions[] = {
      {"a/b.tar.gz", "a/b.tar"}, {".png", ".png"}, {"a/b", "a/b"}, {"a.b c", "a.b c"}};
  // Just the last extension goes. A name that starts with its only dot keeps it, and so does one
  // with a space after the dot.
  for (auto& c : extensions) EXPECT_EQ(VornDStripExtension(c.name), c.stripped);
  struct {
    const char* path;
    bool isWindows;
    std::optional<std::string> name;
  } paths[] = {{"a/b/c.png", false, "c.png"},
               {"a/b/c", false, "c"},
               {"a/b/", false, {}},
               {"/c.png", false, {}},
               {"c.png", false, "c.png"},
               {"a\\c.png", true, "c.png"},
               {"a\\c", true, {}},
               {"a/c", true, "a/c"}};
  // On Windows just the backslash separates, so "a/c" stays whole, and a name without an extension
  // after a backslash gives nothing.
  for (auto& c : paths) EXPECT_EQ(VornDGetFileName(c.path, c.isWindows), c.name) << c.path;
}
