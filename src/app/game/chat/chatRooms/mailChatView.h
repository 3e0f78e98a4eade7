// A conversation by mail, with a player or with the whole alliance.
#pragma once

#include "app/game/chat/chatRooms/chatHostView.h"

class mailChatView : public chatSingleView {
 public:
  // {targetType, target, nickName, allianceAbbr}. `targetType` is a gMailType, and `target` the id
  // of the player or of the alliance.
  void initWithData(const Table& data);
  void initData(const Args& data) override { initWithData(data[0].table()); }
  bool chatSendOneMessage(const ChatSending& what) override;

  void onMessageListener() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;
  bool mayOpenTwice() const override { return true; }

 private:
  void showMails();
  void markRead();
  ChatPlace place_;
  Value target_;
  // The conversation from which this one was opened. While both show the same mails, only the upper
  // one has cells.
  Weak<mailChatView> below_;
};
