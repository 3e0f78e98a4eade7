#include "app/state/world/escortCtrl.h"

#include "app/constdef/world/escortDef.h"
#include "app/state/base/records.h"

PLAYER_MODULE(escortCtrl);

bool escortCtrl::isReachAssistLimit() const {
  return records("escort")["assists"].num() >= ESCORT_ASSIST_DAY_MAX;
}
