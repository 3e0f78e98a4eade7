// The form of a red packet with the player's own gold.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/chat/redPackets/redPacketForm.h"

// Gold and shares must both be entered before the form counts as filled in. The message may stay
// empty, as packetMessage then supplies the default words.
class nodeGift : public redPacketForm {
 public:
  void ctor(const Args& params) override;
  void initData(int itemID) override { itemID_ = itemID; }

 protected:
  bool isFilled() const override { return !shares_->isEmpty() && !gold_->isEmpty(); }
  void checkValid() override;
  void send() override;

 private:
  Handle<amountField> gold_;
  Child<TextField> message_{this, "editbox_gift"};
};

VIEW_CLASS(nodeGift, .isPart = true);

// Relies on shares_, which redPacketForm::construct creates. The send button isn't lent yet at
// this point, so updateCreateBtnTouchEnable would return at once; setBtnSend calls it again later.
void nodeGift::ctor(const Args&) {
  setChildText(node(), "Text_goldDes", i18n("skydrop_des_16") + "\n" + i18n("skydrop_des_18"));
  bindClick(node().at("Button_faq"),
            [] { userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::GOLD_GIFT); });
  gold_ = createView<amountField>(node().find("editbox_gold"));
  gold_->init(REDBAG_GOLD_MIN, REDBAG_GOLD_MAX, "common_text_1829",
              [this] { updateCreateBtnTouchEnable(); });
  shares_->init(REDBAG_GOLD_SEND_MIN, REDBAG_GOLD_SEND_MAX, "common_text_1828",
                [this] { updateCreateBtnTouchEnable(); });
  initPacketMessage(*message_);
  if (!gzym()) return;
  VornDAutoScaleLabel(node().find("Text_kingdom"), 200);
  VornDAutoScaleLabel(node().find("Text_alliance"), 130);
}

// The base corrects the shares alone, so the override has to repeat that before it corrects the
// gold.
void nodeGift::checkValid() {
  shares_->check();
  gold_->check();
}

// btnSendCallback has run checkValid before this, so the gold is within its limits. The amount is
// copied into the callback, so the sum the player confirms is the sum that is sent; the message is
// read after the confirmation.
void nodeGift::send() {
  const int gold = gold_->value();
  if (!VornDEnoughGold(gold)) return;
  VornDShowMsgBox(i18n("common_text_1831", {{"gold", thousandsText(gold)}}),
                  i18n("common_text_054"), {},
                  onYes(own([this, gold] { useItem(gold, packetMessage(*message_)); })));
}
