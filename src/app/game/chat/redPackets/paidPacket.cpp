/*
 * Sells a packet in steps that the server's messages drive. send keeps the offer's rid and leads
 * to ask, in the Vietnam version after a confirmation. ask requests permission; then an order
 * message starts the purchase, a failure or refresh ends the waiting, and a success closes the
 * screen. init has to come first, as receivers_ and sent_ are used without a check.
 */
#include "app/game/chat/redPackets/paidPacket.h"

#include <utility>

#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/purchaseSteps.h"
#include "app/state/chat/propCtrl.h"

VIEW_CLASS(paidPacket);

void paidPacket::init(const Handle<packetReceivers>& receivers, Fn<void()> sent) {
  receivers_ = receivers;
  sent_ = std::move(sent);
}

void paidPacket::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE", [this](const Table& m) {
    if (!isAsking_) return;
    VornDCloseLoading(form());  // the payment, which may not even begin, has its own loading marks
    paymentManager::normalGiftBuyClassify(rid_, m["orderID"].text());
  });
  VornDAddMessage(this, "MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL",
                  [this](const Table&) {
                    isAsking_ = false;
                    VornDCloseLoading(form());
                  });
  VornDAddMessage(this, "MESSAGE_SERVER_RECHARGECENTER_REFRESH", [this](const Table& m) {
    const Value end = m["data"];
    // A refresh without a rid counts as ours; one with the rid of another offer is ignored, and
    // the loading mark stays.
    const bool isOurs = end["rid"].isNothing() || end["rid"] == rid_;
    if (!isAsking_ || !isOurs) return;
    isAsking_ = false;
    VornDCloseLoading(form());
  });
  VornDAddMessage(this, "MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS", [this](const Table&) {
    receivers_->rememberChannel();
    VornDSendMessage("MESSAGE_ITEM_USE_SUCCESS_RED_PACKET", {{"isSuccess", true}});
    // Comes last because nodeMoney closes the screen here, and this object belongs to that screen.
    sent_();
  });
}

void paidPacket::send(const Table& offer, int shares, const std::string& text) {
  rid_ = offer["rid"];
  if (!userSDKManager::isVietnamVersion()) return ask(shares, text);
  const paymentManager::StorePrice price = paymentManager::judgePrice(rid_, offer["price"]);
  VornDComfirmConsumeThirdCash(parseNumber(price.text).value_or(0),
                               own([this, shares, text] { ask(shares, text); }));
}

void paidPacket::ask(int shares, const std::string& text) {
  // The flag and the mark are set before the request, so that its messages find them. The mark
  // also makes btnSendCallback ignore further taps.
  isAsking_ = true;
  VornDCreatrNewLoading(form());
  module<propCtrl>()
      .checkRechargeGoldGift(receivers_->type(), shares, text, rid_)
      .then([rid = rid_](const Answer& answer) {
        // Works on a copy of the rid and not on this object, so it doesn't depend on the form
        // still being there.
        if (!userSDKManager::isVietnamVersion()) return;
        paymentManager::endPurchase();  // the player's balance has already been charged
        const Value goods = answer.data["goods"];
        if (!goods.isNothing()) paymentManager::showGoods(rid, goods);
      });
}
