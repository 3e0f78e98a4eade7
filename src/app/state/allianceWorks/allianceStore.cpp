/*
 * Reads the shop's goods, the server's offer and the purchase limits straight from the saved
 * records.
 */
#include "app/state/allianceWorks/allianceStore.h"

#include "app/state/base/records.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(allianceStore);

List<StoreGood> allianceStore::getItemList() const { return records("allianceStore")["goods"]; }
Table allianceStore::getShopItemList() const { return records("allianceStore")["offers"].table(); }

// A good with no number under "limits" is unlimited; test isLimited before using count.
allianceStore::LimitLeft allianceStore::getLimitGoodLeftBuyCount(ItemId itemID) const {
  const Value left = records("allianceStore")["limits"].table().byId(itemID);
  return {left.isNumber(), left.num()};
}
