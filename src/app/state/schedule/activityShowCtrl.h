// The schedule of all timed activities: which are open, which come, and when that changes. Ids are
// those of gActivityTimeActivityID and of the activity centre.
#pragma once

#include <optional>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"

// How many rewards of an activity wait for the player; its own controller adds that.
//
//   const FeatureEntry<ActivityRewards> rewards({gActivityTimeActivityID::ARENA_ACTIVITY, &count});
struct ActivityRewards {
  int activityId;
  int (*count)();
};

class activityShowCtrl : public PlayerModule {
 public:
  activityShowCtrl();

  // A gActivityState. What isn't scheduled is closed.
  int getStateByID(ActivityId id) const;
  bool isActivityOpen(ActivityId id) const;
  // The end of that state; nothing for what isn't scheduled.
  std::optional<Countdown> getTimeInfoByID(ActivityId id) const;
  Table getActivityIDAry() const;  // all that are scheduled
  Table getActivityOrder() const;  // {beginorde, prepareorder} by id
  // How often it has opened, the present time included.
  int getOpenCountById(ActivityId id) const;
  // What the activity tells of itself, such as {curState}; empty for most.
  Table getParamByID(ActivityId id) const;
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum(ActivityId id) const;

  // The growth fund stays listed for those who have bought it, without a time.
  bool isShowGropupFundPage() const;
  bool isShowGropupFundTime() const;
  bool isSurprisedDropOpenOrPrepare() const;
  // How many attacks on a boss of that kind, and how many kills, are rewarded.
  double getBossMaxAttackNum(ObjId objId) const;
  double getBossMaxKillNum(ObjId objId) const;

  // Puts an activity into a gActivityState, for as long as the configuration has it last. Sends
  // MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH {activityID: its id in a list}.
  void setState(int id, int state);
  // Goes on to the states that have begun by then: every activity comes again and again.
  void follow(double now);

 private:
  Table entry(ActivityId id) const { return activities_.byId(id).table(); }
  void begin(ActivityId id, int state, double end);

  Table activities_;  // {state, finishTime, openCount, param} by id
};
