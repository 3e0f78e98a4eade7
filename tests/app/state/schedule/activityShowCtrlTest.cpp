#include <algorithm>

#include "app/constdef/activityDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "realmTest.h"

namespace {

using namespace gActivityTimeActivityID;
using namespace gActivityState;

class ActivityShowCtrlTest : public RealmTest {
 protected:
  activityShowCtrl& schedule() { return module<activityShowCtrl>(); }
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
