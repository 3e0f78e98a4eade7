#include "app/state/world/escortCtrl.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/world/escortDef.h"

PLAYER_MODULE(escortCtrl);

escortCtrl::escortCtrl() {
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH",
                  [this](const Table&) { state_.set("assists", 0); });
}

bool escortCtrl::isReachAssistLimit() const {
  return state_["assists"].num() >= ESCORT_ASSIST_DAY_MAX;
}

void escortCtrl::addAssist() { state_.set("assists", state_["assists"].num() + 1); }
