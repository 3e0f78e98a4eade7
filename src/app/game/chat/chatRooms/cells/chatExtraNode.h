// The strip below a text that shares a place or a rally: what to do with it, and the troops of the
// rally.
#pragma once

#include "app/game/chat/chatRooms/cells/chatBaseNode.h"

// By the custom data of a message. A rally without troops has no strip.
bool isMapShare(const Value& customData);
bool isRally(const Value& customData);

class chatExtraNode : public chatBaseNode {
 public:
  // Lies over the row that holds it.
  void init(ChatRecord record) override;
  static Size measureSize(const ChatRecord& record) { return {}; }

 private:
  Node* strip(const char* layout);
  Node *place_ = nullptr, *rally_ = nullptr;
};

// The same strip of a rally as a cell of its own.
class chatRallyNode : public chatBaseNode {
 public:
  void init(ChatRecord record) override;
  static Size measureSize(const ChatRecord& record) { return {}; }

 protected:
  void ctor(const Args& params) override;

 private:
  Node* strip_ = nullptr;
};
