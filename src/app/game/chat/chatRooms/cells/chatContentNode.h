// What a message says, in its bubble, with the time below it and a tip beside that. Its classes
// differ in what they put into the bubble.
#pragma once

#include "app/game/chat/chatRooms/cells/chatBaseNode.h"
#include "app/game/chat/chatRooms/cells/chatBubbleNode.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "engine/text/text.h"

class chatContentNode : public chatBaseNode {
 public:
  void init(ChatRecord record) override;
  void setScroll(ScrollView* scroll) override;
  chatBubbleNode& bubble() const { return *bubble_; }

 protected:
  void ctor(const Args& params) override;
  // Fills the cell and writes the size of what stands in the bubble.
  virtual void initContent(const ChatRecord& record) = 0;
  // Places it, when the bubble stands.
  virtual void alignContent();

  // The time and the tip in letters of that size, `gap` apart.
  static void measureBottom(const ChatRecord& record, double fontSize, double gap);
  void showBottom(const ChatRecord& record, double fontSize, double gap, Color color);
  Text* bottomLabel() const { return time_; }
  // A label above the bubble, anchored at its lower left.
  Text* addLabel(std::string_view name, double fontSize);

  ChatRecord data_;

 private:
  void showLine(Text*& label, const char* name, const std::string& text, double fontSize,
                Color color);

  Handle<chatBubbleNode> bubble_;
  Text *time_ = nullptr, *tip_ = nullptr;
};

// A colour of a skin, {r, g, b}, or another where the skin has none.
Color skinColor(const Value& color, Color other);
