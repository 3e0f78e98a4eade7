/*
 * Holds the choice between alliance and kingdom as one flag and makes two check boxes follow it.
 * Taps, the starting choice and a form's restriction go through changeType, so the boxes and the
 * flag agree. Before a packet is sent, check makes sure that there is an alliance to receive it,
 * and rememberChannel tells the chat manager where the packet goes. The functions at the end
 * prepare the forms' labels and message field.
 */
#include "app/game/chat/redPackets/packetReceivers.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatRedPacketMgr.h"
#include "app/state/alliance/allianceMgr.h"

VIEW_CLASS(packetReceivers);

void packetReceivers::ctor(const Args&) {
  // The handler ignores the new state: the chosen box can't be tapped, so a tap chooses the other
  // one.
  for (CheckBox* box : {&*alliance_, &*kingdom_})
    box->onSelect([this, isAlliance = box == &*alliance_](bool) {
      VornDPlaySound();
      changeType(isAlliance);
    });
  alliance_->hearWords(node().at("Text_alliance"));
  kingdom_->hearWords(node().at("Text_kingdom"));
  changeType(module<allianceMgr>().hasJoinAlliance());
}

// Chooses the alliance or the kingdom. The chosen box can't be tapped, so that one box is always
// chosen.
void packetReceivers::changeType(bool isAlliance) {
  isAlliance_ = isAlliance;
  alliance_->setSelected(isAlliance);
  kingdom_->setSelected(!isAlliance);
  alliance_->setTouchEnabled(!isAlliance);
  kingdom_->setTouchEnabled(isAlliance);
}

void packetReceivers::lock() {
  alliance_->setTouchEnabled(false);
  kingdom_->setTouchEnabled(false);
}

// Doesn't wait for the player's answer. The packet is held back, and the player has to tap send
// again after joining.
bool packetReceivers::check() const {
  if (!isAlliance_ || module<allianceMgr>().hasJoinAlliance()) return true;
  VornDShowMsgBox(i18n("common_text_1793"), i18n("common_text_068"), {},
                  onYes([] { openPanel("allianceJoinView"); }));
  return false;
}

void packetReceivers::rememberChannel() const {
  chatMgr<chatRedPacketMgr>().setSendRPChannel(isAlliance_ ? gChatChannel::ALLIANCE
                                                           : gChatChannel::KINGDOM);
}

// A label that the form lacks is skipped.
void showPacketLabels(const Node& form) {
  for (auto [label, text] : {std::pair{"Text_sendTo", "common_text_1833"},
                             {"Text_kingdom", "common_text_070"},
                             {"Text_alliance", "common_text_946"},
                             {"Text_goldTitle", "common_text_1827"},
                             {"Text_giftTitle", "common_text_1826"},
                             {"Text_msgTitle", "common_text_1998"}})
    if (form.find(label)) setChildText(form, label, i18n(text));
}

void initPacketMessage(TextField& field) {
  field.setMaxLength(gChatMaxLength::redPacketContent);
  field.setInputFlag(InputFlag::CapitalSentences);
  field.setPlaceholder(i18n("common_text_1832"));
  field.setFontSize(24);
  field.setAlign(Align(VornDFEditBoxR()));
}

// The default is also the field's placeholder, so an empty field sends the words it shows.
std::string packetMessage(const TextField& field) {
  return field.text().empty() ? i18n("common_text_1832") : field.text();
}
