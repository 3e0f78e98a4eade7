#include "app/state/shop/rechargeRequests.h"

#include "app/common/device/sdkHooks.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/system/json.h"

PLAYER_MODULE(rechargeCtrl);

Request rechargeRequests::rechargeCheckReq(const Value& rid) {
  return putOff("rechargeRequests.rechargeCheckReq", std::tie(rid), [this](const Value& rid) {
    auto& orders = module<paidOrders>();
    if (std::string_view error = orders.check(rid); error != gErrDef::Err_None)
      return refuse(error);
    const double price = rechargeRead::getRechargePrice(rid);
    // The regional edition has no store: the player's balance pays.
    const bool isPaidHere = sdkHooks().isVietnamVersion();
    if (price > 0 && !isPaidHere) return answer({{"orderID", orders.open()}});
    if (price > 0 && !playerGoods::pay(gIDDef::THIRD_CASH, rechargeRead::convertPidToThirdCash(
                                                               rechargeRead::getPid(rid))))
      return refuse(gErrDef::Err_THIRD_CASH_NOT_ENOUGH);
    answer({{"rid", rid}, {"goods", orders.bring(rid)}});
  });
}

// Each store has its own name for what makes a purchase the only one of its kind.
Request rechargeRequests::rechargeGooglePlayVerify(const Value& rid,
                                                   const std::string& purchaseText,
                                                   const std::string&, const std::string&,
                                                   const std::string&, const Value& orderID) {
  return putOff("rechargeRequests.rechargeGooglePlayVerify", std::tie(rid, purchaseText, orderID),
                [this](const Value& rid, const std::string& purchaseText, const Value& orderID) {
                  const Value purchase = json::parse(purchaseText);
                  std::string receipt;
                  for (const char* name : {"purchaseToken", "orderId", "requestId"})
                    if (receipt.empty()) receipt = purchase[name].text();
                  redeem(receipt, purchase["productId"].text(), rid, orderID);
                });
}

Request rechargeRequests::rechargeIOSVerify(const Value& rid, const std::string& receipt,
                                            const std::string&, const Table& transaction,
                                            const Value& orderID) {
  return putOff("rechargeRequests.rechargeIOSVerify", std::tie(rid, receipt, transaction, orderID),
                [this](const Value& rid, const std::string& receipt, const Table& transaction,
                       const Value& orderID) {
                  redeem(receipt, transaction["productIdentifier"].text(), rid, orderID);
                });
}

void rechargeRequests::redeem(const std::string& receipt, const std::string& sku, const Value& rid,
                              const Value& orderID) {
  const Table bought = module<paidOrders>().redeem(receipt, sku, rid, orderID);
  if (bought.has("err")) return refuse(bought["err"].text());
  announce("MESSAGE_CLIENT_RECHARGECENTER_RECHARGEFIRST");
  answer(bought.deepCopy());
}
