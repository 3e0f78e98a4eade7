// The light and the dark theme of the chat.
#pragma once

#include "app/facade/chat/chatMgrs.h"
#include "engine/base/value.h"

class chatThemeMgr : public chatBaseMgr {
 public:
  void init() override;

  int getCurChatTheme() const;  // gChatTheme
  void saveCurChatTheme();
  void changeToChatTheme(int theme);
  // Update the bubbles of one list, and of all conversations of a set.
  void updateBubbleTheme(int chatChannel, int chatSet, const Value& key = {});
  void updateBubbleThemeSet(int chatChannel, int chatSet);
};
