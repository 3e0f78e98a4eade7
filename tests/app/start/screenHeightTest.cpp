#include <gtest/gtest.h>

#include "app/start/screenHeight.h"

TEST(ScreenHeightTest, FollowsThePhone) {
  const struct {
    int width, height;
    double points;
  } phones[] = {{640, 1136, 1136},  {1080, 2280, 1351}, {2280, 1080, 1351},
                {1080, 2400, 1386}, {1536, 2048, 853},  {0, 0, 853}};
  for (const auto& phone : phones)
    EXPECT_EQ(heightOfPhone(phone.width, phone.height), phone.points)
        << phone.width << " x " << phone.height;
}
