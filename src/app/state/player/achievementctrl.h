// How far the player has come with each achievement.
#pragma once

#include "app/state/base/playerModule.h"

struct Achievement : Record {
  RECORD(Achievement)
  FIELD(Value, id)
  FIELD(double, cur)
  FIELD(double, total)  // how much the achievement takes
};

class achievementctrl : public PlayerModule {
 public:
  achievementctrl() : data_(realm("achievements")) {}
  Table getAchievementData() const { return data_["list"].table(); }

 private:
  Table data_;
};
