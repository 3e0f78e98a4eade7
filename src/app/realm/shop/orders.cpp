#include "app/realm/shop/orders.h"

#include <algorithm>
#include <string>

#include "app/common/device/sdkHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceGifts.h"
#include "app/realm/shared/goods.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/shop/luckyGiftCtrl.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/premiumStoreCtrl.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/shop/rechargeRequests.h"
#include "app/state/shop/rechargeltCtrl.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

static Table waiting() { return records("orders")["waiting"].table(); }

static Table give(PackId rid, const std::string& orderID) {
  for (const PaidEffect* effect : FeatureEntry<PaidEffect>::all())
    if (effect->buyType == rechargeRead::getBuyType(rid)) return effect->bring(rid, orderID);
  const Table goods = rechargeRead::getGoods(rid);
  playerGoods::gainList(goods);
  return playerGoods::records(goods);
}

Table orders::bring(PackId rid, const std::string& orderID) {
  records("orders")["bought"].table().setById(rid,
                                              Table{{"count", module<paidOrders>().bought(rid) + 1},
                                                    {"time", serviceFunctions::systemTime()}});
  waiting().set(orderID, {});
  const Table goods = give(rid, orderID);
  allianceGifts::sendForPackage(module<realmWorld>().own(), rid);
  return goods;
}

// Updates the badge of the daily login event, where the player collects the gift for the first
// purchase of a day.
static void tellDayReward() {
  push("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
       {{"eventID", gACtivityCenterUIEnum::DAILY_LOGIN}});
}

// Records that money was spent. The first purchase of a day brings a gift, and all purchases count
// in the premium store.
static void notePayment(PackId rid) {
  records("orders").set("lastBought", serviceFunctions::systemTime());
  records("premiumStore")
      .set("dollars", module<premiumStoreCtrl>().getDollor() + rechargeRead::getRechargePrice(rid));
  push("MESSAGE_CLIENT_RECHARGECENTER_RECHARGEFIRST");
  tellDayReward();
}

Table orders::takeDayReward() {
  const double bought = module<paidOrders>().lastBought();
  const Value taken = records("orders")["dayRewardTime"];
  if (bought <= 0 || serviceFunctions::isSameDayByServerTimeZone(bought, taken.num())) return {};
  records("orders").set("dayRewardTime", bought);
  return rechargeltCtrl::getRechargeDayFirstReward()[1]["award"].table();
}

Answer orders::check(PackId rid, const std::string& orderID) {
  const std::string_view error = module<paidOrders>().check(rid);
  if (error != gErrDef::Err_None) return refusal(error);
  const double price = rechargeRead::getRechargePrice(rid);
  // The Vietnamese version has no store; the player pays from their balance.
  const bool isPaidHere = sdkHooks().isVietnamVersion();
  if (price > 0 && !isPaidHere) return Answer(Table{{"orderID", module<paidOrders>().open(rid)}});
  if (price > 0) {
    const double cash = rechargeRead::convertPidToThirdCash(rechargeRead::getPid(rid));
    if (!playerGoods::pay(gIDDef::THIRD_CASH, cash))
      return refusal(gErrDef::Err_THIRD_CASH_NOT_ENOUGH);
    notePayment(rid);
  }
  return Answer(Table{{"rid", rid}, {"goods", bring(rid, orderID)}});
}

namespace {

const Rule check(rechargeRequests::rechargeCheckReq, [](PackId rid) { return orders::check(rid); });

// ---- receipts of the stores

// Returns an order for the product, if all orders for it are for the same pack.
std::string orderOf(const std::string& sku) {
  std::string found;
  Value pack;
  for (const Table::Entry& order : waiting()) {
    const Value rid = order.value["rid"];
    if (rechargeRead::getSku(rid) != sku) continue;
    if (!found.empty() && rid != pack) return {};
    found = order.key.text();
    pack = rid;
  }
  return found;
}

// Hands out the pack that a receipt pays for. A receipt that is presented again gets the same
// answer, and nothing is handed out. `sku` is the product that was paid for, whatever pack the
// client names. Several packs are sold as one product, and the client may have lost its record of
// the orders. If it is unclear which pack was bought, none is handed out.
Answer redeem(const std::string& receipt, const std::string& sku, PackId rid, std::string orderID) {
  Table redeemed = records("orders")["redeemed"].table();
  const Key key(md5(receipt));
  if (!redeemed.has(key)) {
    const auto isSold = [&](const Value& pack) { return rechargeRead::getSku(pack) == sku; };
    Value paid = waiting()[orderID]["rid"];
    if (!isSold(paid)) paid = rid;
    if (!isSold(paid)) {
      orderID = orderOf(sku);
      paid = orderID.empty() ? rechargeRead::getPackOfSku(sku) : waiting()[orderID]["rid"];
    }
    if (receipt.empty() || sku.empty() || !isSold(paid))
      return refusal(gErrDef::Err_ILLEGAL_PARAMS);
    notePayment(paid);
    redeemed.set(key, Table{{"rid", paid}, {"goods", orders::bring(paid, orderID)}});
  }
  return Answer(redeemed[key].table().deepCopy());
}

// Each store has its own name for the field that identifies a purchase.
const Rule redeemAndroid(rechargeRequests::redeemAndroid,
                         [](PackId rid, const std::string& purchaseText,
                            const std::string& orderID) {
                           const Value purchase = json::parse(purchaseText);
                           std::string receipt;
                           for (const char* name : {"purchaseToken", "orderId", "requestId"})
                             if (receipt.empty()) receipt = purchase[name].text();
                           std::string order = orderID;
                           for (const char* name : {"orderId", "requestId"})
                             if (waiting().has(purchase[name].text()))
                               order = purchase[name].text();
                           return redeem(receipt, purchase["productId"].text(), rid, order);
                         });

const Rule redeemIos(rechargeRequests::redeemIos, [](PackId rid, const std::string& receipt,
                                                     const Table& transaction,
                                                     const std::string& orderID) {
  return redeem(receipt, transaction["productIdentifier"].text(), rid, orderID);
});

// ---- packs for spar, which a voucher makes cheaper, and free packs

Answer exchange(PackId rid, ItemId voucherId) {
  if (std::string_view error = module<paidOrders>().check(rid); error != gErrDef::Err_None)
    return refusal(error);
  const bool hasVoucher = voucherId.num() != 0;
  if (hasVoucher && playerGoods::count(voucherId) < 1) return refusal(gErrDef::Err_ITEM_NOT_REACH);
  const double saved = hasVoucher ? backpackltCtrl::getResult(voucherId)[2].num() : 0;
  const double price = std::max(0.0, rechargeGiftV3Ctrl::getSparPrice(rid) - saved);
  if (!playerGoods::pay(gIDDef::SPAR, price)) return refusal(gErrDef::Err_SPAR_NOT_REACH);
  if (hasVoucher) playerGoods::pay(voucherId, 1);
  return Answer(Table{{"rid", rid}, {"goods", orders::bring(rid)}});
}

const Rule exchangeGift(rechargeActivityCtrl::reqRechargeExchangeSparPackagr,
                        [](PackId rid, ItemId voucherId) { return exchange(rid, voucherId); });
const Rule exchangeLucky(luckyGiftCtrl::reqExchangeSparLuckyPackage,
                         [](PackId rid, ItemId voucherId) { return exchange(rid, voucherId); });

const Rule takeLucky(luckyGiftCtrl::sendReceiveReward, [](PackId rid) -> Answer {
  if (!module<luckyGiftCtrl>().getLuckyGiftDataById(rid).isTrue() ||
      rechargeGiftV3Ctrl::getSparPrice(rid) > 0)
    return refusal(gErrDef::Err_HAVE_GETRWD);
  return Answer(Table{{"rid", rid}, {"goods", orders::bring(rid)}});
});

const Rule takeOfDay(rechargeActivityCtrl::getDialyFirstRechargeRewards, []() -> Answer {
  const rechargeActivityCtrl& purchases = module<rechargeActivityCtrl>();
  if (purchases.getIsDayFirstRecharge()) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (purchases.getIsDayFirstRechargeHasBeenClaimed()) return refusal(gErrDef::Err_HAVE_GETRWD);
  playerGoods::gainList(orders::takeDayReward());
  tellDayReward();
  return {"MESSAGE_CLIENT_RECHARGECENTER_DAYFIRST_GET_REWARDS"};
});

}  // namespace
