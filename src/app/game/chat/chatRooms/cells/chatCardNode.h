// A message that is a card: a tap acts at once and opens no menu. It is dimmed when it is over.
#pragma once

#include "app/game/chat/chatRooms/cells/chatContentNode.h"
#include "engine/pictures/sprite.h"

// A text alone, of requests and shared treasures.
class chatReqHelpNode : public chatContentNode {
 public:
  static Size measureSize(const ChatRecord& record);
  void setIsClaimed(bool isClaimed);

 protected:
  void ctor(const Args& params) override;
  void initContent(const ChatRecord& record) override;
  void alignContent() override;

  struct Shape {
    double maxText, bottomGap;
    Size icon;  // with its free space; empty without
  };
  static Size measureCard(const ChatRecord& record, const std::string& text, const Shape& shape);
  void showCard(const ChatRecord& record, const std::string& text, const Shape& shape);

 private:
  Text* text_ = nullptr;
};

// A packet beside its words.
class chatRedPacketNode : public chatReqHelpNode {
 public:
  static Size measureSize(const ChatRecord& record);

 protected:
  void ctor(const Args& params) override;
  void initContent(const ChatRecord& record) override;
  void alignContent() override;

 private:
  Sprite* icon_ = nullptr;
};
