#include "app/state/shop/premiumStoreCtrl.h"

PLAYER_MODULE(premiumStoreCtrl);

premiumStoreCtrl::premiumStoreCtrl() : store_(realm("premiumStore")) {}

double premiumStoreCtrl::getDollor() const { return store_["dollars"].num(); }
bool premiumStoreCtrl::getShowEnter() const { return store_["isOpen"].isTrue(); }
