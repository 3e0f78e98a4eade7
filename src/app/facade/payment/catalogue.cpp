/*
 * Keeps packs and products in two tables in memory and answers questions about a pack by joining
 * them. A pack's row leads through its `pid` to the product's row, while the search for a promoted
 * product goes the opposite way, through `pIndex`. Both tables start empty, so `switchBullets` has
 * to run before the lookups; until then only the server's entries can supply a pack. The remaining
 * functions decide by the device or the build's channel.
 */
#include "app/facade/payment/catalogue.h"

#include <algorithm>

#include "app/common/device/deviceInfo.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/state/base/configTable.h"
#include "app/state/shop/rechargeExtraltCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/base/error.h"

namespace {

const ConfigTable clientConfig("recharge_client_config"), productConfig("recharge_products_ar");

enum Device { kEvery, kIos, kAndroid };

}  // namespace

Table& paymentManager::bullets() {
  // Created on first use and never deleted, so the table stays valid even while static objects are
  // being destroyed at exit. `products` does the same.
  static auto* packs = new Table;
  return *packs;
}

Table& paymentManager::products() {
  static auto* sold = new Table;
  return *sold;
}

void paymentManager::switchBullets() {
  rechargeExtraltCtrl::resetData();
  // Deep copies keep later changes to the rows, such as the store's prices, out of the
  // configuration tables. Running this again therefore drops the prices filled in so far.
  bullets() = clientConfig.rows().deepCopy();
  products() = productConfig.rows().deepCopy();
}

Value paymentManager::getPaymentBullets(PackId rid) {
  const Value own = bullets().byId(rid);
  return own.isNothing() ? rechargeExtraltCtrl::getRechargeClientCfgDataByID(rid) : own;
}

Value paymentManager::productOf(PackId rid) {
  const Value pid = getPaymentBullets(rid)["pid"];
  return pid.isNothing() ? Value() : products().byId(pid);
}

Value paymentManager::rid2Pid(PackId rid) { return productOf(rid)["productIdentifier"]; }

int paymentManager::rid2BuyType(PackId rid) { return getPaymentBullets(rid)["isActive"].integer(); }

Value paymentManager::getRidByPromotPid(const Value& id) {
  for (const Table::Entry& product : products()) {
    // Ids are compared as text, so a number matches its written form. If product 12 has the
    // promoted `pid` and pack 305 has `pIndex` 12, the result is 305.
    if (product.value["pid"].text() != id.text()) continue;
    for (const Table::Entry& pack : bullets())
      if (pack.value["pIndex"].text() == product.key.text()) return *parseNumber(pack.key.text());
    // The first product with the id decides. If no pack points to it, later products aren't tried.
    return {};
  }
  return {};
}

bool paymentManager::judgeGiftExclusive(PackId rid) {
  const Value pack = getPaymentBullets(rid);
  if (pack.isNothing()) return false;
  // A pack without a `device` counts as -1 and ends in the error below, like a value above 2. Only
  // an unknown pack is answered with false. The desktop accepts the packs of both systems.
  switch (pack["device"].integer(-1)) {
    case kEvery:
      return true;
    case kIos:
      return isios() || isDesktop();
    case kAndroid:
      return isandroid() || isDesktop();
  }
  throw Error("recharge_client_confi error");
}

bool paymentManager::mainUiTopIconJudge(PackId rid) {
  const int model = rechargeRead::getPageViewData(rid)["activeModelType"].integer();
  return model == gRechargeActiveModelType::NORMAL || model == gRechargeActiveModelType::LUCKYGIFT;
}

bool paymentManager::supportSubscription() {
  constexpr std::string_view kChannels[] = {"AppStore", "googleplay", "xiaomi", "mac"};
  return std::ranges::count(kChannels, userSDKManager::getChannel());
}

int paymentManager::getEnumChannel() {
  struct Channel {
    std::string_view app;
    int store;
  };
  constexpr Channel appchannel2paychannel[] = {{"googleplay", gRechargeChannel::GOOGLE_PLAY},
                                               {"amazon", gRechargeChannel::AMAZON},
                                               {"aptoide", gRechargeChannel::APTOIDE},
                                               {"huawei", gRechargeChannel::HUAWEI},
                                               {"samsung", gRechargeChannel::SAMSUNG}};
  const std::string app = userSDKManager::getChannel();
  for (const Channel& channel : appchannel2paychannel)
    if (channel.app == app) return channel.store;
  // Channels outside the list count as GOOGLE_PLAY, among them "AppStore", "xiaomi" and "mac",
  // which `supportSubscription` knows.
  return gRechargeChannel::GOOGLE_PLAY;
}
