/*
 * Carries a purchase through the steps around the store: asking the server, storing the order,
 * covering the game and telling the screens how it ended. `beginOrder` stores the order before it
 * hands back the product's name. After that, either `storeFailed` ends the purchase, or the sale
 * queue does so and calls `showGoods`. These endings share `isInRecharging`, which `endPurchase`
 * clears.
 */
#include "app/facade/purchases/purchaseSteps.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/errDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/pendingOrders.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/facade/rewards/rewardPanels.h"
#include "engine/scene/stage.h"

namespace {

// Seconds until a flow gives up. The request itself ends earlier, unless the player has logged out.
constexpr double kPatience = 31;

// A request remembers this number when it begins, and its reply is passed on only while the number
// is unchanged.
int logins = 0;

void refreshScreens(const Table& data) {
  VornDSendMessage("MESSAGE_SERVER_RECHARGECENTER_REFRESH", {{"data", data}});
}

}  // namespace

// ---- the server

void paymentManager::askServer(const Tab& request, Fn<void(const Value& reply)> answered) {
  callTabOnStage({{"s1",
                   [request](Context& c) {
                     c.call(g_t::select(request, kPatience), "s2", {"first", "reply"});
                   }},
                  {"s3",
                   [answered, login = logins](Context& c) {
                     // After a new login the callback isn't run at all, not even with nothing: a
                     // late reply would otherwise change lists that now belong to the new login.
                     if (login == logins) answered(c.v["first"] == 1 ? c.v["reply"] : Value());
                   }}},
                 "payment");
}

void paymentManager::forgetAnswers() { ++logins; }

bool paymentManager::isGranted(const Value& reply) { return reply["err"] == gErrDef::Err_None; }

// ---- an order

std::string paymentManager::beginOrder(PackId rid, const std::string& orderID) {
  const std::string sku = rid2Pid(rid).text();
  if (sku.empty()) {
    endPurchase();
    tellFailure(rid);
    return {};
  }
  // Stored before the store gets the product, so that a sale reported after a restart still finds
  // its pack. The sale queue judges an order's age by `reqTime`.
  addPay2Local({{"rid", rid.num()},
                {"pid", sku},
                {"orderID", orderID},
                {"reqTime", serviceFunctions::systemTime()}});
  return sku;
}

void paymentManager::storeFailed(const std::string& sku) {
  endPurchase();
  // Without a product name the pack is unknown, so the message has no `rid` and the stored order
  // stays.
  if (sku.empty()) return refreshScreens({{"result", false}});
  const Value order = popPayFromLocalByPid(sku).order;
  if (!canPost2Server || order.isNothing()) return;
  tellFailure(order["rid"]);
  delPay2LocalByPid(sku);
  TalvoCancelBuy(order["rid"]);
}

void paymentManager::showWait(double timeOut) {
  VornDShowLoading({}, {.mark = "purchase", .timeOut = timeOut});
}

void paymentManager::endPurchase() {
  // Several paths may end the same purchase. Only the first call closes the loading sign.
  if (!isInRecharging) return;
  isInRecharging = false;
  VornDCloseLoading();
}

void paymentManager::tellFailure(PackId rid) { refreshScreens({{"result", false}, {"rid", rid}}); }

void paymentManager::tellDelay(std::string_view reason) {
  VornDShowMsgBox(i18n(reason), i18n("common_text_2102"), {}, onYes([] {
                    VornDPlaySound();
                    userSDKManager::openFeedback("Purchase", true);
                  }),
                  {.data = {.title = i18n("common_text_4622")}});
}

void paymentManager::showGoods(PackId rid, const Value& goods) {
  refreshScreens({{"result", true}, {"rid", rid}});
  // Waits for the end of the frame. The purchase's messages may open screens, and the goods are
  // shown above them.
  Stage::get().atFrameEnd([=] { VornDShowRewardPanel(rid, goods); });
}
