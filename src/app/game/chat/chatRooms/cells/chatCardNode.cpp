/*
 * Measures and draws cards that hold a text alone or a text beside a packet's picture. measureCard
 * and showCard serve both kinds; a Shape tells them how wide the text may become and how much room
 * the picture takes. The text's measured size is kept in ChatMeasures and later given to the
 * label, so that the label and the bubble match. alignContent then places the parts from the
 * corners that the bubble has worked out.
 */
#include "app/game/chat/chatRooms/cells/chatCardNode.h"

#include <algorithm>

#include "app/constdef/chat/chatDataDef.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/state/chat/rechargeRedEnvelopesltCtrl.h"
#include "app/state/chat/redPackageRead.h"

CHAT_CELL(chatReqHelpNode, gChatNodeType::reqhelp, gChatNodeType::troy);
CHAT_CELL(chatRedPacketNode, gChatNodeType::redpacket, gChatNodeType::goldredpacket);

namespace {

constexpr double kTextSize = 22, kBottomSize = 20, kBottomGap = 10;
constexpr Color kBottom{125, 125, 125};
constexpr Color kDimmed{220, 220, 220};
constexpr double kDimmedOpacity = 220;

constexpr double kIconScale = 0.6, kIconWidth = 41, kIconSide = 10;
constexpr double kMaxText = 300, kPacketText = 229;
// The picture takes 41 + 2 * 10 = 61 points across, so a text of the full 229 makes the content
// 290 wide.
constexpr Size kIcon{kIconWidth + 2 * kIconSide, 62 + 5 + 5};

}  // namespace

// ---- cards with a text

Size chatReqHelpNode::measureSize(const ChatRecord& record) {
  return measureCard(record, record.text(), {kMaxText, {}});
}

Size chatReqHelpNode::measureCard(const ChatRecord& record, const std::string& text,
                                  const Shape& shape) {
  ChatMeasures& measures = ChatMeasures::of(record);
  TextStyle style{.size = kTextSize, .isMarkup = true};
  Size size = measureText(text, style);
  // The first measurement has no limit, so a text of 120 keeps its width. One of 500 reaches the
  // limit of 300 and is measured again with line breaks.
  if (size.width >= shape.maxText) {
    style.area.width = shape.maxText;
    size = measureText(text, style);
  }
  measures.textContentSize = size;
  measures.contentSize =
      Size{size.width + shape.icon.width, std::max(size.height, shape.icon.height)};
  // Has to come before the bubble's measureSize, which reads the size of the bottom line.
  measureBottom(record, kBottomSize, kBottomGap);
  return chatBubbleNode::measureSize(record);
}

void chatReqHelpNode::ctor(const Args& params) {
  chatContentNode::ctor(params);
  text_ = addLabel("text_card", kTextSize);
  text_->setAnchor(0.5, 0.5);
  text_->setMarkup(true);
  text_->setVerticalAlign(VerticalAlign::Center);
}

void chatReqHelpNode::initContent(const ChatRecord& record) {
  showCard(record, record.text(), {kMaxText, {}});
}

void chatReqHelpNode::showCard(const ChatRecord& record, const std::string& text,
                               const Shape& shape) {
  ChatMeasures& measures = ChatMeasures::of(record);
  // The label needs textContentSize below, so it is measured here if that hasn't happened yet.
  if (!measures.textContentSize) measureCard(record, text, shape);
  auto skin = chatSkinRead::getBubbleCfg(record.bubbleId());
  text_->setTextArea({shape.maxText, 0});
  text_->setAlign(textAlignOf(record));
  text_->setTextColor(skin ? skinColor(skin->fontcolor_rgb(), {}) : Color());
  text_->setText(text);
  // The text area sets where lines break, and the measured size then replaces it as the label's
  // extent. alignContent relies on this width.
  text_->setSize(*measures.textContentSize);
  showBottom(record, kBottomSize, kBottomGap,
             skin ? skinColor(skin->bottomcolor_rgb(), kBottom) : kBottom);
}

void chatReqHelpNode::alignContent() {
  chatContentNode::alignContent();
  // The text lies at the end away from a picture. Without a picture the content is as wide as the
  // text, so both cases give the same place.
  double half = text_->width() / 2;
  bool isRA = data_.table["isRA"].isTrue();
  Point left = bubble().getContentPos(), right = bubble().getContentPosRB();
  text_->setPosition(isRA ? left.x + half : right.x - half,
                     left.y + ChatMeasures::of(data_).contentSize->height / 2);
}

// Also restores the full color and opacity, since a reused cell may have been dimmed for its
// previous message.
void chatReqHelpNode::setIsClaimed(bool isClaimed) {
  node().setColor(isClaimed ? kDimmed : Color());
  node().setOpacity(isClaimed ? kDimmedOpacity : 255);
}

// ---- red packets

namespace {

// Measuring and showing both take the text from here. If they differed, the bubble wouldn't fit
// its text.
std::string packetText(const ChatRecord& record) {
  const std::string phrase = rechargeRedEnvelopesltCtrl::phraseOf(record.serverMsg()["content"]);
  return phrase.empty() ? record.text() : phrase;
}

}  // namespace

Size chatRedPacketNode::measureSize(const ChatRecord& record) {
  return measureCard(record, packetText(record), {kPacketText, kIcon});
}

void chatRedPacketNode::ctor(const Args& params) {
  chatReqHelpNode::ctor(params);
  icon_ = node().add(make<Sprite>(), 1);
  icon_->setScale(kIconScale);
  node().fields().set("allows", "mirror: the packet stands left of its text in every language");
}

void chatRedPacketNode::initContent(const ChatRecord& record) {
  bool isSuper = record.bubbleId() == gBubbleId::BUBBLE_ID_SUPER_PACKET;
  std::string icon = isSuper ? "8053.png" : "8005.png";
  RedPacketInfo info = record.serverMsg()["content"]["redPacketInfo"];
  // A type other than 0 decides the picture. The choice by bubbleId above remains for packets
  // without a type.
  if (int type = info.redEnvelopesType()) icon = redPackageRead::getIcon(type);
  icon_->setFrame(icon);
  showCard(record, packetText(record), {kPacketText, kIcon});
}

void chatRedPacketNode::alignContent() {
  chatReqHelpNode::alignContent();
  bool isRA = data_.table["isRA"].isTrue();
  // This is 41 / 2 + 10 = 30.5, the middle of the 61 points that measureCard has reserved for the
  // picture.
  double side = kIconWidth / 2 + kIconSide;
  Point left = bubble().getContentPos(), right = bubble().getContentPosRB();
  icon_->setFlipped(!isRA, false);
  icon_->setPosition(isRA ? right.x - side : left.x + side,
                     left.y + ChatMeasures::of(data_).contentSize->height / 2);
}
