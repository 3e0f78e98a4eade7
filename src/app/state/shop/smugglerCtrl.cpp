/*
 * Answers questions about the travelling merchant from the "merchant" records. They are fetched
 * again on each call, so the getters follow the records as they change and this class has no copy
 * to keep up to date.
 */
#include "app/state/shop/smugglerCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(smugglerCtrl);

static Table state() { return records("merchant"); }

bool smugglerCtrl::isBuyCurItem(ShopItemId shopItemID) const {
  return state()["bought"].table().byId(shopItemID).isTrue();
}

bool smugglerCtrl::isShenmiStoreOpen() const { return state()["isOpen"].isTrue(); }
double smugglerCtrl::getNextRefreshTime() const { return state()["nextTime"].num(); }
Table smugglerCtrl::getShopItemArray() const { return state()["goods"].table(); }
int smugglerCtrl::getFreeRefreshNum() const { return state()["free"].integer(); }
int smugglerCtrl::getPayRefreshNum() const { return state()["paid"].integer(); }
