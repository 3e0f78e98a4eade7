// How far the player has come with each achievement.
#pragma once

#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

struct Achievement : Record {
  RECORD(Achievement)
  FIELD(Value, id)
  FIELD(double, cur)
  FIELD(double, total)  // needed for the achievement
};

class achievementctrl : public PlayerModule {
 public:
  Table getAchievementData() const { return records("achievements")["list"].table(); }
};
