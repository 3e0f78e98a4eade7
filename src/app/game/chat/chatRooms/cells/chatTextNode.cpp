/*
 * Shows a message as marked-up text whose links and pictures can be tapped. `measureSize` works
 * out the size before there is a cell and leaves it in the record's measures; `initContent` uses
 * it, or measures again if it was discarded. `showText` then fills the label and places the links,
 * and `onTextEvent` passes touches on to the handler of the rich text.
 */
#include "app/game/chat/chatRooms/cells/chatTextNode.h"

#include <algorithm>

#include "app/common/nodes/screenFit.h"
#include "app/constdef/edition.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

CHAT_CELL(chatTextNode, gChatNodeType::text);

namespace {

constexpr double kBottomGap = 10;
double maxtextw() { return gzym() ? 330 : 300; }

struct Letters {
  double fontsize = 24, bottomfontsize = 20;
  Color fontcolor = gzym() ? Color{25, 10, 0} : Color{255, 255, 255};
  Color bottomcolor = gzym() ? Color{25, 10, 0} : Color{125, 125, 125};
};

Letters lettersOf(const ChatRecord& record) {
  Letters letters;
  auto skin = chatSkinRead::getBubbleCfg(record.bubbleId());
  if (!skin) return letters;
  return {skin->fontsize(), skin->bottomfontsize(),
          skinColor(skin->fontcolor_rgb(), letters.fontcolor),
          skinColor(skin->bottomcolor_rgb(), letters.bottomcolor)};
}

// Adds a tenth, but at least 5 to the width and `leastHigher` to the height: a width of 40 becomes
// 45, and 100 becomes 110. A side of 0 stays 0.
Size widened(Size size, double leastHigher) {
  if (size.width > 0) size.width = std::max(size.width * 1.1, size.width + 5);
  if (size.height > 0) size.height = std::max(size.height * 1.1, size.height + leastHigher);
  return size;
}

Size measureContent(const std::string& text, double fontSize) {
  TextStyle style{.size = fontSize, .isMarkup = true};
  Size size = widened(measureText(text, style), 5);
  if (size.width >= maxtextw()) {
    style.area.width = maxtextw();
    size = measureText(text, style);
  }
  return widened(size, 10);
}

// Returns the size of a text that has changed since its row was measured. A short text gets more
// height than from `measureContent`.
Size measureAnew(const std::string& text, double fontSize) {
  const Size size = widened(measureText(text, {.size = fontSize, .isMarkup = true}), 10);
  if (size.width > 0 && size.width <= maxtextw()) return {size.width, size.height + 8};
  return measureContent(text, fontSize);
}

}  // namespace

Size chatTextNode::measureSize(const ChatRecord& record) {
  Letters letters = lettersOf(record);
  ChatMeasures::of(record).contentSize = measureContent(record.text(), letters.fontsize);
  measureBottom(record, letters.bottomfontsize, kBottomGap);
  return chatBubbleNode::measureSize(record);
}

void chatTextNode::ctor(const Args& params) {
  chatContentNode::ctor(params);
  Text* label = addLabel("chat_content", Letters().fontsize);
  label->setMarkup(true);
  label->setTextArea({maxtextw(), 0});
  label->setVerticalAlign(VerticalAlign::Center);
  label->setSwallowsTouches(false);
  label->onTouch([this](const Touch& touch) { onTextEvent(touch); });
  text_ = HtmlRichText::create(label);
  text_->enableCache(true);
}

void chatTextNode::initContent(const ChatRecord& record) {
  Letters letters = lettersOf(record);
  // `size` refers to the kept measurement, so a new size is stored with the record too. `showText`
  // reads it from there and needs it filled.
  std::optional<Size>& size = ChatMeasures::of(record).contentSize;
  if (!size) size = measureAnew(record.text(), letters.fontsize);
  Text& label = text_->label();
  label.setAlign(textAlignOf(record));
  label.setTextColor(letters.fontcolor);
  label.setFontSize(letters.fontsize);
  showText(record);
  showBottom(record, letters.bottomfontsize, kBottomGap, letters.bottomcolor);
}

// The places of links and pictures are computed once for each text, and kept with the record.
void chatTextNode::showText(const ChatRecord& record) {
  ChatRecord kept = record;
  bool isTranslated = record.isShowTranslate().isTrue();
  // The translation and the original keep separate places, since those found for one text don't
  // fit the other.
  Value places = isTranslated ? record.tMetaInfo() : record.metaInfo();
  text_->setIsDebugEnable(isDebug(record));
  // The links of the previous message go before the text changes, so that they don't remain over
  // the new one.
  text_->setMetaInfos(Table());
  text_->cleanRichNodes();
  text_->label().setSize(*ChatMeasures::of(record).contentSize);
  text_->label().setText(record.text());
  if (!places.isTable()) {
    // The places depend on how the text is laid out, so the label must have its size and text by
    // now.
    places = text_->getVirtualRendererMetaInfos();
    isTranslated ? kept.tMetaInfo(places) : kept.metaInfo(places);
  }
  text_->setMetaInfos(places);
  text_->generateAllRichNodes();
}

void chatTextNode::alignContent() {
  chatContentNode::alignContent();
  text_->label().setPosition(bubble().getContentPos());
}

void chatTextNode::onTextEvent(const Touch& touch) {
  // The end of a drag isn't passed on, nor that of a tap where the list doesn't show the text.
  // Outside a list the second check is skipped.
  bool isTap = touch.phase == TouchPhase::Ended && touch.isTap() &&
               (!scroll() || VornDIsNodeVisibleOnScroll(text_->label(), scroll(), touch));
  if (touch.phase == TouchPhase::Began || isTap) richHandle_(*text_, touch);
}
