/*
 * Tests the rows of the chat: that they take up the size measured for them beforehand, react to
 * taps and can be reused. show() measures a record, puts it into a row on the stage and compares
 * both sizes, so each test that shows a line checks this too. Records come from the chat's
 * channels by their words or type. Copies of a record share its data, so what measuring or
 * translating adds can be read from any of them.
 */
#include "app/facade/chat/chatTest.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/game/chat/chatRooms/cells/chatBubbleNode.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/scene/stage.h"

namespace {

class ChatCellsTest : public ChatTest {
 protected:
  // Shows the message in a row on the stage, reusing the last row if the message is of the same
  // type.
  void show(ChatRecord record) {
    // The size is taken before the row exists, so it can't depend on a drawn node.
    Size size = chatNodeFactory::measureSize(record.nodeType(), record);
    // A row is kept as long as the type stays the same, so init() must clear whatever the last
    // record left in it.
    if (!row_ || shownType_ != record.nodeType()) {
      if (row_) row_->node().removeFromParent();
      row_ = chatNodeFactory::createNode(record.nodeType());
      row_->node().setPosition(0, 300);
      Stage::get().scene()->addChild(row_.node());
      shownType_ = record.nodeType();
    }
    row_->init(record);
    record.itemNode(row_.get());
    EXPECT_DOUBLE_EQ(row_->width, size.width) << record.text();
    EXPECT_DOUBLE_EQ(row_->height, size.height) << record.text();
  }
  ChatRecord lineWith(std::string_view words, int channel = gChatChannel::KINGDOM) {
    for (const ChatRecord& row : *rows(channel))
      if (row.content().find(words) != std::string::npos) return row;
    // The test is marked as failed but goes on with an empty record.
    ADD_FAILURE() << "nobody says " << words;
    return {};
  }
  Node& part(const char* name) { return row_->node().at(name); }

  Handle<chatBaseNode> row_;
  int shownType_ = 0;
};

TEST_F(ChatCellsTest, DrawWhatTheyHaveMeasured) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    // begin() starts the client anew, so the row of the last round is dropped and show() has to
    // create another.
    row_ = {};
    startChat();
    step(0.1);
    for (int channel : {gChatChannel::KINGDOM, gChatChannel::ALLIANCE})
      for (const ChatRecord& record : *rows(channel)) show(record);
  }
}

TEST_F(ChatCellsTest, ABubbleHoldsItsTextAndTheTimeBelowIt) {
  struct {
    const char* edition;
    int bubbleId;
    Size text, time, bubble;
  } const cases[] = {
      {"kest", gBubbleId::BUBBLE_ID_OTHER, {150, 40}, {80, 22}, {200, 112}},
      {"zym", gBubbleId::BUBBLE_ID_OTHER, {150, 40}, {80, 22}, {200, 92}},
      {"zym", gBubbleId::BUBBLE_ID_OTHER, {300, 120}, {80, 22}, {344, 172}},
      {"zym", gBubbleId::BUBBLE_ID_OTHER, {300, 120}, {}, {344, 148}},
      {"zym", gBubbleId::BUBBLE_ID_KING, {150, 40}, {80, 22}, {235, 92}},
      {"zym", gBubbleId::BUBBLE_ID_RED_PACKET, {150, 40}, {80, 22}, {280, 92}},
  };
  for (const auto& [edition, bubbleId, text, time, bubble] : cases) {
    begin({.edition = edition});
    startChat();
    ChatRecord record;
    record.bubbleId(bubbleId);
    // The sizes are set by hand, so the result depends on the bubble's margins and not on fonts.
    ChatMeasures::of(record).contentSize = text;
    ChatMeasures::of(record).bottomSize = time;
    Size size = chatBubbleNode::measureSize(record);
    EXPECT_EQ(size.width, bubble.width) << edition << bubbleId;
    EXPECT_EQ(size.height, bubble.height) << edition << bubbleId;
  }
}

// The bubble's last line holds the time and the original language, and could become too wide.
TEST_F(ChatCellsTest, ATranslatedLineFitsOnTheScreen) {
  for (const char* language : {"de", "en", "fr", "pl", "ru"}) {
    begin({.language = language});
    startChat();
    step(0.1);
    ChatRecord line = lineWith("Selamat malam");
    chatMgr<chatTranslateMgr>().reqTranslate(std::string(gChatTypeUIFrom::kingdom), {line}, false);
    step(0.1);
    // Checked first, because an untranslated line would pass the width check without testing the
    // longer last line.
    ASSERT_TRUE(line.isShowTranslate().isTrue());
    EXPECT_LE(chatNodeFactory::measureSize(line.nodeType(), line).width, 640) << language;
  }
}

TEST_F(ChatCellsTest, ATapOnAPlaceLeadsThereAndOpensNoMenu) {
  show(lineWith("186"));
  Node& text = part("chat_content");
  Rect link;
  // The link's rectangle is stored in the record once the line is shown, and is relative to the
  // text node. If there are several places, the last one is used.
  for (const Value& found : lineWith("186").metaInfo()["link"]["coordinate"].table().values())
    link = {found["rect"]["x"].num(), found["rect"]["y"].num(), found["rect"]["width"].num(),
            found["rect"]["height"].num()};
  ASSERT_GT(link.width, 0);
  // Clears the messages so far, so that the count below is that of the tap alone.
  forget();
  tapAt(text.toWorld({link.x + link.width / 2, link.y + link.height / 2}));
  EXPECT_EQ(sent("MESSAGE_MAINSCEN_ONSHOW").size(), 1u);
  EXPECT_FALSE(isShown("Button_menu"));
}

TEST_F(ChatCellsTest, TheMenuOfALineCopiesIt) {
  show(lineWith("Good morning"));
  // The point is moved inwards from the corner so that it lies inside the bubble.
  tapAt(part("bubble_bg").worldBox().corner() + Point{30, 20});
  ASSERT_TRUE(isShown("Button_menu"));
  tap("Copy");
  EXPECT_FALSE(isShown("Button_menu"));
}

TEST_F(ChatCellsTest, ARowKeepsNothingOfTheLineBefore) {
  ChatRecord rally = line(gChatChannel::KINGDOM, gChatDataType::dataType_rally);
  show(rally);
  EXPECT_TRUE(part("Node_army").isShown());
  ChatRecord plain = lineWith("Good morning");
  // With the rally's type the plain line gets the same row instead of a new one. Otherwise
  // Node_army would be hidden simply because the row is fresh.
  plain.nodeType(rally.nodeType());
  show(plain);
  EXPECT_FALSE(part("Node_army").isShown());
}

}  // namespace
