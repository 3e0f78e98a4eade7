// The strip below a text that shares a place or a rally, with a hint and the troops of the rally.
#pragma once

#include "app/game/chat/chatRooms/cells/chatBaseNode.h"

// Whether a message with that custom data shares a place or a rally. Rallies without troops don't
// count, since they have no strip.
bool isMapShare(const Value& customData);
bool isRally(const Value& customData);

class chatExtraNode : public chatBaseNode {
 public:
  // The cell is drawn on top of its row and takes up no room of its own.
  void init(ChatRecord record) override;
  static Size measureSize(const ChatRecord& record) { return {}; }

 private:
  Node* strip(const char* layout);
  Node *place_ = nullptr, *rally_ = nullptr;
};

// The strip of a rally as a separate cell.
class chatRallyNode : public chatBaseNode {
 public:
  void init(ChatRecord record) override;
  static Size measureSize(const ChatRecord& record) { return {}; }

 protected:
  void ctor(const Args& params) override;

 private:
  Node* strip_ = nullptr;
};
