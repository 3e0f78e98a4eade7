#include <gtest/gtest.h>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/realmFile.h"
#include "engine/system/clock.h"

TEST(RealmFile, TellsTimesFromNow) {
  struct {
    const char* text;
    std::optional<double> seconds;
  } cases[] = {
      {"now", 0},           {"now+90s", 90}, {"now-3d", -259200}, {"now+1d2h30m", 95400},
      {"now+0.5h", 1800},   {"now+", {}},    {"now+5", {}},       {"now+5x", {}},
      {"now and then", {}}, {"nowhere", {}}, {"now+-5s", {}},     {"", {}},
  };
  for (auto c : cases) EXPECT_EQ(realmFile::offset(c.text), c.seconds) << c.text;
}

TEST(RealmFile, PlacesThemAtTheTimeOfLoading) {
  SteppedClock clock(1000000);
  Table queue = realmFile::read("queues")["buildQueues"][1].table();
  EXPECT_EQ(queue["finishTime"].num(), 1000000 + 7800);
  clock.step(50);
  EXPECT_EQ(realmFile::read("queues")["buildQueues"][1]["finishTime"].num(), 1000050 + 7800);
}

TEST(RealmFile, WhatComesDailyEndsWithTheServersDay) {
  SteppedClock clock(1700000000);
  const double now = serviceFunctions::systemTime();
  const double midnight = serviceFunctions::getTomorrowZeroHourUTC(now);
  EXPECT_EQ(
      realmFile::read("activities").byId(gACtivityCenterUIEnum::DAILY_LOGIN)["finishTime"].num(),
      midnight);
  EXPECT_EQ(realmFile::read("discountShop")["endTime"].num(), midnight);
}
