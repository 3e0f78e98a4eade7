// The board of an alliance, on which its members and visitors leave messages.
#pragma once

#include "app/game/chat/chatRooms/chatHostView.h"

class allianceChatView : public chatSingleView {
 public:
  // {allianceId}
  void initWithData(const Table& data);
  void initData(const Args& data) override { initWithData(data[0].table()); }
  std::string getChatKey(bool forceUpdate = false);
  Request doRequestHistoryMsg();
  bool chatSendOneMessage(const ChatSending& what) override;

  void onMessageListener() override;
  void endShow() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  HistoryRequest place();
  Value allianceId_;
  std::string key_;
  bool initSuccess_ = false, isAway_ = false, hasAsked_ = false;
};
