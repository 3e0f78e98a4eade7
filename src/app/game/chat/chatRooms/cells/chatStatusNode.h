// Beside the bubble: whether the message is still on its way, was lost, is being translated; and a
// dot on a voice message that nobody has heard.
#pragma once

#include "app/game/chat/chatRooms/cells/chatBaseNode.h"
#include "engine/pictures/sprite.h"

class Button;

class chatStatusNode : public chatBaseNode {
 public:
  static constexpr double kSide = 65;
  static Size measureSize(const ChatRecord& record) { return {kSide, kSide}; }

  void init(ChatRecord record) override;
  void setNetStaus(int netStatus);     // gChatNetStatus
  void setReadStatus(int readStatus);  // gChatReadStatus
  // For a tap on the mark of a message that was lost.
  void setHandle(Fn<void()> handle) { handle_ = std::move(handle); }

 protected:
  void ctor(const Args& params) override;

 private:
  ChatRecord data_;
  Sprite *icon_ = nullptr, *redPoint_ = nullptr;
  Button* button_ = nullptr;
  Fn<void()> handle_;
};
