/*
 * Builds the name line, the bubble and the emoticon that make up a chat row beside the head.
 * Constructors create the nodes once, and initWithData() fills them, measures the result and sets
 * the part's own size. The row reads that size to arrange its parts, so a part has to be filled
 * before the row is laid out.
 */
#include "app/game/chat/chatRooms/older/playerChatParts.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/state/chat/chatDesRead.h"
#include "engine/scene/action.h"

VIEW_CLASS(playerNameBox);
VIEW_CLASS(playerChatContent);
VIEW_CLASS(playerChatEmotion);

namespace {

constexpr double kNameSize = 20, kTextSize = 22, kInfoSize = 16;
constexpr double kMostWidth = 400, kIconSide = 32;
// The margins around the content, and the gaps between its parts.
constexpr double kEdge = 16, kTop = 6, kGap = 6, kLineGap = 2;
constexpr Size kEmoticon{124, 94};
constexpr Color kInk{42, 26, 12}, kHint{110, 90, 66}, kGold{160, 92, 10};
constexpr double kBlink = 0.3;

}  // namespace

Ref<Node> playerChatPart::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>(classKey());
}

Text* playerChatPart::addText(double fontSize, Color color) {
  auto text = make<Text>();
  text->setFontSize(fontSize);
  text->setTextColor(color);
  text->setAnchor(0, 0);
  return node().add(text, 1);
}

// ---- the name line

void playerNameBox::ctor(const Args&) {
  badge_ = addText(kNameSize, kGold);
  name_ = addText(kNameSize, kInk);
}

void playerNameBox::initWithData(const Line& line) {
  // GM takes precedence over VIP, so a GM with a VIP level shows just "GM".
  std::string badge = line.isGM ? "GM" : line.isVip ? "VIP" + std::to_string(line.vipLv) : "";
  badge_->setText(badge);
  badge_->setVisible(!badge.empty());
  name_->setText(line.kid ? "#" + std::to_string(line.kid) + " " + line.name : line.name);
  // Needs the badge's text to be set already. With a badge 50 wide and a name 100 wide, the name
  // starts at 56 and the line is 156 wide. In the mirrored layout the name starts at 0 and the
  // badge at 106, with the same total.
  const double gap = badge.empty() ? 0 : badge_->width() + kGap;
  badge_->setX(VornDFIsRA() ? name_->width() + kGap : 0);
  name_->setX(VornDFIsRA() ? 0 : gap);
  node().setSize({gap + name_->width(), name_->height()});
}

// ---- the content

void playerChatContent::ctor(const Args&) {
  bubble_ = node().add(make<Image>("chat_bubble_other.png"));
  bubble_->setAnchor(0, 0);
  icon_ = node().add(make<Image>("chat_btn_voice.png"), 1);
  icon_->setSize({kIconSide, kIconSide});
  text_ = addText(kTextSize, kInk);
  text_->setAlign(Align(VornDFLabelR()));
  info_ = addText(kInfoSize, kHint);
  for (Node* text : {text_, info_}) text->setAnchor(VornDFAPForRight(0, 0));
}

void playerChatContent::initWithData(const ChatRecord& record, const std::string& content,
                                     const std::string& info, std::optional<Size> labelSize) {
  const bool isVoice = record.dataType() == gChatDataType::dataType_audio,
             isPacket = record.dataType() == gChatDataType::dataType_red_packet;
  // The text is measured unwrapped first. If it is 650 wide, the width becomes 400 and the height
  // is measured again with wrapping at 400.
  if (!labelSize) {
    TextStyle style{.size = kTextSize};
    labelSize = measureText(content, style);
    style.area.width = kMostWidth;
    if (labelSize->width > kMostWidth)
      labelSize = Size{kMostWidth, measureText(content, style).height};
  }
  labelSize_ = *labelSize;
  // A width of 0 leaves shorter text unwrapped; text that reaches 400 wraps there.
  text_->setTextArea({labelSize_.width < kMostWidth ? 0 : kMostWidth, 0});
  text_->setText(content);
  info_->setText(info);
  const double iconRoom = isVoice || isPacket ? kIconSide + kGap : 0;
  const Size size{std::max(labelSize_.width + iconRoom, info_->width()) + 2 * kEdge,
                  std::max(labelSize_.height, iconRoom ? kIconSide : 0) + kLineGap +
                      info_->height() + 2 * kTop};
  node().setSize(size);
  // Mirroring swaps the sides, so there align 0 counts as the player's own message.
  const bool isSelf = (record.align() == 1) != VornDFIsRA();
  bubble_->setFrame(isPacket ? "chat_bubble_red_packet.png"
                    : isSelf ? "chat_bubble_self.png"
                             : "chat_bubble_other.png");
  bubble_->setSize(size);
  icon_->setVisible(iconRoom > 0);
  if (isPacket) icon_->setFrame("chat_icon_packet.png");
  if (isVoice) icon_->setFrame("chat_btn_voice.png");
  const double bottom = kTop + info_->height() + kLineGap;
  // Positions are worked out for the unmirrored layout and turned over within the bubble's width
  // when needed. The text anchors set in the constructor follow the same direction.
  const auto across = [&](double x) { return VornDFPosXForRight(x, size.width); };
  icon_->setPosition(across(kEdge + kIconSide / 2), bottom + kIconSide / 2);
  text_->setPosition(across(kEdge + iconRoom), bottom);
  info_->setPosition(across(size.width - kEdge - info_->width()), kTop);
  // A bubble filled again must not go on blinking for its earlier message.
  stopPlayAudioAnim();
}

void playerChatContent::showPlayAudioAnim() {
  icon_->stopActions();
  icon_->run(repeatForever(sequence({fadeTo(kBlink, 90), fadeTo(kBlink, 255)})));
}

void playerChatContent::stopPlayAudioAnim() {
  icon_->stopActions();
  // Stopping can catch the icon half faded, so full opacity is restored.
  icon_->setOpacity(255);
}

// ---- an emoticon

void playerChatEmotion::ctor(const Args&) {
  picture_ = node().add(make<Image>("chat_face_1.png"));
  picture_->setSize({kEmoticon.height, kEmoticon.height});
  info_ = addText(kInfoSize, kHint);
}

void playerChatEmotion::initWithData(const ChatRecord& record, const std::string& info) {
  // Emoticons without a package id are looked up in the default package.
  const Value group = record.packetId().isTrue() ? record.packetId() : Value(gDefaultPackageId);
  picture_->setFrame(chatDesRead::getEmotionImgByName(group, record.content()));
  info_->setText(info);
  // The picture is 94 square, but the part is at least 124 wide, and wider if the info line needs
  // it.
  const double width = std::max(kEmoticon.width, info_->width());
  node().setSize({width, kEmoticon.height + kGap + info_->height()});
  info_->setPosition((width - info_->width()) / 2, 0);
  picture_->setPosition(width / 2, info_->height() + kGap + kEmoticon.height / 2);
}
