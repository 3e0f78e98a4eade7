/*
 * Reads the player's dollar total and the open flag from the "premiumStore" record at each call.
 */
#include "app/state/shop/premiumStoreCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(premiumStoreCtrl);

static Table store() { return records("premiumStore"); }

double premiumStoreCtrl::getDollor() const { return store()["dollars"].num(); }
bool premiumStoreCtrl::getShowEnter() const { return store()["isOpen"].isTrue(); }
