// The line with the writer's name and VIP badge, and the mark of the game's staff.
#pragma once

#include "app/game/chat/chatRooms/cells/chatBaseNode.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class chatVipNode;

class chatNameNode : public chatBaseNode {
 public:
  static Size measureSize(const ChatRecord& record);
  void init(ChatRecord record) override;
  void reset() override;
  void onThemeUpdate() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void alignContent();
  Node* showGM();
  Node* showVip(int vipLv);
  void hideVip();

  ChatRecord data_;
  Text* text_ = nullptr;
  Sprite* spriteGM_ = nullptr;
  Handle<chatVipNode> vip_;  // borrowed from the list's caches
};

// A VIP badge. It always shows the same level, and is reused for other messages with that level.
class chatVipNode : public chatBaseNode {
 public:
  static Size measureSize(const ChatRecord& record) { return {}; }
  void init(ChatRecord record) override;
  void setVipImg(int vipLv);
  int vipLv() const { return vipLv_; }

 protected:
  void ctor(const Args& params) override;

 private:
  Ref<Image> image_;
  int vipLv_ = 0;
};
