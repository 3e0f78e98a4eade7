#include "app/state/allianceWorks/allianceStore.h"

#include "app/state/base/arrivedGoods.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(allianceStore);

List<StoreGood> allianceStore::getItemList() const { return records("allianceStore")["goods"]; }
Table allianceStore::getShopItemList() const { return records("allianceStore")["offers"].table(); }

allianceStore::LimitLeft allianceStore::getLimitGoodLeftBuyCount(ItemId itemID) const {
  const Value left = records("allianceStore")["limits"].table().byId(itemID);
  return {left.isNumber(), left.num()};
}

// ---- requests

Request allianceStore::reqAllianceStoreData() { return ask("allianceStore.reqAllianceStoreData"); }
Request allianceStore::reqAllianceStoreBuy(int itemID, double count) {
  return showArrived(tellLoss(ask("allianceStore.reqAllianceStoreBuy", {itemID, count}),
                              "MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS"),
                     [itemID] { return playerGoods::count(itemID); });
}
Request allianceStore::reqAllianceItemShopBuy(int itemID, double count) {
  return tellLoss(ask("allianceStore.reqAllianceItemShopBuy", {itemID, count}),
                  "MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS");
}
Request allianceStore::reqStoreRecord(int recordType) {
  return ask("allianceStore.reqStoreRecord", {recordType});
}
