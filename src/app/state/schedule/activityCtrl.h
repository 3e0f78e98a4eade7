// The contest for the strongest lord, which is held in stages, and the contest for the strongest
// kingdom, which is held in rounds.
#pragma once

#include <optional>

#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class activityCtrl : public PlayerModule {
 public:
  // A gActivityState; 0 while no contest is planned.
  int activityState() const { return known("activityState").integer(); }
  int season() const { return known("season").integer(); }  // above 0 while a season runs
  int curStage() const { return known("curStage").integer(); }
  int totalStage() const { return known("totalStage").integer(); }
  int curActivityID() const { return known("curActivityID").integer(); }  // gActivityID
  // When the contest's state `activityState` ends; nothing while no contest is planned.
  std::optional<Countdown> queryQueue(int activityState) const;

  // ---- the kingdoms
  int state() const { return known("state").integer(); }  // gStrongKidState
  int round() const { return known("round").integer(); }
  // Whether the present contest is the one between kingdoms.
  bool getStrongKidState() const { return known("isOfKingdoms").isTrue(); }

 private:
  static Value known(Key field) { return records("strongestLord")[field]; }
};
