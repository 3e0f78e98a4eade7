// The troops that the resurgence tree brings back.
#pragma once

#include "app/state/revival/reviveCtrl.h"

class resurrectionCtrl : public reviveCtrl {
 public:
  resurrectionCtrl()
      : reviveCtrl("tree", 25, "MESSAGE_RESURGENCE_ARMY", "MESSAGE_RESURGENCE_TREE_STATE_CHANGE") {}
  // Declared again because MODULE_OPERATION needs a function of this class itself.
  int getResurrectionState() const { return reviveCtrl::getResurrectionState(); }
};
