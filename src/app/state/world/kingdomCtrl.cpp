#include "app/state/world/kingdomCtrl.h"

#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(kingdomCtrl);
MODULE_OPERATION(kingdomCtrl, getKingdomStage);

std::optional<Kingdom> kingdomCtrl::isFoundKingdomID(KingdomId kid) const {
  const Value kingdom = records("kingdoms").byId(kid);
  return kingdom.isTable() ? std::optional<Kingdom>(kingdom) : std::nullopt;
}

Table kingdomCtrl::getKingdomLocked(KingdomId kid) const {
  return records("kingdoms").byId(kid)["unlocks"].table();
}

int kingdomCtrl::getKingdomStage(KingdomId kid) const {
  return records("kingdoms").byId(kid)["stage"].integer();
}
