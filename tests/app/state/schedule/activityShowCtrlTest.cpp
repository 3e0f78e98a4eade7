#include <algorithm>

#include "app/constdef/activityDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/midnight.h"
#include "realmTest.h"

namespace {

using namespace gActivityTimeActivityID;
using namespace gActivityState;

class ActivityShowCtrlTest : public RealmTest {
 protected:
  activityShowCtrl& schedule() { return module<activityShowCtrl>(); }
  // Expects the current phase of every event to end at midnight. Only the wait for a conquest war
  // ends four hours earlier, because that war is fought in the last hours of its day.
  void expectWholeDays() {
    for (const Value& id : schedule().getActivityIDAry().values()) {
      double end = schedule().getTimeInfoByID(id)->getFinishTime();
      if (id == KINGDOM_BATTLE && !schedule().isActivityOpen(id)) end += 4 * 3600;
      EXPECT_EQ(end, nearestMidnight(end)) << id.text() << " at " << clock_.time();
    }
  }
};

TEST_F(ActivityShowCtrlTest, OpensWhatThePlayerCanEnter) {
  for (int id :
       {SALESROOM_ACTIVITY, ROSE_GARDEN, STUFF_WORKSHOP_ACTIVITY, BUMPER_TREVIFOUNTAIN, SKYDROPGIFT,
        GORGEOUS_CASTLE_ACTIVITY, ALLIANCE_MOBILIZATION_ACTIVITY, PYRAMIDACTIVITY}) {
    EXPECT_TRUE(schedule().isActivityOpen(id)) << id;
    EXPECT_GT(schedule().getTimeInfoByID(id)->getRemainTime(), 0) << id;
  }
  EXPECT_EQ(schedule().getStateByID(GROUP_BUY), CLOSE);
  EXPECT_FALSE(schedule().getTimeInfoByID(GROUP_BUY));
  EXPECT_FALSE(schedule().isShowGropupFundPage());
  EXPECT_EQ(askModule("activityShowCtrl", "getStateByID", {Value("9001058")}), OPEN);
}

TEST_F(ActivityShowCtrlTest, ActivitiesComeAndGoByThemselves) {
  listen("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH");
  const int openings = schedule().getOpenCountById(SALESROOM_ACTIVITY);
  auto next = [&] {
    tick(schedule().getTimeInfoByID(SALESROOM_ACTIVITY)->getRemainTime());
    return schedule().getStateByID(SALESROOM_ACTIVITY);
  };
  EXPECT_EQ(next(), CLOSE);
  Table changed = reply("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH")["activityID"].table();
  EXPECT_TRUE(std::ranges::count(changed.values(), Value(SALESROOM_ACTIVITY)));
  EXPECT_EQ(next(), PREPARE);
  EXPECT_EQ(schedule().getOpenCountById(SALESROOM_ACTIVITY), openings);
  EXPECT_EQ(next(), OPEN);
  EXPECT_EQ(schedule().getOpenCountById(SALESROOM_ACTIVITY), openings + 1);
  tick(86400 * 365);
  EXPECT_GT(schedule().getTimeInfoByID(SALESROOM_ACTIVITY)->getRemainTime(), 0);
  expectWholeDays();
}

TEST_F(ActivityShowCtrlTest, EventsGoByTheServersDaysWheneverTheGameWasBegun) {
  const double midnight = nearestMidnight(clock_.time());
  for (double hour : {0.2, 9.0, 17.5, 23.9}) {
    stopRealm();
    beginRealmAnew();
    clock_.setTime(midnight + hour * 3600);
    startRealm();
    tick(1);
    expectWholeDays();
  }
}

TEST_F(ActivityShowCtrlTest, WhatOnceClosedBetweenTwoMidnightsOpensAtOne) {
  schedule().setState(SALESROOM_ACTIVITY, CLOSE);
  const double closed = schedule().getTimeInfoByID(SALESROOM_ACTIVITY)->getFinishTime();
  ASSERT_NE(closed, nearestMidnight(closed));
  tick(closed - clock_.time());
  const double opens = schedule().getTimeInfoByID(SALESROOM_ACTIVITY)->getFinishTime();
  EXPECT_EQ(opens, nearestMidnight(closed + 86400));
  EXPECT_EQ(schedule().getStateByID(SALESROOM_ACTIVITY), PREPARE);
}

TEST_F(ActivityShowCtrlTest, CanBePutIntoAnyState) {
  listen("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH");
  schedule().setState(GROUP_BUY, PREPARE);
  EXPECT_EQ(reply("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH")["activityID"][1], GROUP_BUY);
  EXPECT_EQ(schedule().getStateByID(GROUP_BUY), PREPARE);
  EXPECT_EQ(schedule().getTimeInfoByID(GROUP_BUY)->getRemainTime(), 86400);

  const FeatureEntry<ActivityRewards> rewards({GROUP_BUY, [] { return 3; }});
  EXPECT_EQ(schedule().getReceiveStatusAndNum(GROUP_BUY).count, 3);
  EXPECT_FALSE(schedule().getReceiveStatusAndNum(ABC_CLUB).isThere);
}

}  // namespace
