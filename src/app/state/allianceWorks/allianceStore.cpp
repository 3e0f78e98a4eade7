#include "app/state/allianceWorks/allianceStore.h"

#include "app/state/base/records.h"

PLAYER_MODULE(allianceStore);

List<StoreGood> allianceStore::getItemList() const { return records("allianceStore")["goods"]; }
Table allianceStore::getShopItemList() const { return records("allianceStore")["offers"].table(); }

allianceStore::LimitLeft allianceStore::getLimitGoodLeftBuyCount(const Value& itemID) const {
  const Value left = records("allianceStore")["limits"].table().byId(itemID);
  return {left.isNumber(), left.num()};
}

// ---- requests

Request allianceStore::reqAllianceStoreData() { return ask("allianceStore.reqAllianceStoreData"); }
Request allianceStore::reqAllianceStoreBuy(int itemID, double count) {
  return ask("allianceStore.reqAllianceStoreBuy", {itemID, count});
}
Request allianceStore::reqAllianceItemShopBuy(int itemID, double count) {
  return ask("allianceStore.reqAllianceItemShopBuy", {itemID, count});
}
Request allianceStore::reqStoreRecord(int recordType) {
  return ask("allianceStore.reqStoreRecord", {recordType});
}
