/*
 * Looks up the player's own kingdom by the map source id of the lord, and reads its name and
 * palace model from that record.
 */
#include "app/state/world/KWKingdomCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomCtrl.h"

PLAYER_MODULE(KWKingdomCtrl);

namespace {

// An unknown kingdom gives an empty record, so neither getter has to handle a missing one.
Kingdom own() {
  return module<kingdomCtrl>()
      .isFoundKingdomID(module<lordInfoCtrl>().getMapSourceKid())
      .value_or(Kingdom());
}

}  // namespace

std::string KWKingdomCtrl::getKingdomName(bool isWithId) const {
  const std::string name = own().kname();
  return isWithId ? serviceFunctions::getKingdomFormatName(name,
                                                           module<lordInfoCtrl>().getMapSourceKid())
                  : name;
}

int KWKingdomCtrl::getKingdomCastaleModel() const { return own().palaceModel(); }
