/*
 * Decides how a pack is obtained and leads the player from his tap to the goods or to the store.
 * ready2Pay first settles gifts that are free or cost spar, then checks that the store can be used
 * and has startCheckGift ask the server for permission. ask() sends such a request and either
 * shows the goods from the reply or opens the store through purchase. The flags shared with the
 * store files and the sale queue keep purchases from overlapping and hold back sales while no
 * player is logged in; start() resets them for a run, init() for a login.
 */
#include "app/facade/purchases/purchaseFlow.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/services/atLogin.h"
#include "app/common/session/debugTools.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/facade/purchases/androidStore.h"
#include "app/facade/purchases/iosStore.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerReset.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/luckyGiftCtrl.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/privilegeGiftCtrl.h"
#include "app/state/shop/privilegeGiftRead.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/rechargeGiftDataModuleAPI.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/base/error.h"

namespace {

using namespace paymentManager;

constexpr double kTimeOut = 30;  // seconds until the loading sign disappears

// Runs during static initialization, so the hook is set before any purchase can begin. The
// constant exists only for this side effect.
[[maybe_unused]] const bool isSet = [] {
  sdkHooks().purchaseBegins = [] { isInRecharging = true; };
  return true;
}();

// A sale that arrives after a logout waits for the next login.
const FeatureEntry<PlayerReset> loggedOut({[] { canPost2Server = isInRecharging = false; }});

// Sales that waited for a login are taken up again here, first those of the queue and then those
// set aside for a relogin.
const FeatureEntry<AtLogin> inGame({[](Context&) {
  start2PostGameServer4FinishTransaction();
  dealTrhanWithRelogin();
}});

// `tabRequest` for a controller that this client may lack.
Tab tabRequest(const char* ctrl, const char* operation, PackId rid) {
  // The module is looked up by name only when the request runs, not when the tab is built.
  return PlayerModule::tabRequest(
      [=](const Args&) { return Request(askModule(ctrl, operation, {rid})); });
}

// Sends the request. Goods that cost no money come with the reply; for the others the store opens.
void ask(const Tab& request, PackId rid) {
  showWait(kTimeOut);
  // While this is set, checkRechargeEnvValid turns away another purchase.
  isInRecharging = true;
  askServer(request, [rid](const Value& reply) {
    // The purchase is ended before the failure is told, so the loading sign and the flag do not
    // outlast it.
    if (!isGranted(reply)) endPurchase();
    if (!isGranted(reply)) return tellFailure(rid);  // the pack may no longer be on sale
    // No goods in the reply means that the pack must be paid for in the store. The purchase is
    // then still under way, so endPurchase is not called here. If the server sends no order id,
    // one is created on the client.
    if (reply["goods"].isNothing()) {
      const std::string orderID = reply["orderID"].text();
      return purchase(rid, orderID.empty() ? createOrderID() : orderID);
    }
    endPurchase();
    showGoods(rid, reply["goods"]);
  });
}

std::string nameOf(PackId rid) {
  return i18n(rechargeRead::getPageViewData(rid)["activeName"].text());
}

void askForGems(double price, PackId rid, Fn<void()> buy) {
  // Without enough spar the purchase stops here and buy is never called.
  if (!VornDEnoughSpar(price)) return;
  VornDShowMsgBox(i18n("gems_text_22",
                       {{"num1", price}, {"item1", i18n("gems_text_1")}, {"name", nameOf(rid)}}),
                  i18n("common_text_204"), i18n("common_text_185"), onYes(std::move(buy)));
}

void buyForGems(PackId rid, ItemId voucherId) {
  const double price = rechargeGiftV3Ctrl::getSparPrice(rid);
  // A gift whose spar price is zero or less is claimed as a lucky gift, without a box to confirm.
  if (price <= 0) return luckyCommonFun(rid);
  if (rechargeRead::getPageViewData(rid).isNothing()) return;
  // A voucher id of 0 means that none is used. Otherwise the third value of the item's result is
  // what it saves.
  const double saved = voucherId.num() != 0 ? backpackltCtrl::getResult(voucherId)[2].num() : 0;
  // The price never falls below zero: 500 with a voucher for 100 asks for 400, and 100 with a
  // voucher for 150 asks for 0. The voucher goes along in the request too.
  askForGems(std::max(0.0, price - saved), rid, [=] {
    ask(rechargeGiftV3Ctrl::isLuckyGift(rid)
            ? tabRequest(luckyGiftCtrl::reqExchangeSparLuckyPackage, rid, voucherId)
            : tabRequest(rechargeActivityCtrl::reqRechargeExchangeSparPackagr, rid, voucherId),
        rid);
  });
}

// Requests gifts that are free or cost spar, which never go through the store. Returns false for
// all others.
bool startGetFreeAndSparGift(PackId rid, ItemId voucherId) {
  // The order of the tests matters, as the first that matches decides which controller gets the
  // request. A true result means that the pack is dealt with, even if the player declines or has
  // too little spar.
  if (isFreeCommonGift(rid)) {
    ask(rechargeGiftV3Ctrl::isLuckyGift(rid)
            ? tabRequest(luckyGiftCtrl::sendReceiveReward, rid)
            : tabRequest(rechargeActivityCtrl::rechargeCheckReq, rid),
        rid);
    return true;
  }
  const int version = module<privilegeGiftCtrl>().getGiftVersion();
  if (privilegeGiftRead::isPrivilegeGiftIdValid(rid, version) && VornDIsSparPrivilegeGift(rid)) {
    const Value gift = privilegeGiftRead::getRechargeGiftByID(rid);
    // Without page data there is no name for the box, so nothing is asked. The result is still
    // true, which keeps the gift away from the store.
    if (!rechargeRead::getPageViewData(rid).isNothing())
      askForGems(gift["price"].num(), rid,
                 [rid] { ask(tabRequest(privilegeGiftCtrl::sendBuyMsg, rid), rid); });
    return true;
  }
  if (rechargeGiftV3Ctrl::isSparGift(rid)) {
    buyForGems(rid, voucherId);
    return true;
  }
  // A pack with a payment entry is left to the store, and so is one without page data, for which
  // startCheckGift then shows its tip. What remains is tried as a lucky gift.
  if (!getPaymentBullets(rid).isNothing() || rechargeRead::getPageViewData(rid).isNothing())
    return false;
  luckyCommonFun(rid);
  return true;
}

// Asks the server whether the player may buy the pack. Each kind of pack has its own controller for
// this request.
void startCheckGift(PackId rid, const std::string& orderID) {
  // A pack without a payment entry has no product to buy in the store. The orderID given here is
  // used only for RED_ENVELOPES; elsewhere it comes with the server's reply or is created in
  // ask().
  if (getPaymentBullets(rid).isNothing()) {
    VornDShowMsgTip(i18n("notice_0118"));
    return;
  }
  switch (rid2BuyType(rid)) {
    case gBuyType::RECHARGE:
      return ask(tabRequest(rechargeCtrl::rechargeCheckReq, rid), rid);
    case gBuyType::RECHARGE_ACTIVITY:
    case gBuyType::KINGSECRETBUYSUPREME:
    case gBuyType::HEROJIJIELING:
    case gBuyType::BARON:
    case gBuyType::LEGENDARY_LEADER:
      return ask(tabRequest(rechargeActivityCtrl::rechargeCheckReq, rid), rid);
    case gBuyType::LUCKY_BAG:
      return luckyCommonFun(rid);
    case gBuyType::KINGDOM_GROUPBUY:
      return ask(tabRequest("kingGroupBuyAgCtrl", "sendChargeMsg", rid), rid);
    case gBuyType::RED_ENVELOPES:  // the server has already allowed the purchase
      // Does by hand what ask() would have done before its request, since this case goes straight
      // to the store.
      showWait(kTimeOut);
      isInRecharging = true;
      return purchase(rid, orderID);
    case gBuyType::ICE_BREAK_GIFT:
      return ask(tabRequest("iceBreakCtrl", "sendBuyMsg", rid), rid);
    case gBuyType::SEVEN_DAY_GIFT:
      return ask(PlayerModule::tabRequest([rid](const Args&) {
                   return module<rechargeGiftDataModuleAPI>().buyRechargeGift(rid);
                 }),
                 rid);
    case gBuyType::PRIVILEGE_GIFT:
      return ask(tabRequest(privilegeGiftCtrl::sendBuyMsg, rid), rid);
    case gBuyType::DAILY_DISCOUNT_GIFT:
      return ask(tabRequest("dailyDiscountGiftCtrl", "buyGift", rid), rid);
  }
}

void dealWithViRecharge(PackId rid, const std::string& orderID) {
  const Value pid = getPaymentBullets(rid)["pid"];
  if (pid.isNothing()) throw Error("no pid matched");
  // The server is asked only after the player has confirmed the amount in the third currency.
  VornDComfirmConsumeThirdCash(rechargeRead::convertPidToThirdCash(pid),
                               [=] { startCheckGift(rid, orderID); });
}

// Whether the gift's contents have been chosen, if the player has to choose them. If not, shows a
// tip.
bool isChosen(PackId rid) {
  if (!rechargeRead::isSelfChooseGift(rid)) return true;
  // An empty choice stops the purchase before anything is sent.
  const Table choice = rechargeGiftV3Ctrl::getSelfChooseGiftCache(rid);
  if (choice.isEmpty()) {
    VornDShowMsgTip(i18n("luckygift_text_02"));
    return false;
  }
  rechargeGiftV3Ctrl::setSelfChooseGiftCacheWithTable(rid, choice);
  return true;
}

}  // namespace

// ---- for screens

void paymentManager::normalGiftBuyClassify(const Value& rid, const std::string& orderID,
                                           ItemId voucherId) {
  ready2Pay(rid, orderID, voucherId);
}

void paymentManager::ready2Pay(const Value& rid, const std::string& orderID, ItemId voucherId) {
  if (!rid.isNumber()) throw Error("a purchase needs the number of its pack");
  // Gifts that need no store are handled before the check below, so they can be had even while the
  // store is out of reach.
  if (!isChosen(rid) || startGetFreeAndSparGift(rid, voucherId)) return;
  // The check comes first in the condition, so its tip and its new attempt to connect happen on
  // beta builds too; there only the refusal is lifted.
  if (!checkRechargeEnvValid() && !userSDKManager::isBeta()) return;
  userSDKManager::isVietnamVersion() ? dealWithViRecharge(rid, orderID)
                                     : startCheckGift(rid, orderID);
}

bool paymentManager::checkRechargeEnvValid() {
  // Needs payment to be switched on, the store connected, the last sale finished and no purchase
  // under way.
  if (enableToPay && isInit && recentFinishFlag && !isInRecharging) return true;
  // Tries to connect again for a later attempt; this one is refused all the same. As isInit is
  // false, android::init starts the connection anew instead of loading prices.
  if (enableToPay && !isInit) {
    checkSupportInstall();
    isios() ? loadProducts() : android::init();  // the store may have been out of reach
  }
  VornDShowMsgTip(i18n(enableToPay ? "common_text_1048" : "common_text_699"));
  return false;
}

bool paymentManager::isFreeCommonGift(PackId rid) {
  const Value page = rechargeRead::getPageViewData(rid);
  // A pack that has a payment entry is never free here, whatever its price says.
  if (!getPaymentBullets(rid).isNothing() ||
      page["activeModelType"] != gRechargeActiveModelType::NORMAL)
    return false;
  const Value price = rechargeGiftV3Ctrl::getGiftPrice(rid);
  // The gift's own price comes first, and the recharge price counts only if there is none. A gift
  // price of 0 thus makes the pack free without a look at the other.
  return (price.isNothing() ? rechargeRead::getRechargePrice(rid) : price.num()) == 0;
}

void paymentManager::luckyCommonFun(PackId rid) {
  // Nothing is asked for a pack that the lucky gift data does not hold.
  for (const Value& gift : module<luckyGiftCtrl>().getLuckyGiftData().values())
    if (gift["ID"].num() == rid.num()) ask(tabRequest(luckyGiftCtrl::sendReceiveReward, rid), rid);
}

// ---- the run and the login

void paymentManager::start() {
  // Clears isInit as well, so the next android::init connects to the store afresh.
  isInit = canPost2Server = loadNoFinishDone = recentFinishFlag = isInRecharging = false;
  forgetSales();
  switchBullets();
}

void paymentManager::init() {
  // Leaves isInit and recentFinishFlag as they are, unlike start(), and forgets only the sales
  // under way. A store that is already connected is therefore not connected again.
  canPost2Server = isInRecharging = false;
  forgetSalesUnderWay();
  if (isios()) {
    // Android hands over its unfinished sales in one list through a callback. Here they arrive one
    // by one as transactions, so there is no list to wait for.
    loadNoFinishDone = true;
    ios::init();
    ios::loadProducts();
  } else {
    android::init();
  }
}

void paymentManager::loadProducts() {
  // Does nothing on Android, where android::init and the callback after connecting ask for the
  // prices.
  if (isios()) ios::loadProducts();
}

void paymentManager::purchase(PackId rid, const std::string& orderID) {
  if (isios()) return ios::purchase(rid, orderID);
  // The Vietnam version opens no Android store, so the purchase ends at once and the player can
  // start another.
  userSDKManager::isVietnamVersion() ? endPurchase() : android::purchase(rid, orderID);
}

void paymentManager::checkSupportInstall() {
  // Only the Aptoide channel needs the wallet, so other channels are not asked about it.
  if (isandroid() && getEnumChannel() == gRechargeChannel::APTOIDE)
    android::checkAppCoinWalletInstall();
}

void paymentManager::dumpPaymentManagerState(const std::string& label) {
  if (!isDesktop()) return;
  // The two sale lists are printed by their length only, the stored orders in full.
  VornDPrint(Table{{"enableToPay", enableToPay},
                   {"isInit", isInit},
                   {"canPost2Server", canPost2Server},
                   {"loadNoFinishDone", loadNoFinishDone},
                   {"recentFinishFlag", recentFinishFlag},
                   {"isInRecharging", isInRecharging},
                   {"noFinishedList", double(noFinishedList.size())},
                   {"transationToReWhenRelogin", double(transationToReWhenRelogin.size())},
                   {"localPay", popAllPayFromLocal()}},
             "paymentManager " + label);
}
