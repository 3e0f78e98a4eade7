// The second step of the older way to a paid red packet: the number of shares, and the words.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/storePrices.h"
#include "app/game/chat/redPackets/amountField.h"
#include "app/game/chat/redPackets/paidPacket.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/button.h"

class sendRedPacketRechargeNext : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& offer) override;

 private:
  void btnClickCallBack();
  void btnGoodClickCallBack();

  Table infoTbl;
  Handle<packetReceivers> receivers_;
  Handle<amountField> shares_;
  Handle<paidPacket> payment_;
  Child<Button> send_{this, "Button_send"};
  Child<TextField> message_{this, "editbox_gift"};
};

VIEW_CLASS(sendRedPacketRechargeNext);
VIEW_SAMPLE(sendRedPacketRechargeNext,
            [] { return Args{module<propCtrl>().getRechargeRedEnvelopesList()[2]}; });

void sendRedPacketRechargeNext::ctor(const Args&) {
  isHaveTextField = true;
  showTitle(*this, i18n("common_text_3479"));
  showPacketLabels(node());
  receivers_ = createView<packetReceivers>(node().find("Node_channels"));
  shares_ = createView<amountField>(node().find("TextField_gift"));
  shares_->init(REDBAG_RECHARGE_SEND_MIN, REDBAG_RECHARGE_SEND_MAX, "common_text_1828",
                [this] { send_->setTouchEnabled(!shares_->isEmpty()); });
  shares_->setCapsAtOnce();
  initPacketMessage(*message_);
  payment_ = createView<paidPacket>(node().add(make<Node>()));
  payment_->init(receivers_, [this] { closePanel(); });
  bindClick(*send_, [this] { btnClickCallBack(); });
  send_->setTouchEnabled(false);
  bindClick(node().at("Button_good"), [this] { btnGoodClickCallBack(); });
  bindClick(node().at("Button_help"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::REDPACKET_RECHARGE);
  });
}

void sendRedPacketRechargeNext::initData(const Args& offer) {
  infoTbl = offer[0].table();
  setChildText(node(), "BitmapFontLabel_gold", infoTbl["result"][2].text());
  send_->setTitle(paymentManager::judgePrice(infoTbl["rid"], infoTbl["price"]).text);
}

void sendRedPacketRechargeNext::btnClickCallBack() {
  if (!receivers_->check()) return;
  if (shares_->value() <= 0) return void(VornDShowMsgTip(i18n("common_text_4050")));
  payment_->send(infoTbl, shares_->check(), packetMessage(*message_));
  VornDDugRecharge(infoTbl["rid"]);
}

void sendRedPacketRechargeNext::btnGoodClickCallBack() {
  std::string list;
  for (const Value& gift : module<propCtrl>().getPaidPacketGifts().values())
    list += "\n" + publicRead::getName(gift["itemID"]) + "*" + gift["num"].text();
  VornDShowHelpMsgTip(i18n("common_text_3483", {{"list", list}}));
}
