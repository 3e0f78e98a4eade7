/*
 * Lays out a message as a row of parts that all exist in the layout from the start. For each new
 * message updateData empties line_, lets the head, writer and content steps add the parts they
 * need, and then has reArrangeNodes place these and hide the rest. The order of the steps is the
 * order on screen, and it also decides who gets the space, since each text is cut to the width
 * that earlier parts have left. A subclass joins in through updateContent_Head, limitWidth and
 * showDefaultTip.
 */
#include "app/game/chat/chatRooms/strip/chatMainUIViewBox.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/textCut.h"
#include "app/common/nodes/nodeScaling.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/chat/redPackageRead.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/player/vipLocalData.h"

VIEW_CLASS(chatMainUIViewBox);

namespace {

constexpr double kFontSize = 20, kMiddleY = 20;
constexpr double kGap = 2, kNameGap = 10;
constexpr double kLeastEquip = 20, kPacketIcon = 40, kBadge = 32;

// The scale may be negative on a mirrored part, but the width must not be.
double widthOf(const Node& part) { return part.width() * std::abs(part.scaleX()); }

// Puts a text on one line.
std::string flat(std::string_view text) {
  // Trimming first keeps line breaks at the ends from turning into commas. Inside, "a\r\nb"
  // becomes "a,b", as only the '\n' leaves a mark.
  std::string line;
  for (char c : ascii::trimmed(text))
    if (c == '\n')
      line += ',';
    else if (c != '\r')
      line += c;
  return line;
}

std::string cut(double width, const std::string& text) {
  return VornDConvertOmissionText(width, text, kFontSize, {}, true).text;
}

// Takes the simple content if there is one, else the full content. A translation replaces either,
// but only if it is switched on for the record and has a text in the player's chosen language.
std::string messageText(const ChatRecord& record) {
  Value simple = record.contentSimple();
  std::string text = simple.isNothing() ? record.content() : simple.text();
  if (record.isShowTranslate().isTrue() && record.translation().isTable()) {
    auto translated =
        Translation(record.translation()).textIn(module<settingCtrl>().getTranslateLanguage());
    if (translated) text = *translated;
  }
  // Names in system messages are escaped for markup, which this line doesn't use.
  return record.isSysMsg() ? VornDNormalEscape(text) : text;
}

}  // namespace

void chatMainUIViewBox::ctor(const Args&) { showDefaultTip(); }

void chatMainUIViewBox::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_UPDATE_CHAT_BOX", [this](const Table& m) { updateData(m); });
  VornDAddMessage(this, "MESSAGE_CHAT_TRANSLATION_CHANGED",
                  [this](const Table& m) { onTranslationChanged(m); });
}

void chatMainUIViewBox::initWithData(const Table& data) {
  chatChannel = data["chatChannel"].integer();
  chatSet = gChatSet::TOTAL;
  // Channel 0 means that none is set; updateData drops everything in that state too.
  if (!chatChannel) return;
  updateData({{"chatChannel", chatChannel}, {"chatSet", chatSet}, {"content", newest()}});
}

ChatRecord chatMainUIViewBox::newest() const {
  return chatMgr<chatDataMgr>().getNewest({chatChannel, chatSet});
}

void chatMainUIViewBox::updateData(const Table& data) {
  Value set = data["chatSet"];
  if (!chatChannel || data["chatChannel"] != chatChannel) return;
  // A message without a chatSet passes, which onTranslationChanged relies on; one with another set
  // is not for this line.
  if (!set.isNothing() && set != chatSet) return;
  curData = data["content"];
  // An empty record means that the channel has no message, so the default tip takes the place of
  // the line.
  if (curData.table.isEmpty()) return showDefaultTip();
  clearLine();
  updateContent_Head(curData);
  addWriter(curData);
  addContent(curData);
  reArrangeNodes();
}

void chatMainUIViewBox::showDefaultTip() {
  clearLine();
  text_->setText(i18n("common_text_543"));
  add(*text_);
  reArrangeNodes();
}

// The message may carry many translations. Only the one for the record on display matters, so the
// loop ends once it is found.
void chatMainUIViewBox::onTranslationChanged(const Table& message) {
  if (message["chatChannel"] != chatChannel || curData.table.isEmpty()) return;
  for (const Value& translation : message["translationList"].table().values()) {
    if (translation["chatId"].num() != double(curData.chatId())) continue;
    curData.translation(translation);
    if (Value isShown = message["isShowTranslate"]; !isShown.isNothing())
      curData.isShowTranslate(isShown);
    updateData({{"chatChannel", chatChannel}, {"content", newest()}});
    return;
  }
}

// ---- contents of the line

void chatMainUIViewBox::addWriter(const ChatRecord& record) {
  if (record.isVip()) {
    spriteVip_->setFrame(vipLocalData::getVipChatSprite(record.vipLv().integer()));
    // Scaled before it is added, because widthLeft counts the scaled width.
    VornDSetBestScale(*spriteVip_, {kBadge, kBadge});
    add(*spriteVip_);
  }
  std::string name = record.nickName();
  if (chatChannel != gChatChannel::ALLIANCE)
    name = mailFunctions::getWrappedName(record.alliance(), name);
  // Replaces the whole name, including the alliance, for a player who has logged out; the kingdom
  // may still be appended below.
  if (gCheckLogout(record.playerId())) name = gLogoutName(record.playerId());
  Value kid = record.kid();
  bool isMixed = chatChannel == gChatChannel::KINGDOM || chatChannel == gChatChannel::AREA;
  // Only KINGDOM and AREA mark writers from elsewhere: to a player of kingdom 7, a writer with kid
  // 12 appears as "name#12", and one with kid 7 without a number.
  if (isMixed && !kid.isNothing() && kid.num() != module<gametop>().getKingdomID())
    name += "#" + kid.text();
  name_->setText(captionText(name));
  add(*name_);
}

void chatMainUIViewBox::addContent(const ChatRecord& record) {
  using namespace gChatDataType;
  switch (record.dataType()) {
    case dataType_emotion:
      addText(i18n("common_text_2869"));
      return;
    case dataType_audio:
      addText(i18n("common_text_2054"));
      return;
    case dataType_equip_create:
    case dataType_equip_share:
      return addEquipment(record);
    case dataType_red_packet:
      return addPacket(record);
  }
  // The original content goes before everything in messageText, including a translation.
  Value original = record.oriContent();
  addText(original.isNothing() ? messageText(record) : original.text());
}

void chatMainUIViewBox::addEquipment(const ChatRecord& record) {
  // The name of the equipment follows the message only if that fit whole and at least 20 remain;
  // after a cut text it would read as part of it.
  if (!addText(messageText(record)) || widthLeft() < kLeastEquip) return;
  Value made = record.customData();
  Table color = equipDesRead::getAttrColor(made["qly"]);
  auto part = [&](const char* name) { return std::uint8_t(color[name].num()); };
  equip_->setText(cut(widthLeft(), equipDesRead::getName(made["eid"])));
  equip_->setTextColor({part("r"), part("g"), part("b")});
  add(*equip_);
}

void chatMainUIViewBox::addPacket(const ChatRecord& record) {
  RedPacketInfo info = record.customData()["redPacketInfo"];
  // Raises a type below 1 to 1, so that the text and the icon are looked up with the same lowest
  // type.
  int type = std::max(info.redEnvelopesType(), 1);
  // The name is left out of the text, since addWriter has already put the writer on the line.
  addText(i18n(redPackageRead::getDesKey(type), {{"name", ""}}));
  if (widthLeft() < kPacketIcon) return;
  icon_->setFrame(redPackageRead::getIcon(type));
  VornDSetBestScale(*icon_, {kPacketIcon, kPacketIcon});
  add(*icon_);
}

bool chatMainUIViewBox::addText(const std::string& text) {
  // The text is flattened before it is cut, so the comparison below tells only about the cut and
  // not about line breaks.
  std::string whole = flat(text), shown = cut(widthLeft(), whole);
  text_->setText(shown);
  add(*text_);
  return shown == whole;
}

// With a badge 32 wide and a name 120 wide on the line, 480 - 152 = 328 remain for the next part.
// Parts must therefore have their final text and scale when they are added.
double chatMainUIViewBox::widthLeft() const {
  double width = limitWidth;
  for (const Node* part : line_) width -= widthOf(*part);
  return width;
}

void chatMainUIViewBox::reArrangeNodes() {
  // Hides everything first, so that a badge, icon or equipment name from the message before
  // doesn't stay behind.
  for (const Ref<Node>& part : area_->children()) part->setVisible(false);
  bool isRA = VornDFIsRA();
  // From right to left the row starts at the right edge, each part hangs by its right side, and x
  // shrinks instead of growing.
  double x = isRA ? area_->width() : 0;
  for (Node* part : line_) {
    part->setVisible(true);
    part->setAnchor(isRA ? 1 : 0, 0.5);
    part->setPosition(x, kMiddleY);
    // After a name 100 wide the next part starts 112 further on: 100 + 2 + 10. Other parts get
    // only the gap of 2.
    double step = widthOf(*part) + kGap + (part == &*name_ ? kNameGap : 0);
    x += isRA ? -step : step;
  }
}
