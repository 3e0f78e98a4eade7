// A crash is reported with its screen, and the other screens of the same process are still visited.
#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

#include "tour/visits.h"

TEST(VisitsTest, ACrashEndsOnlyItsOwnVisit) {
  // Enough for two screens in each process.
  const std::size_t count = 8 * std::max(1u, std::thread::hardware_concurrency());
  std::vector<std::string> screens(count, "quiet");
  screens[0] = "crashing";
  screens[3] = "flawed";
  TourFindings findings;
  Visits visits(findings);
  testing::internal::CaptureStdout();
  visits.start(screens, 60, false, [](const std::string& screen) {
    if (screen == "crashing") std::abort();
    return screen == "quiet";
  });
  visits.finish();
  EXPECT_EQ(testing::internal::GetCapturedStdout(), "crashing did what stands above\n");
  EXPECT_EQ(visits.passed, int(count) - 2);
  EXPECT_EQ(visits.failed, 2);
}
