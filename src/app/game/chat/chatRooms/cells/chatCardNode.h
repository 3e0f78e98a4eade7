// Messages that are cards: a tap acts immediately instead of opening a menu. Cards that can't be
// used any more are dimmed.
#pragma once

#include "app/game/chat/chatRooms/cells/chatContentNode.h"
#include "engine/pictures/sprite.h"

// A card with only a text, for requests and shared treasures.
class chatReqHelpNode : public chatContentNode {
 public:
  static Size measureSize(const ChatRecord& record);
  void setIsClaimed(bool isClaimed);

 protected:
  void ctor(const Args& params) override;
  void initContent(const ChatRecord& record) override;
  void alignContent() override;

  struct Shape {
    double maxText;
    Size icon;  // the icon's size including the space around it; empty without an icon
  };
  static Size measureCard(const ChatRecord& record, const std::string& text, const Shape& shape);
  void showCard(const ChatRecord& record, const std::string& text, const Shape& shape);

 private:
  Text* text_ = nullptr;
};

// A red packet with its text beside it.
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
