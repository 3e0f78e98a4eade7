// The content of a message in its bubble, with the time below it and a tip beside the time. The
// subclasses differ in what they put into the bubble.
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
  // Fills the cell and stores the size of the bubble's content with the record.
  virtual void initContent(const ChatRecord& record) = 0;
  // Places the content, once the bubble has its place.
  virtual void alignContent();

  // Measure and show the time and the tip in that font size, `gap` apart.
  static void measureBottom(const ChatRecord& record, double fontSize, double gap);
  void showBottom(const ChatRecord& record, double fontSize, double gap, Color color);
  Text* bottomLabel() const { return time_; }
  // A label in front of the bubble, anchored at its lower left.
  Text* addLabel(std::string_view name, double fontSize);

  ChatRecord data_;

 private:
  void showLine(Text*& label, const char* name, const std::string& text, double fontSize,
                Color color);

  Handle<chatBubbleNode> bubble_;
  Text *time_ = nullptr, *tip_ = nullptr;
};

// Converts a skin's colour {r, g, b}. Returns `other` if the skin has none.
Color skinColor(const Value& color, Color other);
