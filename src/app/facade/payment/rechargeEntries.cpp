/*
 * Opens the store on the page that fits the caller's options, and guards spending of the regional
 * currency. For the store, the wanted gifts are checked before any screen opens; then the screen
 * is found or created and told by method name which page to show. For the currency, too small a
 * balance leads to an offer to pay on a web page, and a sufficient one to a question whose
 * agreement runs the caller's callback.
 */
#include "app/facade/payment/rechargeEntries.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "engine/base/error.h"

namespace {

constexpr const char* kStore = "rechargeGiftViewV4";

enum PageType { kGold = 1, kGiftOrSpecial, kDailySpecial, kGift, kGiftToo, kHotGift };

Value categoryOf(const Table& options) {
  // Gift options outrank the page type: `giftId` together with page type 1 gives "gift", not
  // "gold". Page type 2 has no case of its own and falls through to `categoryEnum`, but without
  // gifts the caller handles it before using the category.
  if (options.has("giftId") || options.has("giftIdList")) return "gift";
  switch (options["pageType"].integer()) {
    case kGold:
      return "gold";
    case kDailySpecial:
      return "dailyspecial";
    case kGift:
    case kGiftToo:
      return "gift";
    case kHotGift:
      return "hot_gift";
    default:
      return options["categoryEnum"];
  }
}

bool isOnSale(const Table& options) {
  Value gift = options["giftId"], gifts = options["giftIdList"];
  // A missing option passes. If both are given, both must hold: the single gift exists, and so
  // does at least one of the list.
  return (gift.isNothing() || rechargeGiftV3Ctrl::isGiftExists(gift)) &&
         (gifts.isNothing() || rechargeGiftV3Ctrl::isAnyGiftIdExists(gifts.table()));
}

// Returns the store's screen. Opens a new one if none is open, or if other screens cover it.
View* openStore(const Value& entrance, const Table& options) {
  basePanel* open = VornDSearchPanelFromManagerByName(kStore);
  if (open && open->node().isShown()) return open;
  Table params = options.copy();
  params.set("entrance", entrance);
  Handle<basePanel> store = VornDCreateUinquePanel(kStore, {}, {params});
  // The caller gets a plain pointer and doesn't own the screen. Null means that it couldn't be
  // shown.
  return store->show() ? store.get() : nullptr;
}

}  // namespace

void VornDShowRechargeGiftViewV3(const Value& entrance, const Table& options) {
  rechargeGiftV3Ctrl::startRecordFuncCall();
  if (entrance.isNothing()) throw Error("the store is opened without an entrance");
  if (!isOnSale(options)) {
    VornDShowMsgTip(i18n("newyear_gift_des_08"));
    return;
  }
  View* store = openStore(entrance, options);
  if (!store) return;

  Value gift = options["giftId"], gifts = options["giftIdList"];
  // A single gift replaces the list, so a list given beside it is checked for sale but not shown.
  if (!gift.isNothing()) gifts = Table::list({gift});
  // This doesn't end the choice of a page. The category is "gift" in this case, so the switch by
  // category below follows with the full options.
  if (!gifts.isNothing())
    store->call("switchToPageByGiftIDList", {gifts, options["dontShowGiftFocusEffect"]});

  Value category = categoryOf(options);
  // The store itself chooses between the two pages. Named gifts take precedence over this.
  if (gifts.isNothing() && options["pageType"].integer() == kGiftOrSpecial) {
    store->call("switchToGiftOrDailySpecialPage");
    return;
  }
  // A category comes first, then the suggested gift, then the default page. With page type 6, for
  // example, `shouTuiGiftId` has no effect.
  if (!category.isNothing()) {
    store->call("switchToPageByCategory", {category, options});
  } else if (Value first = options["shouTuiGiftId"]; !first.isNothing()) {
    store->call("switchShouTui", {first});
  } else {
    store->call("switchToDefaultPage");
  }
  rechargeGiftV3Ctrl::endRecordFuncCall();
}

// ---- the regional currency, gIDDef::THIRD_CASH

namespace {

constexpr double kPurchaseTimeout = 30;

double thirdCash() { return module<lordInfoCtrl>().getBaseInfo().thirdCash(); }

void openWebPayment() {
  std::string address = gSvrConfig()["webPayURL"].text();
  // An address that already has a query is extended with `&`, as a second `?` wouldn't start a new
  // parameter.
  address += address.find('?') == address.npos ? "?user_id=" : "&user_id=";
  userSDKManager::openSDKLink(address + Value(module<gametop>().getPlayerID()).text());
}

// An amount with the currency's picture.
std::string amountLine(const char* key, const char* number, const char* picture, double amount) {
  return i18n_html(key, {{number, thousandsText(amount)}, {picture, thirdCashPicture(38)}},
                   {{"__default", Table{{"color", "#beaa8c"}}}});
}

}  // namespace

bool VornDEnoughThirdCash(double need3rdCash, bool notShow) {
  // An equal balance is enough: a need of 50 passes with exactly 50.
  if (need3rdCash <= thirdCash()) return true;
  if (notShow) return false;
  VornDShowMsgBox(i18n("Vietnam_text_02"), i18n("defend_text_1"), i18n("common_text_185"),
                  [](int result) {
                    if (result == MSGBOX_CALLBACK_YES) openWebPayment();
                  });
  // Stays false even if the player goes on to pay, because the answer comes after this function
  // has returned. The caller has to ask again later.
  return false;
}

void VornDComfirmConsumeThirdCash(double needThdCash, Fn<void()> callback) {
  // The check itself makes the offer to buy more when the balance is too small. The callback is
  // then dropped.
  if (!VornDEnoughThirdCash(needThdCash)) return;
  // Holds its own copy of the callback, since the player answers after this function has returned.
  auto answered = [callback](int result) {
    if (result != MSGBOX_CALLBACK_YES) return;
    // The loading screen and the hook come before the callback, so both are in place by the time
    // the purchase starts. The timeout limits how long the loading screen can stay if no reply
    // comes.
    VornDShowLoading({}, {.timeOut = kPurchaseTimeout});
    sdkHooks().purchaseBegins();
    callback();
  };
  auto box = VornDShowMsgBox(amountLine("Vietnam_text_03", "num1", "picture1", needThdCash),
                             i18n("common_text_204"), i18n("common_text_185"), answered,
                             {.isRichText = true});
  // Adds the current balance as a second text, so the player sees it beside the price.
  box->setTextWarmming(amountLine("Vietnam_text_04", "num2", "picture2", thirdCash()), true);
}
