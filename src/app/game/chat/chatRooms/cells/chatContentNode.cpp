/*
 * Fills a message's bubble and fits the cell around it. Sizes travel through the ChatMeasures of
 * the record: the content and the bottom line store theirs there, then the bubble is filled, and
 * the cell takes over the bubble's width and height. The labels for the time and the tip are made
 * when there is first a text for them, and are reused when the cell gets another message.
 */
#include "app/game/chat/chatRooms/cells/chatContentNode.h"

void chatContentNode::ctor(const Args&) {
  bubble_ = createView<chatBubbleNode>();
  node().addChild(bubble_.node());
}

void chatContentNode::init(ChatRecord record) {
  data_ = record;
  // The order matters: the content's size has to be stored before the bubble is filled, and
  // alignContent() asks the bubble for positions, so it comes last.
  initContent(record);
  bubble_->init(record);
  setCellSize({bubble_->width, bubble_->height});
  alignContent();
}

void chatContentNode::setScroll(ScrollView* scroll) {
  chatBaseNode::setScroll(scroll);
  bubble_->setScroll(scroll);
}

void chatContentNode::alignContent() {
  if (time_) time_->setPosition(bubble_->getBottomPos());
  if (tip_) tip_->setPosition(bubble_->getBottomTipPos());
}

Text* chatContentNode::addLabel(std::string_view name, double fontSize) {
  auto label = make<Text>("", fontSize);
  label->setName(name);
  label->setAnchor(0, 0);
  return node().add(label, 1);
}

void chatContentNode::measureBottom(const ChatRecord& record, double fontSize, double gap) {
  ChatMeasures& measures = ChatMeasures::of(record);
  auto measured = [&](const std::string& text) {
    // An empty text gets a zero size without being measured.
    return text.empty() ? Size() : measureText(text, {.size = fontSize});
  };
  measures.bottomSize = measured(record.bottomText());
  measures.bottomTipSize = measured(measures.bottomTextTip);
  measures.bottomSepw = gap;
}

void chatContentNode::showBottom(const ChatRecord& record, double fontSize, double gap,
                                 Color color) {
  ChatMeasures& measures = ChatMeasures::of(record);
  showLine(time_, "time_text", record.bottomText(), fontSize, color);
  showLine(tip_, "bottom_tip_text", measures.bottomTextTip, fontSize, color);
  measureBottom(record, fontSize, gap);
}

// `label` refers to time_ or tip_, so a label created here is kept for the next message. An empty
// text hides an existing label and never creates one.
void chatContentNode::showLine(Text*& label, const char* name, const std::string& text,
                               double fontSize, Color color) {
  if (label) label->setVisible(!text.empty());
  if (text.empty()) return;
  if (!label) label = addLabel(name, fontSize);
  label->setFontSize(fontSize);
  label->setTextColor(color);
  label->setText(text);
}

Color skinColor(const Value& color, Color other) {
  if (!color.isTable()) return other;
  auto part = [&](const char* name) { return std::uint8_t(color[name].num()); };
  return {part("r"), part("g"), part("b")};
}
