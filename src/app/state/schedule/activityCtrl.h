// The contest for the strongest lord, in stages, and that of the strongest kingdom which follows
// its seasons.
#pragma once

#include <optional>

#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"

class activityCtrl : public PlayerModule {
 public:
  // A gActivityState; 0 while no contest is planned.
  int activityState() const { return state_["activityState"].integer(); }
  int season() const { return state_["season"].integer(); }  // above 0 while a season runs
  int curStage() const { return state_["curStage"].integer(); }
  int totalStage() const { return state_["totalStage"].integer(); }
  int curActivityID() const { return state_["curActivityID"].integer(); }  // gActivityID
  // The end of that state; nothing while no contest is planned.
  std::optional<Countdown> queryQueue(int activityState) const;

  // ---- the kingdoms
  int state() const { return state_["state"].integer(); }  // gStrongKidState
  int round() const { return state_["round"].integer(); }
  // Whether the present contest is that of the kingdoms.
  bool getStrongKidState() const { return state_["isOfKingdoms"].isTrue(); }

 private:
  Table state_ = realm("strongestLord");
};
