#include "app/state/shop/premiumStoreCtrl.h"

PLAYER_MODULE(premiumStoreCtrl);

premiumStoreCtrl::premiumStoreCtrl() : store_(realm("premiumStore")) {}

double premiumStoreCtrl::getDollor() const { return store_["dollars"].num(); }
void premiumStoreCtrl::addDollars(double dollars) { store_.set("dollars", getDollor() + dollars); }
bool premiumStoreCtrl::getShowEnter() const { return store_["isOpen"].isTrue(); }
