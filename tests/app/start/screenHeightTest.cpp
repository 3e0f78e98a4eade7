#include <gtest/gtest.h>

#include "app/start/screenHeight.h"
#include "clientTest.h"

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

TEST_F(ClientTest, NothingStandsUnderAnIPhonesNotch) {
  const FakeNative phone("ios");
  for (auto [height, usable] : {std::pair{1136, 1136}, {1386, 1229}}) {
    begin({.height = double(height)});
    const Display& display = Stage::get().display();
    EXPECT_EQ(display.height, usable);
    EXPECT_EQ(display.fullHeight(), height);
  }
}

TEST_F(ClientTest, WhatIsSeenOfTheCityBesideAScreenUnderANotchIsNotTapped) {
  const FakeNative phone("ios");
  begin({.height = 1386});
  const Display& display = Stage::get().display();
  Node& city = *Stage::get().scene()->add(make<Node>("city"), -1);
  city.setSize(display.width, display.fullHeight());
  city.setY(-display.insetBottom);
  int taps = 0;
  city.onTouch([&](const Touch&) { ++taps; });
  for (const char* screen : {"collegeView", "optionalPropsView"}) {
    open(screen);
    for (const double y : {-display.insetBottom / 2, display.height + display.insetTop / 2})
      tapAt({display.width / 2, y});
    EXPECT_EQ(taps, 0) << screen;
  }
}
