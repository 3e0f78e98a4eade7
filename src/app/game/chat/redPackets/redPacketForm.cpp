/*
 * Runs the common course of sending and leaves the fields, the obstacle and the sending itself to
 * the form of each kind. The screen creates a form, then calls setBtnSend, setCrunPanel and
 * initData in this order. A tap goes through btnSendCallback, which corrects the numbers, looks
 * for an obstacle and calls the form's send; that leads to useItem or, for a paid packet, to
 * paidPacket. foldedChoice is the list from which the player picks an offer or a phrase.
 */
#include "app/game/chat/redPackets/redPacketForm.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/services/sound.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/scene/touch.h"

VIEW_CLASS(foldedChoice);

void redPacketForm::construct() {
  baseView::construct();
  showPacketLabels(node());
  setChildText(node(), "Text_title", i18n("skydrop_title_8"));
  receivers_ = createView<packetReceivers>(node().find("Node_channels"));
  shares_ = createView<amountField>(node().find("editbox_num"));
}

void redPacketForm::setCrunPanel(basePanel& screen) { screen_ = Weak<View>(&screen); }

void redPacketForm::setBtnSend(Button& button) {
  btnSend = &button;
  // Also removes the price that the previous form may have written on the button.
  VornDSetRechargePriceString(button, i18n("common_text_073"), true);
  button.onTouch(own([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) btnSendCallback();
  }));
  updateCreateBtnTouchEnable();
}

void redPacketForm::btnSendCallback() {
  if (VornDGetLoading(this)) return;  // a packet is already being sent
  VornDPlaySound();
  // Can be false, because on a battlefield an incomplete form doesn't dim the button.
  const bool wasFilled = isFilled();
  // Comes after isFilled, because the check can write a number into an empty field, which would
  // then count as filled in.
  checkValid();
  if (const std::string reason = obstacle(); !reason.empty())
    return void(VornDShowMsgBox(reason, i18n("common_text_204")));
  // The receivers' check opens a box of its own when it fails, so it is asked last and for a
  // complete form only.
  if (wasFilled && receivers_->check()) send();
}

// Makes the send button grey if something prevents sending. A tap on the grey button tells the
// player the reason.
void redPacketForm::updateCreateBtnTouchEnable() {
  if (!btnSend || allianceDesRead::getPlayerBattleGroundMigration()) return;
  const bool isBlocked = !obstacle().empty();
  // A complete form without an obstacle gives a bright button, an obstacle a grey one that can
  // still be tapped, and an incomplete form without an obstacle a grey one that can't.
  btnSend->setTouchEnabled(isFilled() || isBlocked);
  btnSend->setBright(isFilled() && !isBlocked);
}

void redPacketForm::useItem(double gold, const std::string& text, const Table& more) {
  Table packet{{"gold", gold},
               {"num", shares_->value()},
               {"text", text},
               {"type", receivers_->type()},
               {"uid", VornDGetMyUid()}};
  packet.merge(more);
  receivers_->rememberChannel();
  VornDCreatrNewLoading(this);
  module<backpackCtrl>().reqUseItem(itemID_, 1, packet).then(own([this](const Answer& answer) {
    // Needed on failure too, as btnSendCallback refuses taps while the loading mark is there.
    VornDCloseLoading(this);
    if (answer.isDone()) closseView();
  }));
}

void redPacketForm::closseView() {
  if (auto* screen = dynamic_cast<basePanel*>(screen_.get())) screen->closePanel();
}

// ---- the folded list

void foldedChoice::init(const Parts& parts, const std::vector<std::string>& texts,
                        Fn<void(int)> chosen) {
  constexpr double kPitch = 38, kAbove = 10;
  parts_ = parts;
  handler_ = std::move(chosen);
  // Three texts give 3 * 38 + 20 = 134, and their rows stand at y 86, 48 and 10, the first on top.
  const double height = double(texts.size()) * kPitch + 2 * kAbove;
  parts_.list->setSize(parts_.list->width(), height);
  for (int i = 0; i < int(texts.size()); ++i) {
    Ref<Node> row = parts_.row->clone();
    row->setVisible(true);
    row->setPosition(parts_.row->x(), height - kAbove - kPitch * (i + 1));
    setChildText(*row, "Text_Sort_Desc", texts[std::size_t(i)]);
    row->at("Panel_bg").setTouchEnabled(false);
    bindClick(*row, [this, i] {
      showSort(false);
      choose(i);
    });
    parts_.list->addChild(row);
    rows_.push_back(row.get());
  }
  parts_.row->setVisible(false);
  bindClick(*parts_.button, [this] { showSort(!parts_.list->isVisible()); });
  showSort(false);
  // Runs the handler already during init, so callers must have their data ready. Without texts,
  // chosen() stays -1.
  if (!rows_.empty()) choose(0);
}

void foldedChoice::showSort(bool isOpen) {
  parts_.list->setVisible(isOpen);
  // The arrow of the open list points down.
  parts_.arrow->setRotation(!isOpen ? 0 : VornDFIsRA() ? -90 : 90);
}

void foldedChoice::touchCloseSort() {
  // The forms call this on taps on their ground, so a closed list must not make a sound.
  if (!parts_.list->isVisible()) return;
  VornDPlaySound();
  showSort(false);
}

void foldedChoice::choose(int index) {
  constexpr Color kChosen{255, 226, 122}, kOther{243, 227, 192};
  // Stored before the handler runs, so that the handler can rely on chosen().
  chosen_ = index;
  for (int i = 0; i < int(rows_.size()); ++i) {
    Node& row = *rows_[std::size_t(i)];
    row.at("Panel_bg").setVisible(i == index);
    row.at<Text>("Text_Sort_Desc").setTextColor(i == index ? kChosen : kOther);
  }
  handler_(index);
}
