// How far the player has come on the island.
#pragma once

#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class islandCtrl : public PlayerModule {
 public:
  // The last level that the player has won.
  void setPassed(int level) { records("island").set("passed", level); }
  bool isLevelLocked(int level) const { return level > records("island")["passed"].integer() + 1; }
};
