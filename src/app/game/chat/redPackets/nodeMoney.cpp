// The form of a red packet that is paid for with money.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/facade/payment/storePrices.h"
#include "app/game/chat/redPackets/paidPacket.h"
#include "app/game/chat/redPackets/redPacketForm.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"

// The chosen offer sets the gold and the price, so the number of shares is all that isFilled asks
// for.
class nodeMoney : public redPacketForm {
 public:
  void ctor(const Args& params) override;
  void initData(int itemId) override;

 protected:
  std::string obstacle() const override;
  bool isFilled() const override { return !shares_->isEmpty(); }
  void send() override;

 private:
  void setInfaTbl(int index);

  Table offers_;
  Handle<paidPacket> payment_;
  Handle<foldedChoice> choice_;
  Child<TextField> message_{this, "editbox_gift"};
};

VIEW_CLASS(nodeMoney, .isPart = true);

void nodeMoney::ctor(const Args&) {
  bindClick(node().at("Button_faq"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::REDPACKET_RECHARGE);
  });
  shares_->init(REDBAG_RECHARGE_SEND_MIN, REDBAG_RECHARGE_SEND_MAX, "common_text_1828",
                [this] { updateCreateBtnTouchEnable(); });
  initPacketMessage(*message_);
  bindClick(node().at("Button_good"),
            [] { openPanel("itemDetailView", {propCtrl::kPaidPacketGifts}); });
  node().at("sprite_btn").showFrame(itemDesRead::getIcon(propCtrl::kPaidPacketGifts));
  // paidPacket::form() takes its node's parent for the loading mark, so this node has to be a
  // direct child of the form.
  payment_ = createView<paidPacket>(node().add(make<Node>()));
  payment_->init(receivers_, [this] { closseView(); });
}

void nodeMoney::initData(int itemId) {
  itemID_ = itemId;
  // Has to be set before choice_->init, which chooses entry 0 at once and so runs setInfaTbl on
  // these offers.
  offers_ = module<propCtrl>().getRechargeRedEnvelopesList();
  std::vector<std::string> amounts;
  for (const Value& offer : offers_.values()) amounts.push_back(thousandsText(offer["result"][2]));
  choice_ = createView<foldedChoice>(node().find("Panel_Sort_money"));
  choice_->init({.list = node().find("Panel_Sort_money"),
                 .row = node().find("Panel_Default_1"),
                 .button = node().find("Button_gold"),
                 .arrow = node().find("FLIP_Image_37")},
                amounts, [this](int index) { setInfaTbl(index); });
  Node& ground = node().at("Panel_1");
  ground.setSwallowsTouches(false);
  ground.onClick([this] { choice_->touchCloseSort(); });
}

// The index counts from 0 but offers_ from 1, so entry 0 of the list shows offers_[1]. The price
// goes on the lent button, which is why setBtnSend, which writes the plain label, must come before
// initData.
void nodeMoney::setInfaTbl(int index) {
  const Table offer = offers_[index + 1].table();
  setChildText(node(), "Text_dayTime", thousandsText(offer["result"][2]));
  if (btnSend)
    VornDSetRechargePriceString(*btnSend,
                                paymentManager::judgePrice(offer["rid"], offer["price"]).text);
  updateCreateBtnTouchEnable();
}

// A castle that is too low blocks the packet even while the form is incomplete, so the button is
// grey but can be tapped for the reason. setBtnSend asks this before initData has set itemID_;
// setInfaTbl asks again with the real item.
std::string nodeMoney::obstacle() const {
  const int needed = backpackltCtrl::getCastleLevelCond(itemID_);
  if (gGetCastleLv() >= needed) return {};
  const ShownLevel level = VornDGetBuildWarLv(needed);
  return i18n("notice_0122", {{"level", i18n("common_text_1948", {{"lv", level.lv}})},
                              {"itemID", itemDesRead::getName(itemID_)}});
}

void nodeMoney::send() {
  // Without offers nothing is chosen, and chosen() stays -1.
  if (choice_->chosen() < 0) return;
  payment_->send(offers_[choice_->chosen() + 1].table(), shares_->value(),
                 packetMessage(*message_));
}
