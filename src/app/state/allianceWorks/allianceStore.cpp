#include "app/state/allianceWorks/allianceStore.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(allianceStore);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceStore>().clear(); },
     .getOwned = [] { return module<allianceStore>().getOwned(); }});

allianceStore::LimitLeft allianceStore::getLimitGoodLeftBuyCount(const Value& itemID) const {
  const Value left = shop_["limits"].table().byId(itemID);
  return {left.isNumber(), left.num()};
}

void allianceStore::clear() {
  for (const char* list : {"goods", "storeLog", "shopLog"}) shop_.set(list, Table());
}

std::optional<StoreGood> allianceStore::find(const Value& itemID) const {
  for (const StoreGood& good : getItemList())
    if (good.itemID() == itemID.num()) return good;
  return {};
}

void allianceStore::returnExpired() {
  const double now = serviceFunctions::systemTime();
  Table goods = shop_["goods"].table();
  const auto alliance = module<allianceMgr>().getAlliance();
  const std::string name = alliance ? alliance->property().name() : "";
  for (int i = goods.size(); i >= 1; --i) {
    const StoreGood good = goods[i];
    if (!good.timeinfo() || (*good.timeinfo())["endtime"].num() > now) continue;
    const double count = good.itemCount().value_or(1);
    playerGoods::gain(gIDDef::ALLIANCE_SCORE,
                      allianceltCtrl::getPrice(good.itemID(), gIDDef::ALLIANCE_SCORE) * count);
    shop_["storeLog"].table().insert(1, Table{{"time", now},
                                              {"system", true},
                                              {"name", name},
                                              {"id", good.itemID()},
                                              {"count", count}});
    goods.remove(i);
  }
}

Request allianceStore::reqAllianceStoreData() {
  return putOff("allianceStore.reqAllianceStoreData", [this] {
    returnExpired();
    answer("MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS");
  });
}

Request allianceStore::reqAllianceStoreBuy(const Value& itemID, double count) {
  return putOff("allianceStore.reqAllianceStoreBuy", std::tie(itemID, count),
                [this](const Value& itemID, double count) {
                  auto good = find(itemID);
                  const double stock = good ? good->itemCount().value_or(1) : 0;
                  const LimitLeft limit = getLimitGoodLeftBuyCount(itemID);
                  if (count < 1 || count > stock || (limit.isLimited && count > limit.count))
                    return refuse(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                  const double price =
                      allianceltCtrl::getPrice(itemID, gIDDef::ALLIANCE_HONOR) * count;
                  if (!playerGoods::pay(gIDDef::ALLIANCE_HONOR, price))
                    return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
                  playerGoods::gain(itemID, count);
                  good->itemCount(stock - count);
                  if (stock == count) {
                    Table goods = shop_["goods"].table();
                    for (int i = 1; i <= goods.size(); ++i)
                      if (goods[i]["itemID"].num() == itemID.num()) goods.remove(i--);
                  }
                  if (limit.isLimited) shop_["limits"].table().setById(itemID, limit.count - count);
                  note("storeLog", itemID, count);
                  tellChange();
                });
}

Request allianceStore::reqAllianceItemShopBuy(const Value& itemID, double count) {
  return putOff("allianceStore.reqAllianceItemShopBuy", std::tie(itemID, count),
                [this](const Value& itemID, double count) {
                  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::INPUT_ITEMS))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  if (count < 1 || !getShopItemList().byId(itemID).isTable())
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  const double price =
                      allianceltCtrl::getPrice(itemID, gIDDef::ALLIANCE_SCORE) * count;
                  if (!playerGoods::pay(gIDDef::ALLIANCE_SCORE, price))
                    return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
                  if (auto good = find(itemID)) {
                    good->itemCount(good->itemCount().value_or(1) + count);
                  } else {
                    Table stocked{{"itemID", itemID.integer()}, {"itemCount", count}};
                    stocked.set("timeinfo", getShopItemList().byId(itemID)["timeinfo"]);
                    shop_["goods"].table().push(stocked);
                  }
                  note("shopLog", itemID, count);
                  tellChange();
                });
}

Request allianceStore::reqStoreRecord(int recordType) {
  return putOff("allianceStore.reqStoreRecord", std::tie(recordType), [this](int recordType) {
    const bool isStore = recordType == gAllianceStoreRecordType::STORE;
    answer("MESSAGE_ALLIACNE_SHOP_LOG_BACK", {{"log", shop_[isStore ? "storeLog" : "shopLog"]}});
  });
}

// The newest entry comes first.
void allianceStore::note(const char* log, const Value& itemID, double count) {
  shop_[log].table().insert(1,
                            Table{{"time", serviceFunctions::systemTime()},
                                  {"name", module<memberMgr>().getOwnMember().uinfo().nickName()},
                                  {"id", itemID},
                                  {"count", count}});
}

void allianceStore::tellChange() {
  announce("MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE");
  announce("MESSAGE_ALLIACNE_STORE_REFRESH");
  answer("MESSAGE_ALLIACNE_GET_STORE_LIST_SUCCESS");
}
