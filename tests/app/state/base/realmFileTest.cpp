#include <gtest/gtest.h>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/realmFile.h"
#include "engine/system/clock.h"

TEST(RealmFile, TellsTimesFromNowAndFromMidnight) {
  constexpr double kNow = 1700000000;
  const double midnight = serviceFunctions::getTomorrowZeroHourUTC(kNow);
  struct {
    const char* text;
    std::optional<double> time;
  } cases[] = {
      {"now", kNow},
      {"now+90s", kNow + 90},
      {"now-3d", kNow - 259200},
      {"now+1d2h30m", kNow + 95400},
      {"now+0.5h", kNow + 1800},
      {"midnight", midnight},
      {"midnight+1d20h", midnight + 158400},
      {"midnight-1d", midnight - 86400},
      {"now+", {}},
      {"now+5", {}},
      {"now+5x", {}},
      {"now and then", {}},
      {"nowhere", {}},
      {"now+-5s", {}},
      {"midnight sun", {}},
      {"", {}},
  };
  for (auto c : cases) EXPECT_EQ(realmFile::timeOf(c.text, kNow), c.time) << c.text;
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
