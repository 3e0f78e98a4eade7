// The island: levels with battles against the game's own armies, which unlock one after another.
#pragma once

#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class islandCtrl : public PlayerModule {
 public:
  bool isLevelLocked(int level) const { return level - 1 > records("island")["passed"].num(); }
};
