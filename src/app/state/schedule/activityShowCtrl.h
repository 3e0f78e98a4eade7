// The schedule of all timed activities: which are open, which come next, and when that changes. Ids
// are those of gActivityTimeActivityID and of the activity centre.
#pragma once

#include <optional>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"

// The number of rewards of an activity that wait for the player. The activity's own controller
// registers it.
//
//   const FeatureEntry<ActivityRewards> rewards({gActivityTimeActivityID::ARENA_ACTIVITY, &count});
struct ActivityRewards {
  int activityId;
  int (*count)();
};

class activityShowCtrl : public PlayerModule {
 public:
  activityShowCtrl();

  // A gActivityState. An activity that isn't scheduled is closed.
  int getStateByID(ActivityId id) const;
  bool isActivityOpen(ActivityId id) const;
  // The end of the activity's present state; nothing for an activity that isn't scheduled.
  std::optional<Countdown> getTimeInfoByID(ActivityId id) const;
  Table getActivityIDAry() const;  // ids of all scheduled activities
  Table getActivityOrder() const;  // {beginorde, prepareorder} by id
  // How often the activity has opened, counting the present opening.
  int getOpenCountById(ActivityId id) const;
  // Data that only this activity has, such as {curState}; empty for most.
  Table getParamByID(ActivityId id) const;
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum(ActivityId id) const;

  // Whether the growth fund is listed: while it is on sale and, for players who have bought it,
  // always.
  bool isShowGropupFundPage() const;
  bool isShowGropupFundTime() const;
  bool isSurprisedDropOpenOrPrepare() const;
  // How many attacks on a boss of that kind, and how many kills, are rewarded.
  double getBossMaxAttackNum(ObjId objId) const;
  double getBossMaxKillNum(ObjId objId) const;

  // Puts an activity into a gActivityState for the time that the configuration gives. Sends
  // MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH {activityID = [id]}.
  void setState(int id, int state);
  // Moves every activity on to its state at server time `now`. The states repeat for ever.
  void follow(double now);

 private:
  Table entry(ActivityId id) const { return activities_.byId(id).table(); }
  void begin(ActivityId id, int state, double end);

  Table activities_;  // {state, finishTime, openCount, param} by id
};
