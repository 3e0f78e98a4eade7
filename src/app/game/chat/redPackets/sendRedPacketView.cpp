// The older screen that sends a red packet with the player's own gold. Nothing opens it any more:
// sendRedPacketNewView has taken its place.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/chat/redPackets/amountField.h"
#include "app/game/chat/redPackets/packetReceivers.h"
#include "app/game/chat/redPackets/sendRedPacketGiftSingle.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/widgets/button.h"

class sendRedPacketView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& itemID) override { itemID_ = itemID[0]; }

 private:
  void updateCreateBtnTouchEnable();
  void btnClickCallBack();
  void send(int gold, int shares);

  Value itemID_ = 0;
  Handle<packetReceivers> receivers_;
  Handle<amountField> shares_, gold_;
  Child<Button> send_{this, "Button_send"};
  Child<TextField> message_{this, "editbox_gift"};
};

VIEW_CLASS(sendRedPacketView);
VIEW_SAMPLE(sendRedPacketView, [] { return Args{kGoldPacket}; });

void sendRedPacketView::ctor(const Args&) {
  isHaveTextField = true;
  showTitle(*this, i18n("common_text_1825"));
  showPacketLabels(node());
  receivers_ = createView<packetReceivers>(node().find("Node_channels"));
  gold_ = createView<amountField>(node().find("TextField_gold"));
  gold_->init(REDBAG_GOLD_MIN, REDBAG_GOLD_MAX, "common_text_1829",
              [this] { updateCreateBtnTouchEnable(); });
  shares_ = createView<amountField>(node().find("TextField_gift"));
  shares_->init(REDBAG_GOLD_SEND_MIN, REDBAG_GOLD_SEND_MAX, "common_text_1828",
                [this] { updateCreateBtnTouchEnable(); });
  gold_->setCapsAtOnce();
  shares_->setCapsAtOnce();
  initPacketMessage(*message_);
  bindClick(*send_, [this] { btnClickCallBack(); });
  bindClick(node().at("Button_help"),
            [] { userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::GOLD_GIFT); });
  updateCreateBtnTouchEnable();
}

void sendRedPacketView::updateCreateBtnTouchEnable() {
  send_->setEnabled(!shares_->isEmpty() && !gold_->isEmpty());
}

void sendRedPacketView::btnClickCallBack() {
  const int gold = gold_->check(), shares = shares_->check();
  if (!receivers_->check() || !VornDEnoughGold(gold)) return;
  VornDShowMsgBox(i18n("common_text_1831", {{"gold", thousandsText(gold)}}),
                  i18n("common_text_054"), {},
                  onYes(own([this, gold, shares] { send(gold, shares); })));
}

void sendRedPacketView::send(int gold, int shares) {
  receivers_->rememberChannel();
  module<backpackCtrl>().reqUseItem(itemID_, 1,
                                    Table{{"gold", gold},
                                          {"num", shares},
                                          {"text", packetMessage(*message_)},
                                          {"type", receivers_->type()},
                                          {"uid", VornDGetMyUid()}});
  closePanel();
}
