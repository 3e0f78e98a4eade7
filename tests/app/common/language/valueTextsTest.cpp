#include <gtest/gtest.h>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/rules/gameDefines.h"

TEST(ValueTexts, InTheLanguagesUnits) {
  i18n.setOriginalData({{"duration_days", "{num}d"},
                        {"duration_hours", "{num}h"},
                        {"duration_minutes", "{num}m"},
                        {"duration_seconds", "{num}s"}});
  struct {
    double seconds;
    const char* text;
  } cases[] = {{0, "0s"},    {-4, "0s"},       {59.9, "59s"},     {2700, "45m"},  {90, "1m 30s"},
               {3600, "1h"}, {5400, "1h 30m"}, {442800, "5d 3h"}, {432000, "5d"}, {432030, "5d"}};
  for (const auto& c : cases) EXPECT_EQ(durationText(c.seconds), c.text) << c.seconds;
  EXPECT_EQ(shortDurationText("15m"), "15m");
  i18n.setOriginalData({{"duration_minutes", "{num} minutes"}});
  EXPECT_EQ(shortDurationText("15m"), "15 minutes");
  EXPECT_EQ(shortDurationText("10K"), "10K");
  EXPECT_EQ(shortDurationText("m"), "m");
  i18n.reset();
}

// A change is shown as the old value, an arrow and the new value. If the two values were swapped, a
// lost bonus would look like a gained one.
TEST(ValueTexts, KeepTheirOrderInAnyDirection) {
  EXPECT_EQ(percentText(4.567, true), "+4.57%");
  EXPECT_EQ(percentText(-3, true), "-3%");
  EXPECT_EQ(changeText("+8%", "0"), "+8% → 0");
  GameLanguageCopy = "ar";
  EXPECT_EQ(percentText(8, true), "\u2066+8%\u2069");
  EXPECT_EQ(changeText("8%", "0"), "\u200F\u20668%\u2069 ← \u20660\u2069");
  EXPECT_TRUE(captionText("Ann").starts_with("\u200F")) << "else the colon stands before her name";
  GameLanguageCopy = "en";
}
