// How far the player has come on the island.
#pragma once

#include "app/state/base/playerModule.h"

class islandCtrl : public PlayerModule {
 public:
  islandCtrl() : island_(realm("island")) {}
  // The last level that the player has won.
  void setPassed(int level) { island_.set("passed", level); }
  bool isLevelLocked(int level) const { return level > island_["passed"].integer() + 1; }

 private:
  Table island_;
};
