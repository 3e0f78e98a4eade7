// The screen that holds an input bar: it sends what the player writes, and makes room for what the
// bar opens.
#pragma once

#include "engine/base/value.h"

struct ChatSending {
  int messageType = 0;  // gChatTypeDef
  Value message;        // the text, an emoticon's id, a phrase's number, or a voice message
  Value packetId = {};  // the emoticon's group, in the form that messages use
};

class ChatDelegate {
 public:
  virtual ~ChatDelegate() = default;
  // Returns false if the message may not be sent. The player then keeps the text.
  virtual bool chatSendOneMessage(const ChatSending& what) = 0;
  virtual void openEmotionUI() {}
  virtual void hideEmotionUI() {}
  // A touch on the mask closes the keyboard.
  virtual void showKeyboardMask() {}
  virtual void hideKeyboardMask(double delayTime = 0) {}
  // Places the mask above the bar, which grows and shrinks with its text.
  virtual void placeMask() {}
  // Opens the phrases, or closes them.
  virtual void toogleSelectBottomUI() {}
  virtual void hideSelectBottomUI() {}
  // How far the list is raised, apart from the growth of the text field.
  virtual double emotionOffsetX() const { return 0; }
};
