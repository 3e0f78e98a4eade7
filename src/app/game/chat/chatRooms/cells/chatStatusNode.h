// The status beside the bubble: whether the message is on its way, was lost or is being translated,
// and a dot on voice messages that haven't been played yet.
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
  // `handle` runs on a tap on the mark of a lost message.
  void setHandle(Fn<void()> handle) { handle_ = std::move(handle); }

 protected:
  void ctor(const Args& params) override;

 private:
  ChatRecord data_;
  Sprite *icon_ = nullptr, *redPoint_ = nullptr;
  Button* button_ = nullptr;
  Fn<void()> handle_;
};
