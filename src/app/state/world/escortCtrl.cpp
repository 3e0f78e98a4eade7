#include "app/state/world/escortCtrl.h"

#include "app/constdef/world/escortDef.h"

PLAYER_MODULE(escortCtrl);

bool escortCtrl::isReachAssistLimit() const {
  return state_["assists"].num() >= ESCORT_ASSIST_DAY_MAX;
}

void escortCtrl::addAssist() { state_.set("assists", state_["assists"].num() + 1); }
